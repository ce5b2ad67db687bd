using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// Sets its canvas's reference resolution from the player's UI scale setting and the screen's aspect ratio.
/// </summary>
public sealed class UIScaler : SetupableBehaviour
{
    static readonly Vector2 baseBorder = new(1920, 1080);

    /// <summary>Reference resolutions for the smallest UI scale, by aspect ratio.</summary>
    static readonly AspectRatioReferenceResolution[] lowBorders =
        [new(4 / 3f, new(2600, 1950)), new(16 / 9f, new(2600, 1700)), new(21 / 9f, new(3000, 1700))];

    /// <summary>Reference resolutions for the largest UI scale, by aspect ratio.</summary>
    static readonly AspectRatioReferenceResolution[] highBorders =
        [new(4 / 3f, new(1720, 1290)), new(16 / 9f, new(1720, 1020)), new(21 / 9f, new(1720, 1020))];

    protected internal override int GetPriority() => 15;        // first, as other set-ups may read the canvas size

    protected override void Setup()
    {
        Refresh();
        SettingID.UIScaling.Subscribe(Refresh);
        SettingID.UpscaleUI.Subscribe(Refresh);
        GameInitializerManaged.OnResolutionChanged += Refresh;
    }

    protected override void Dispose()
    {
        SettingID.UIScaling.Unsubscribe(Refresh);
        SettingID.UpscaleUI.Unsubscribe(Refresh);
        GameInitializerManaged.OnResolutionChanged -= Refresh;
    }

    /// <summary>
    /// Sets the reference resolution anew. Call it once the large UI has put back the one that it had found.
    /// </summary>
    public void Refresh() => SetScale(SettingID.UIScaling.GetValue(1f));

    /// <summary>Sets the size of the UI: 0 is the smallest, 1 the default and 2 the largest.</summary>
    public void SetScale(float scale)
    {
        // The large-UI mode for small screens sets a reference resolution of its own.
        if (Object is not Canvas canvas || SettingID.UpscaleUI.GetValue(false)) return;

        float aspect = Screen.Size.X / Screen.Size.Y;
        var table = scale <= 1 ? lowBorders : highBorders;
        var limit = AspectRatioReferenceResolution.GetClosestReferenceResolution(table, aspect);
        canvas.ReferenceResolution = Vector2.Lerp(baseBorder, limit, Math.Clamp(MathF.Abs(scale - 1), 0, 1));
    }
}
