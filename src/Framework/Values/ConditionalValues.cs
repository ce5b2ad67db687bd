namespace Framework;

/// <summary>
/// A dynamic number, defined in content files, that chooses between two constants by a condition. The condition is
/// always tested for today, even when the number is evaluated for another date.
/// </summary>
public sealed class ConditionalFloat : DynamicFloat
{
    public required Conditional condition;
    public float ifValue = 1, elseValue = 1;

    protected override IEnumerable<IUpdatable> Sources => [condition];

    protected override float Calculate(Date date) => condition.Evaluate() ? ifValue : elseValue;
}

/// <summary>
/// A dynamic number, defined in content files, that chooses between two other numbers by whether a condition holds on
/// the date for which it is evaluated.
/// </summary>
public sealed class ConditionalDynamicFloat : DynamicFloat
{
    public required Condition condition;
    public DynamicFloat ifValue = 1, elseValue = 1;

    protected override IEnumerable<IUpdatable> Sources => [condition, ifValue, elseValue];

    protected override float Calculate(Date date) =>
        (condition.Evaluate(date) ? ifValue : elseValue).GetPercentage(date);
}

/// <summary>
/// A dynamic integer, defined in content files, that counts how many conditions of a list hold. They are always tested
/// for today, even when it is evaluated for another date.
/// </summary>
public sealed class Count : DynamicInt
{
    public Conditional[] conditions = [];

    protected override IEnumerable<IUpdatable> Sources => conditions;

    protected override int CalculateInt(Date date)
    {
        int count = 0;
        foreach (var condition in conditions)
        {
            if (condition.Evaluate()) count++;
        }

        return count;
    }
}
