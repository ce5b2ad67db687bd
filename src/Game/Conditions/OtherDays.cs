namespace Game;

/// <summary>Puts a condition to other days than the one in question.</summary>
public abstract class OtherDayCondition : Condition
{
    public Condition condition = new AndCondition();

    public override void Setup(Action changed)
    {
        condition.Setup(changed);
        Date.Today.AddListener(changed);
    }

    public override void Dispose(Action changed)
    {
        condition.Dispose(changed);
        Date.Today.RemoveListener(changed);
    }
}

/// <summary>Yesterday, or in a week.</summary>
public sealed class EvaluationDayOffset : OtherDayCondition
{
    public int offset;

    protected override bool EvaluateNonNegated(Date date) => condition.Evaluate(new Date(date.TotalDays + offset));
}

/// <summary>Several days in a row: any, none or all of them.</summary>
public sealed class EvaluationDayRange : OtherDayCondition
{
    public int min, max;
    public CollectionComparison comparison;

    protected override bool EvaluateNonNegated(Date date) =>
        Comparisons.Compare(comparison, Enumerable.Range(min, Math.Max(0, max - min + 1)), days => condition.Evaluate(new Date(date.TotalDays + days)));
}
