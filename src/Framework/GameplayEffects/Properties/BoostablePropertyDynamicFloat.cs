namespace Framework;

/// <summary>A dynamic number that is the current value of a boostable property, with all its boosts.</summary>
public sealed class BoostablePropertyDynamicFloat : DynamicFloat
{
    public required BoostableProperty property;

    /// <summary>Whether the property's percentage is turned into a fraction, so that 25 gives 0.25.</summary>
    public bool normalized;

    protected override IEnumerable<IUpdatable> Sources => [property];

    protected override float Calculate(Date date) => property.GetValue() * (normalized ? 0.01f : 1);
}
