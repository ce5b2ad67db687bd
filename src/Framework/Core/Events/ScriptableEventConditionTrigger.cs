namespace Framework;

/// <summary>
/// A condition that is always true and reports a change whenever an event asset fires, so that any compound condition
/// containing it is evaluated again.
/// </summary>
public sealed class ScriptableEventConditionTrigger : Condition
{
    public required ScriptableEvent scriptableEvent;

    protected override IEnumerable<IUpdatable> Sources => [scriptableEvent];

    protected override bool EvaluateNonNegated(Date date) => true;
}
