using System.Numerics;
using Engine;
using static Engine.WindowMode;

namespace Game;

/// <summary>Whether the game fills the screen.</summary>
public sealed class FullScreenModeBaseSetting() : EnumSetting<WindowMode>(FullScreenWindow, ExclusiveFullScreen, Windowed)
{
    protected override void OnValueChanged() => SettingID.Resolution.GetBehavior<ResolutionBaseSetting>()?.ApplyWindowMode();
    protected override string NameOf(WindowMode mode) => $"Fullscreen_Mode_{mode}".Localize();
}

/// <summary>The size of the window, or of the screen while the game has it for itself. Mode and size always take effect together.</summary>
public sealed class ResolutionBaseSetting : ChoiceSetting<Vector2>
{
    IReadOnlyList<Vector2>? availableResolutions;

    protected override IReadOnlyList<Vector2> Choices => availableResolutions ??= ResolutionsWithAspectOf(Display.Current, Display.SupportedResolutions);

    static bool IsExclusive => SettingID.FullscreenMode.GetValue(Windowed) is ExclusiveFullScreen;

    /// <summary>The heights that a screen supports, as wide as its own picture is, from small to large.</summary>
    public static IReadOnlyList<Vector2> ResolutionsWithAspectOf(Resolution screen, IEnumerable<Resolution> supported) =>
    [
        .. supported.Select(static one => one.Height).Where(height => height < screen.Height).Append(screen.Height).Distinct().Order()
            .Select(height => new Vector2(MathF.Round((float)screen.Width / screen.Height * height), height)),
    ];

    public override void Setup() => Display.OnChanged += AdoptScreen;
    public void ApplyWindowMode() => Reassign(Value);

    /// <summary>A restart leaves the window as the player has dragged it.</summary>
    protected override void OnValueChanged()
    {
        if (!GameResetter.isReloading && SettingID.FullscreenMode.TryGetValue(out WindowMode mode)) Display.SetMode((int)Value.X, (int)Value.Y, mode);
    }

    /// <summary>A window may have any size.</summary>
    protected override Vector2 Validate(Vector2 value) => IsExclusive ? Nearest(value) : value;

    protected override Vector2 Nearest(Vector2 value) =>
        Choices.OrderBy(choice => MathF.Abs(choice.Y - value.Y)).ThenBy(choice => MathF.Abs(choice.X - value.X)).First();

    protected override string NameOf(Vector2 choice) => $"{choice.X} x {choice.Y}";
    protected override string Format(Vector2 value) => SaveJson.Write(value);

    protected override bool TryParse(string text, out Vector2 value) =>
        SaveJson.TryRead(text, out value) && value is { X: >= 1 and < 100_000, Y: >= 1 and < 100_000 };

    /// <summary>A window keeps its size while the player drags it from one screen to the next.</summary>
    void AdoptScreen()
    {
        availableResolutions = null;
        if (IsExclusive) Reassign(Value);
    }
}
