using Engine;

namespace Game;

/// <summary>The idle detector: turns toggles on while the player has pressed nothing for given times.</summary>
public sealed class TimeOutDetector : Asset, ISetupableAtom
{
    public TimeOutThreshold[] thresholds = [];

    double lastInputTime;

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

        double idleSeconds = Clock.UnscaledTime - lastInputTime;
        foreach (var timeOut in thresholds) timeOut.isTimedOutToggle.SetState(idleSeconds >= timeOut.threshold);
    }

    /// <summary>A toggle, and the time without input after which it is turned on.</summary>
    public sealed class TimeOutThreshold
    {
        public float threshold;             // seconds
        public required ScriptableToggle isTimedOutToggle;
    }
}
