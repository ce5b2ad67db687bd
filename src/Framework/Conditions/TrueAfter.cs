using Engine;

namespace Framework;

/// <summary>
/// A condition that turns true a number of seconds after something starts to watch it. Each watcher has its own timer.
/// </summary>
public sealed class TrueAfter : Condition
{
    public float duration;

    /// <summary>Whether the timer uses unscaled time, which goes on while the game is paused.</summary>
    public bool timescaleIndependent;

    double endTime;
    bool hasElapsed;

    protected override IEnumerable<IUpdatable> Sources => [ChangeSource.EveryUpdate.When(TryElapse)];

    double Now => Clock.GetTime(usesScaledTime: !timescaleIndependent);

    protected override void OnSetup() => endTime = Now + duration;

    protected override bool EvaluateNonNegated(Date date) => hasElapsed;

    bool TryElapse()
    {
        if (hasElapsed || Now < endTime) return false;

        hasElapsed = true;
        return true;
    }
}
