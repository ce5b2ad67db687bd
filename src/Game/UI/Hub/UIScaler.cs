using System.Numerics;
using Engine;

namespace Game;

/// <summary>Makes everything on its canvas larger or smaller, as the player wishes and as far as the shape of the screen allows.</summary>
public sealed class UIScaler : SetupableBehaviour
{
    /// <summary>How much room there is in the interface on a screen of that shape, in units.</summary>
    public readonly record struct AspectRatioReferenceResolution(float aspectRatio, Vector2 referenceResolution)
    {
        /// <summary>Between two entries it is in between, and beyond the ends it is that of the end.</summary>
        public static Vector2 GetClosestReferenceResolution(IReadOnlyList<AspectRatioReferenceResolution> table, float aspect)
        {
            for (int i = 1; i < table.Count; i++)
            {
                var (before, after) = (table[i - 1], table[i]);
                if (aspect <= before.aspectRatio) return before.referenceResolution;
                if (aspect > after.aspectRatio) continue;
                float share = (aspect - before.aspectRatio) / (after.aspectRatio - before.aspectRatio);
                return Vector2.Lerp(before.referenceResolution, after.referenceResolution, share);
            }
            return table[^1].referenceResolution;
        }
    }

    static readonly Vector2 baseBorder = new(1920, 1080);

    /// <summary>For the smallest and for the largest interface; wider screens stand further down.</summary>
    static readonly AspectRatioReferenceResolution[]
        lowBorders = [new(4 / 3f, new(2600, 1950)), new(16 / 9f, new(2600, 1700)), new(21 / 9f, new(3000, 1700))],
        highBorders = [new(4 / 3f, new(1720, 1290)), new(16 / 9f, new(1720, 1020)), new(21 / 9f, new(1720, 1020))];

    protected internal override int GetPriority() => 15;        // the others may ask how much room there is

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

    void Refresh()
    {
        if (Object is not Canvas canvas || SettingID.UpscaleUI.GetValue(false)) return;        // small screens have a size of their own
        float scale = SettingID.UIScaling.GetValue(1f);
        float aspect = Screen.Size.X / Screen.Size.Y;
        var border = AspectRatioReferenceResolution.GetClosestReferenceResolution(scale <= 1 ? lowBorders : highBorders, aspect);
        canvas.ReferenceResolution = Vector2.Lerp(baseBorder, border, Math.Clamp(MathF.Abs(scale - 1), 0, 1));
    }
}
