using Engine;

namespace Framework;

/// <summary>
/// The frame-rate limit setting, at most the monitor's refresh rate. With vsync, the nearest rate counts that keeps step
/// with the monitor. Lifted while scenes load.
/// </summary>
public sealed class TargetFrameRateSetting : FloatBaseSettingValue
{
    const float Unlimited = 1000;               // saved instead of the maximum, as the next monitor may be faster
    const float FallbackRefreshRate = 60;       // some monitors report none

    public override void Setup()
    {
        AdaptToDisplay();
        Display.OnChanged += AdaptToDisplay;
        PerformanceManager.OnLoadingModeChanged += OnValueChanged;
        SettingID.Vsync.Subscribe(OnValueChanged);
    }

    /// <summary>
    /// Returns the frame rates, ascending, at which vsync can show each frame for the same time: the monitor's refresh
    /// rate, its half and its quarter, as far as the setting allows them.
    /// </summary>
    public IReadOnlyList<float> GetAvailableVsyncRefreshRates() =>
        [.. new[] { max / 4, max / 2, max }.Where(rate => rate >= min)];

    protected override void OnValueChanged()
    {
        if (!HasValue) return;

        bool isLimited = !PerformanceManager.IsLoadingMode;
        bool hasVsync = SettingID.Vsync.GetValue(true);
        float limit = hasVsync ? GetAvailableVsyncRefreshRates().MinBy(rate => MathF.Abs(rate - Value)) : Value;
        Display.FrameRateLimit = isLimited ? (int)MathF.Round(limit) : -1;
        Display.SwapInterval = isLimited && hasVsync ? (int)MathF.Round(max / limit) : 1;
    }

    protected override string Format(float value) => base.Format(value == max ? Unlimited : value);

    /// <summary>
    /// Takes the monitor's refresh rate as the highest frame-rate limit on offer. A limit that was at the old maximum
    /// moves to the new one.
    /// </summary>
    void AdaptToDisplay()
    {
        bool wasAtMaximum = ChosenValue == max;
        float rate = MathF.Round(Display.Current.RefreshRate);
        max = MathF.Max(min, rate > 0 ? rate : FallbackRefreshRate);
        Reassign(wasAtMaximum ? max : ChosenValue);
    }
}

/// <summary>The vertical sync setting. <see cref="TargetFrameRateSetting"/> applies it with the frame rate.</summary>
public sealed class VsyncBaseSetting : BoolBaseSettingValue;

/// <summary>The setting that pauses the game while its window is unfocused. Despite the name, true pauses.</summary>
public sealed class RunInBackground : BoolBaseSettingValue
{
    public override void Setup() => GameInitializerManaged.OnApplicationInitialized += OnValueChanged;

    protected override void OnValueChanged() =>
        Window.RunsInBackground = !GameInitializerManaged.initialized || !Value;
}
