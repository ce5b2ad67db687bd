using Engine;

namespace Game;

/// <summary>Switches toggles on while nobody has pressed anything for a while: with this asset, content knows when the player is away.</summary>
public sealed class TimeOutDetector : Asset, ISetupableAtom
{
    public sealed class TimeOutThreshold
    {
        public float threshold;             // seconds
        public required ScriptableToggle isTimedOutToggle;
    }

    public TimeOutThreshold[] thresholds = [];

    double lastInput;

    public void Setup()
    {
        lastInput = Clock.UnscaledTime;
        GameInitializerManaged.OnApplicationInitialized += HandleInput;
        GameInitializerManaged.OnUpdate += Update;
        Window.OnFocusChanged += HandleFocus;
    }

    void HandleInput() => lastInput = Clock.UnscaledTime;

    void HandleFocus(bool hasFocus)
    {
        if (hasFocus) HandleInput();
    }

    void Update()
    {
        if (InputPlayer.Instance is { AnyWentDown: true }) HandleInput();
        foreach (var one in thresholds) one.isTimedOutToggle.SetState(Clock.UnscaledTime - lastInput >= one.threshold);
    }
}
