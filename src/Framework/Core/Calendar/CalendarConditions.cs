namespace Framework;

/// <summary>Base class of conditions that depend on the date alone and report a change on every new day.</summary>
public abstract class DayCondition : Condition
{
    protected override IEnumerable<IUpdatable> Sources => [Date.Today];
}

/// <summary>
/// A condition that compares a fixed date, as the left operand, with the day asked: <c>Greater</c> holds until the day
/// before the fixed date, <c>SmallerEqual</c> from the fixed date on.
/// </summary>
public sealed class DateCondition : DayCondition
{
    [NotASource] public required Date date;
    public CompareType comparison = CompareType.Equal;

    protected override bool EvaluateNonNegated(Date asked) =>
        Comparisons.Compare(date.TotalDays, asked.TotalDays, comparison);
}

/// <summary>A condition that holds during one season. It reports a change only when a new season begins.</summary>
public sealed class SeasonCondition : Condition
{
    public Date.SeasonEnum season;

    int lastSeenSeason;

    protected override IEnumerable<IUpdatable> Sources => [Date.Today.When(TryEnterNewSeason)];

    protected override void OnSetup() => lastSeenSeason = Date.Today.season;

    protected override bool EvaluateNonNegated(Date date) => date.SeasonAsEnum == season;

    bool TryEnterNewSeason()
    {
        if (Date.Today.season == lastSeenSeason) return false;

        lastSeenSeason = Date.Today.season;
        return true;
    }
}

/// <summary>A condition that holds on the days of a recurring schedule, such as every Friday in autumn.</summary>
public sealed class ScheduleCondition : DayCondition
{
    public required SpecificDate schedule;

    protected override bool EvaluateNonNegated(Date date) => schedule.IsAvailableOnDate(date);
}

/// <summary>Base class of conditions that evaluate an inner condition for days other than the one asked.</summary>
public abstract class OtherDayCondition : Condition
{
    public Condition condition = true;

    readonly Date otherDay = new();         // reused, so that evaluation allocates nothing

    protected override IEnumerable<IUpdatable> Sources => [condition, Date.Today];

    /// <summary>
    /// Evaluates the inner condition a number of days after a date, or before it for a negative number.
    /// </summary>
    protected bool EvaluateAfter(int days, Date date) =>
        condition.Evaluate(otherDay.SetFromTotalDays(date.TotalDays + days));
}

/// <summary>A condition that evaluates an inner condition a fixed number of days later; -1 is the day before.</summary>
public sealed class EvaluationDayOffset : OtherDayCondition
{
    public int offset;

    /// <summary>
    /// Whether this condition asks to be evaluated again on every new day, and not only when the condition that it
    /// wraps changes.
    /// </summary>
    public bool updateWhenDayChanges = true;

    protected override IEnumerable<IUpdatable> Sources => updateWhenDayChanges ? base.Sources : [condition];

    protected override bool EvaluateNonNegated(Date date) => EvaluateAfter(offset, date);
}

/// <summary>
/// A condition that holds when an inner condition holds on any, none or all days of a range of offsets.
/// </summary>
public sealed class EvaluationDayRange : OtherDayCondition
{
    public int min, max;
    public CollectionComparison comparison;

    protected override bool EvaluateNonNegated(Date date) => comparison switch
    {
        CollectionComparison.Any => HasDayWithAnswer(true, date),
        CollectionComparison.None => !HasDayWithAnswer(true, date),
        _ => !HasDayWithAnswer(false, date),
    };

    bool HasDayWithAnswer(bool answer, Date date)
    {
        for (int days = min; days <= max; days++)
        {
            if (EvaluateAfter(days, date) == answer) return true;
        }

        return false;
    }
}
