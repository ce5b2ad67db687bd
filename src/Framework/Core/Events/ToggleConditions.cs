namespace Framework;

/// <summary>A condition that holds while a global toggle asset is on.</summary>
public sealed class ScriptableToggleCondition : Condition
{
    public required ScriptableToggle scriptableToggle;

    protected override IEnumerable<IUpdatable> Sources => [scriptableToggle];

    protected override bool EvaluateNonNegated(Date date) => scriptableToggle.on;
}

/// <summary>A condition that holds while all, any or none of several global toggle assets are on.</summary>
public sealed class ScriptableToggleGroupCondition : Condition
{
    public ScriptableToggle[] toggles = [];
    public CombinationType combinationType;

    protected override IEnumerable<IUpdatable> Sources => toggles;

    protected override bool EvaluateNonNegated(Date date) => ScriptableToggle.Combine(toggles, combinationType);
}
