namespace Framework;

/// <summary>
/// A condition that is always true and reports a change whenever a trigger fires, so that any compound condition
/// containing it is evaluated again.
/// </summary>
public sealed class IsTriggerCondition : Condition
{
    public required TriggerCondition trigger;

    readonly SharedSource firings;

    public IsTriggerCondition() => firings = new(changed => trigger!.Setup(changed), () => trigger!.Dispose());

    protected override IEnumerable<IUpdatable> Sources => [firings];

    protected override bool EvaluateNonNegated(Date date) => true;
}

/// <summary>
/// A condition that is always true and reports a change whenever a trigger mechanism would start, stop or reset its
/// effects, so that any compound condition containing it is evaluated again.
/// </summary>
public sealed class UpdateConditionTriggerMechanism : Condition
{
    public required TriggerMechanism triggerMechanism;

    readonly SharedSource firings;

    public UpdateConditionTriggerMechanism() => firings = new(
        changed => triggerMechanism!.Setup(changed, changed, changed), () => triggerMechanism!.Dispose());

    protected override IEnumerable<IUpdatable> Sources => [firings];

    protected override bool EvaluateNonNegated(Date date) => true;
}
