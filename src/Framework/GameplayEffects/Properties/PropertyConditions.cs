namespace Framework;

/// <summary>A condition that compares the current value of a property with a fixed number.</summary>
public sealed class BoostablePropertyStaticValueCondition : Condition
{
    public required BoostableProperty property;
    public CompareType comparison;
    public float value;

    protected override IEnumerable<IUpdatable> Sources => [property];

    protected override bool EvaluateNonNegated(Date date) =>
        Comparisons.Compare(comparison, property.GetValue(), value);
}

/// <summary>A condition that compares the current values of two properties.</summary>
public sealed class BoostablePropertyDynamicValueCondition : Condition
{
    public required BoostableProperty property;
    public CompareType comparison;
    public required BoostableProperty value;

    protected override IEnumerable<IUpdatable> Sources => [property, value];

    protected override bool EvaluateNonNegated(Date date) =>
        Comparisons.Compare(comparison, property.GetValue(), value.GetValue());
}
