using Engine;

namespace Game;

/// <summary>
/// A dynamic number that measures for how many seconds a condition has held without a break. Each holder measures from
/// its own set-up; without a holder the value is 0.
/// </summary>
public sealed class TimeSinceCondition : DynamicFloat
{
    public required Conditional condition;

    /// <summary>Whether the measurement uses unscaled time, which goes on while the game is paused.</summary>
    public bool timescaleIndependent;

    double? startTime;          // null while the condition does not hold

    protected override IEnumerable<IUpdatable> Sources =>
        [condition.When(RestartMeasurement), ChangeSource.EveryLateUpdate.When(() => startTime is not null)];

    double Now => Clock.GetTime(usesScaledTime: !timescaleIndependent);

    protected override float Calculate(Date date) => startTime is { } start ? (float)(Now - start) : 0;

    bool RestartMeasurement()
    {
        startTime = condition.Evaluate() ? Now : null;
        return true;
    }
}
