using Engine;

namespace Framework;

/// <summary>A condition that refers to a shared, named condition asset and gives that asset's answer.</summary>
public sealed class ScriptableCondition : Condition
{
    [NoCycles] public required ScriptableConditionContainer conditionContainer;

    protected override IEnumerable<IUpdatable> Sources => [conditionContainer];

    protected override bool EvaluateNonNegated(Date date) => conditionContainer.EvaluateNonNegated(date);
}
