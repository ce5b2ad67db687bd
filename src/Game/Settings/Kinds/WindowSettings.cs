using System.Numerics;
using Engine;
using static Engine.WindowMode;

namespace Game;

/// <summary>The setting that selects the monitor which shows the game.</summary>
public sealed class DisplaySelectionBaseSetting : StringBaseSettingValue
{
    const string MainDisplay = "Main_Display";

    protected override IReadOnlyList<string> Choices { get; } = [MainDisplay];

    protected override string NameOf(string choice) => choice.Localize();
}

/// <summary>The setting that selects the window mode: borderless, exclusive full screen or windowed.</summary>
public sealed class FullScreenModeBaseSetting()
    : EnumSetting<WindowMode>(FullScreenWindow, ExclusiveFullScreen, Windowed)
{
    protected override void OnValueChanged() =>
        SettingID.Resolution.GetBehavior<ResolutionBaseSetting>()?.ApplyWindowMode();

    protected override string NameOf(WindowMode mode) => $"Fullscreen_Mode_{mode}".Localize();
}

/// <summary>The resolution setting: the window's size, or the display mode in exclusive full screen.</summary>
public sealed class ResolutionBaseSetting : ChoiceSetting<Vector2>
{
    IReadOnlyList<Vector2>? availableResolutions;

    protected override IReadOnlyList<Vector2> Choices =>
        availableResolutions ??= GetResolutionsForMonitor(Display.Current, Display.SupportedResolutions);

    static bool IsExclusive => SettingID.FullscreenMode.GetValue(Windowed) is ExclusiveFullScreen;

    /// <summary>
    /// Returns the screen resolutions to offer for a monitor, ascending: each supported height up to the monitor's own,
    /// with the width that gives the monitor's aspect ratio.
    /// </summary>
    public static IReadOnlyList<Vector2> GetResolutionsForMonitor(
        Resolution monitor, IEnumerable<Resolution> supported) =>
    [
        .. supported
            .Select(static resolution => resolution.Height)
            .Where(height => height < monitor.Height)
            .Append(monitor.Height)
            .Distinct()
            .Order()
            .Select(height => new Vector2(MathF.Round((float)monitor.Width / monitor.Height * height), height)),
    ];

    public override void Setup() => Display.OnChanged += AdaptToDisplay;

    /// <summary>Applies the resolution again, together with the current window mode setting.</summary>
    public void ApplyWindowMode() => Reassign(ChosenValue);

    protected override void OnValueChanged()
    {
        if (GameResetter.isReloading) return;       // keeps the size that the player dragged the window to

        if (SettingID.FullscreenMode.TryGetValue(out WindowMode mode))
            Display.SetMode((int)Value.X, (int)Value.Y, mode);
    }

    /// <summary>
    /// Snaps a screen resolution to a supported one in exclusive full screen. Other window modes take any size.
    /// </summary>
    protected override Vector2 Validate(Vector2 value) => IsExclusive ? GetNearestChoice(value) : value;

    protected override Vector2 GetNearestChoice(Vector2 value) => Choices
        .OrderBy(choice => MathF.Abs(choice.Y - value.Y))
        .ThenBy(choice => MathF.Abs(choice.X - value.X))
        .First();

    protected override string NameOf(Vector2 choice) => $"{choice.X} x {choice.Y}";
    protected override string Format(Vector2 value) => SaveJson.Write(value);

    protected override bool TryParse(string text, out Vector2 value) =>
        SaveJson.TryRead(text, out value) && Window.IsValidSize(value.X, value.Y);

    /// <summary>
    /// Rebuilds the list of screen resolutions after a change of monitor. In exclusive full screen it also switches to
    /// the nearest of them.
    /// </summary>
    void AdaptToDisplay()
    {
        availableResolutions = null;
        InvokeEnumeratorChanged();
        if (IsExclusive) Reassign(ChosenValue);
    }
}
