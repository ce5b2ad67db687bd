namespace Framework;

/// <summary>A dynamic number with a fixed value, which content writes as a plain number.</summary>
public sealed class ConstantDynamicFloat : DynamicFloat
{
    public float value = 0.5f;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override float Calculate(Date date) => value;
}

/// <summary>A dynamic integer with a fixed value, which content writes as a plain whole number.</summary>
public sealed class ConstantDynamicInt : DynamicInt
{
    public int value;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override int CalculateInt(Date date) => value;
}

/// <summary>
/// A constant weight for an asset in a weighted random pick, high enough to count as mandatory and force the pick.
/// </summary>
public sealed class ForcedPickFloat : DynamicFloat
{
    protected override IEnumerable<IUpdatable> Sources => [];

    protected override float Calculate(Date date) => CMSManager.MANDATORY_PICK_WEIGHT_THRESHOLD;
}
