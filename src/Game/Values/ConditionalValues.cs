namespace Game;

/// <summary>
/// A dynamic number that chooses between two constants by whether a condition holds today, whichever day is asked.
/// </summary>
public sealed class ConditionalFloat : DynamicFloat
{
    public required Conditional condition;
    public float ifValue = 1, elseValue = 1;

    protected override IEnumerable<IUpdatable> Sources => [condition];

    protected override float Calculate(Date date) => condition.Evaluate() ? ifValue : elseValue;
}

/// <summary>A dynamic number that chooses between two others by whether a condition holds on the day asked.</summary>
public sealed class ConditionalDynamicFloat : DynamicFloat
{
    public required Condition condition;
    public DynamicFloat ifValue = 1, elseValue = 1;

    protected override IEnumerable<IUpdatable> Sources => [condition, ifValue, elseValue];

    protected override float Calculate(Date date) =>
        (condition.Evaluate(date) ? ifValue : elseValue).GetPercentage(date);
}

/// <summary>A dynamic integer that counts the conditions of a list that hold today, whichever day is asked.</summary>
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
