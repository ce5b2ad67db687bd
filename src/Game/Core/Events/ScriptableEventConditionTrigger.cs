namespace Game;

/// <summary>A condition that always holds and makes its holder evaluate again whenever an event asset fires.</summary>
public sealed class ScriptableEventConditionTrigger : Condition
{
    public required ScriptableEvent scriptableEvent;

    protected override IEnumerable<IUpdatable> Sources => [scriptableEvent];

    protected override bool EvaluateNonNegated(Date date) => true;
}
