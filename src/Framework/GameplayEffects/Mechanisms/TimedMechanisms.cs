namespace Framework;

/// <summary>
/// Base class of the mechanisms that run their effects for a time, in seconds of the <see cref="DayClock"/>. They
/// announce it through <see cref="GameplayEffectActivationHandler"/>, so that the icon of the gameplay effect can show a
/// timer.
/// </summary>
public abstract class TimedMechanism : TriggerMechanism
{
    /// <summary>The seconds for which the effects run, unless <see cref="durationProvider"/> computes them.</summary>
    public float secondsDuration = 5;

    public DynamicFloat? durationProvider;

    /// <summary>The seconds for which effects that start today would run.</summary>
    protected float Duration => durationProvider?.currentValue ?? secondsDuration;
}

/// <summary>
/// The mechanism that runs its effects for a time when a trigger fires, and then ignores the trigger until they have
/// rested. It ends early when the shop day does.
/// </summary>
public sealed class WhenFor : TimedMechanism
{
    public required TriggerCondition when;
    public float secondsCoolDown = 2;

    /// <summary>
    /// Whether the trigger is ignored while the effects run. Otherwise it applies them once more and restarts the time.
    /// </summary>
    public bool lockWhileRunning = true;

    Phase phase;
    double phaseEnd;

    enum Phase { Idle, Running, CoolingDown }

    protected override LocalizedString InitDefaultDescription() => "Mechanism_When";

    protected override BaseReplacementPair[] InitPairs() =>
        [new DynamicReplacementPair("$when", when.GetDescription)];

    bool HasTimer => source is { name: not "" };

    protected override void OnSetup() => when.Setup(Activate);

    protected override void OnDispose()
    {
        when.Dispose();
        End();
    }

    void Activate()
    {
        if (phase is Phase.CoolingDown || (phase is Phase.Running && lockWhileRunning)) return;

        if (phase is Phase.Idle) GameInitializerManaged.OnLateUpdate += Tick;
        phase = Phase.Running;
        float duration = Duration;
        phaseEnd = DayClock.Time + duration;
        StartEffects();

        // The effects may have ended the mechanism.
        if (phase is Phase.Running && HasTimer) source!.AnnounceActivated(duration);
    }

    void Tick()
    {
        if (!DayClock.IsDay)
        {
            if (HasTimer) source!.AnnounceStopped(0);
            End();
        }
        else if (DayClock.Time >= phaseEnd)
        {
            if (phase is Phase.Running && secondsCoolDown > 0) CoolDown();
            else End();
        }
    }

    void CoolDown()
    {
        phase = Phase.CoolingDown;
        phaseEnd += secondsCoolDown;
        StopEffects();
        if (phase is Phase.CoolingDown && HasTimer) source!.AnnounceStopped(secondsCoolDown);
    }

    void End()
    {
        if (phase is Phase.Idle) return;

        GameInitializerManaged.OnLateUpdate -= Tick;
        bool isRunning = phase is Phase.Running;
        phase = Phase.Idle;
        if (isRunning) StopEffects();
    }
}

/// <summary>The mechanism that runs its effects for a time, once, from when its gameplay effect starts.</summary>
public sealed class For : TimedMechanism
{
    bool isRunning;
    double endTime;

    protected override LocalizedString InitDefaultDescription() => "Mechanism_For";

    protected override BaseReplacementPair[] InitPairs() =>
        [new DynamicReplacementPair("$Duration", () => Duration.ToString("F0", LocalizationManager.cultureInfo))];

    protected override void OnSetup()
    {
        float duration = Duration;
        endTime = DayClock.Time + duration;
        if (isRunning) return;

        isRunning = true;
        GameInitializerManaged.OnLateUpdate += EndWhenDue;
        StartEffects();
        if (isRunning) source?.AnnounceActivated(duration);
    }

    protected override void OnDispose()
    {
        isRunning = false;
        GameInitializerManaged.OnLateUpdate -= EndWhenDue;
        StopEffects();
    }

    void EndWhenDue()
    {
        if (DayClock.Time >= endTime) Dispose();
    }
}
