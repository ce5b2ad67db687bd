using Engine;

namespace Framework;

/// <summary>
/// Detects an idle player: turns on flags that content can test, each after its own time without a button press.
/// </summary>
public sealed class TimeOutDetector : Asset, ISetupableAtom
{
    public TimeOutThreshold[] thresholds = [];

    double lastInputTime;

    /// <summary>The seconds of unscaled time since the player last pressed something.</summary>
    public double TimeSinceLastInput => Clock.UnscaledTime - lastInputTime;

    public void Setup()
    {
        lastInputTime = Clock.UnscaledTime;
        GameInitializerManaged.OnApplicationInitialized += HandleInput;
        GameInitializerManaged.OnUpdate += Update;
        Window.OnFocusChanged += HandleFocus;
    }

    void HandleInput() => lastInputTime = Clock.UnscaledTime;

    void HandleFocus(bool hasFocus)
    {
        if (hasFocus) HandleInput();
    }

    void Update()
    {
        if (InputPlayer.Instance is { AnyWentDown: true }) HandleInput();

        foreach (var timeOut in thresholds) timeOut.HandleTimeOut(TimeSinceLastInput);
    }

    /// <summary>
    /// One threshold of the idle detector: a time without player input, and the flag that is turned on after it.
    /// </summary>
    public sealed class TimeOutThreshold
    {
        public float threshold;             // seconds
        public required ScriptableToggle isTimedOutToggle;

        /// <summary>Turns the flag on if the player has been idle for long enough, and off if not.</summary>
        public void HandleTimeOut(double idleSeconds) => isTimedOutToggle.SetState(idleSeconds >= threshold);
    }
}
