using System.Numerics;
using Engine;
using static Engine.WindowMode;

namespace Framework;

/// <summary>
/// The setting that selects the monitor which shows the game. It follows a window that the player drags to another.
/// </summary>
public sealed class DisplaySelectionBaseSetting : StringBaseSettingValue
{
    const string MainDisplay = "Main_Display";

    protected override IReadOnlyList<string> Choices => [MainDisplay, .. Monitors.Names.Skip(1)];

    public override void Setup() => Display.OnChanged += FollowWindow;

    protected override void OnValueChanged()
    {
        if (GetCurrentIndex() != Monitors.Current) ResolutionBaseSetting.ApplyWindowMode();
    }

    protected override string NameOf(string choice) => choice == MainDisplay ? choice.Localize() : choice;

    void FollowWindow()
    {
        InvokeEnumeratorChanged();
        if (HasValue) SetCurrent(Monitors.Current);
    }
}

/// <summary>The setting that selects the window mode: borderless, exclusive full screen or windowed.</summary>
public sealed class FullScreenModeBaseSetting()
    : EnumSetting<WindowMode>(FullScreenWindow, ExclusiveFullScreen, Windowed)
{
    protected override void OnValueChanged() => ResolutionBaseSetting.ApplyWindowMode();
    protected override string NameOf(WindowMode mode) => $"Fullscreen_Mode_{mode}".Localize();
}

/// <summary>
/// The resolution setting: the window's size, or the display mode in exclusive full screen. A borderless window always
/// fills its monitor, and meanwhile the setting keeps the size for the other modes.
/// </summary>
public sealed class ResolutionBaseSetting : ChoiceSetting<Vector2>
{
    const float MinHeight = 720;                // texts get too small in fewer pixels
    const float AspectTolerance = 0.02f;        // 1366 x 768 counts as 16:9

    static readonly Vector2[] windowSizes =
        [new(1280, MinHeight), new(1600, 900), new(1920, 1080), new(2560, 1440), new(3200, 1800), new(3840, 2160)];

    protected override IReadOnlyList<Vector2> Choices => Mode switch
    {
        Windowed => GetWindowSizes(Display.LargestWindow),
        ExclusiveFullScreen => GetResolutionsForMonitor(Display.Current, Display.SupportedResolutions),
        _ => [new(Display.Current.Width, Display.Current.Height)],
    };

    static WindowMode Mode => SettingID.FullscreenMode.GetValue(Windowed);

    /// <summary>
    /// Returns the screen resolutions to offer for a monitor, ascending: its own, and the smaller ones that it supports
    /// without distorting the picture.
    /// </summary>
    public static IReadOnlyList<Vector2> GetResolutionsForMonitor(
        Resolution monitor, IEnumerable<Resolution> supported)
    {
        float aspect = (float)monitor.Width / monitor.Height;
        return
        [
            .. supported
                .Where(mode => mode.Height >= MinHeight && mode.Height < monitor.Height)
                .Where(mode => MathF.Abs((float)mode.Width / mode.Height / aspect - 1) < AspectTolerance)
                .Append(monitor)
                .Select(static mode => new Vector2(mode.Width, mode.Height))
                .Distinct()
                .OrderBy(static size => size.Y),
        ];
    }

    /// <summary>Returns the window sizes to offer, ascending: those that fit, and always the smallest.</summary>
    public static IReadOnlyList<Vector2> GetWindowSizes(Vector2 largest) =>
        [windowSizes[0], .. windowSizes[1..].Where(size => Fits(size, largest))];

    /// <summary>
    /// Moves the window to the monitor, and into the mode and size, that the player has chosen in the settings.
    /// </summary>
    public static void ApplyWindowMode()
    {
        if (SettingID.Resolution.GetBehavior<ResolutionBaseSetting>() is not { HasValue: true } setting) return;

        setting.InvokeEnumeratorChanged();
        setting.Reassign(setting.ChosenValue);
    }

    public override void Setup() => Display.OnChanged += AdaptToDisplay;

    protected override void OnValueChanged()
    {
        if (GameResetter.isReloading) return;       // keeps the size that the player dragged the window to

        int monitor = SettingID.Display.GetBehavior<DisplaySelectionBaseSetting>()?.GetCurrentIndex() ?? 0;
        if (SettingID.FullscreenMode.TryGetValue(out WindowMode mode))
            Display.SetMode((int)Value.X, (int)Value.Y, mode, monitor);
    }

    protected override Vector2 Validate(Vector2 value)
    {
        bool isAllowed = Mode switch
        {
            Windowed => Fits(value, Display.LargestWindow) && Fits(windowSizes[0], value),
            ExclusiveFullScreen => Choices.Contains(value),
            _ => true,
        };
        if (isAllowed) return value;

        var nearest = GetNearestChoice(value);
        Log.Message(
            "[Resolution] Input not contained in available resolutions. "
            + $"Finding closest resolution: {NameOf(nearest)}");
        return nearest;
    }

    protected override Vector2 GetNearestChoice(Vector2 value) => Choices
        .OrderBy(choice => MathF.Abs(choice.Y - value.Y))
        .ThenBy(choice => MathF.Abs(choice.X - value.X))
        .First();

    protected override string NameOf(Vector2 choice) => $"{choice.X} x {choice.Y}";
    protected override string Format(Vector2 value) => SaveJson.Write(value);

    protected override bool TryParse(string text, out Vector2 value) =>
        SaveJson.TryRead(text, out value) && Window.IsValidSize(value.X, value.Y);

    static bool Fits(Vector2 size, Vector2 limit) => size.X <= limit.X && size.Y <= limit.Y;

    /// <summary>
    /// Reports the new choices after a change of monitor. In exclusive full screen it also switches to the nearest of
    /// them.
    /// </summary>
    void AdaptToDisplay()
    {
        Log.Message("[Resolution] OnDisplay changed. Refreshing resolution.");
        InvokeEnumeratorChanged();
        if (Mode is ExclusiveFullScreen) Reassign(ChosenValue);
    }
}
