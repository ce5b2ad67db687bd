using Engine;

namespace Game;

/// <summary>The most pictures a second, at best as many as the screen shows. While the game loads there is no limit.</summary>
public sealed class TargetFrameRateSetting : FloatBaseSettingValue
{
    const float AsTheScreen = 1000;             // in files: the next screen may be faster

    /// <summary>How long each picture stays, in pictures of the screen.</summary>
    int VSyncCount => SettingID.Vsync.GetValue(true) ? Math.Max(1, (int)MathF.Round(max / Value)) : 1;

    public override void Setup()
    {
        AdoptScreen();
        Display.OnChanged += AdoptScreen;
        PerformanceManager.OnLoadingModeChanged += OnValueChanged;
        SettingID.Vsync.Subscribe(OnValueChanged);
    }

    protected override void OnValueChanged()
    {
        if (HasValue) (Display.FrameRateLimit, Display.SwapInterval) = PerformanceManager.IsLoadingMode ? (-1, 1) : ((int)MathF.Round(Value), VSyncCount);
    }

    protected override string Format(float value) => base.Format(value == max ? AsTheScreen : value);

    /// <summary>Who keeps up with one screen does so with the next.</summary>
    void AdoptScreen()
    {
        bool keepsUp = Value == max;
        float rate = MathF.Round(Display.Current.RefreshRate);
        max = rate > 0 ? rate : 60;             // some screens keep it to themselves
        Reassign(keepsUp ? max : Value);
    }
}

/// <summary>Whether the game rests while the player does something else. While it starts it never does.</summary>
public sealed class RunInBackground : BoolBaseSettingValue
{
    public override void Setup() => GameInitializerManaged.OnApplicationInitialized += OnValueChanged;

    protected override void OnValueChanged() => Window.RunsInBackground = !GameInitializerManaged.initialized || !Value;
}
