using Engine;

namespace Framework;

/// <summary>
/// A dynamic number, defined in content files, that measures for how many seconds a condition has held without a break.
/// Each watcher of the number measures from when it began observing; read without one, the value is 0.
/// </summary>
public sealed class TimeSinceCondition : DynamicFloat
{
    public required Conditional condition;

    /// <summary>
    /// Whether the time for which a condition has held is measured in unscaled time, which goes on while the game is
    /// paused.
    /// </summary>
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
