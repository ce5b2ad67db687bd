namespace Framework;

/// <summary>
/// A condition that holds once a happening, such as a visit to a place, has been recorded in the run.
/// </summary>
public class ObjectOccuredCondition : Condition
{
    public required OccurrenceReference occurenceReference;

    protected override IEnumerable<IUpdatable> Sources => [occurenceReference];

    protected sealed override bool EvaluateNonNegated(Date date)
    {
        bool hasOccured = occurenceReference.TryGetOccurence(out var occurence) && occurence.HasOccured;
        return Matches(hasOccured ? occurence : null, date);
    }

    /// <summary>Returns whether the history record of a happening satisfies this condition on a date.</summary>
    /// <param name="occurence">The record, or null if the occurrence has not happened.</param>
    protected virtual bool Matches(Occurence? occurence, Date date) => occurence is not null;
}

/// <summary>
/// A condition that compares the days since a recorded happening last occurred with a fixed number. False if it never
/// happened.
/// </summary>
public sealed class ObjectOccuredTimePassedCondition : ObjectOccuredCondition
{
    public int daysPassedSince;
    public CompareType comparer;

    protected override IEnumerable<IUpdatable> Sources => [occurenceReference, Date.Today];

    protected override bool Matches(Occurence? occurence, Date date) =>
        occurence is not null && Comparisons.Compare(date.TotalDays - occurence.date, daysPassedSince, comparer);
}

/// <summary>A condition that holds when a recorded happening has occurred since the saved game was loaded.</summary>
public sealed class ObjectOccuredThisPlaySessionCondition : ObjectOccuredCondition
{
    protected override bool Matches(Occurence? occurence, Date date) => occurence is { occuredThisPlaySession: true };
}

/// <summary>
/// A condition that compares how often a happening has occurred in the run with a fixed number.
/// </summary>
public sealed class ObjectOccurenceCountCondition : ObjectOccuredCondition
{
    public int occurenceCount;
    public CompareType comparer;

    protected override bool Matches(Occurence? occurence, Date date) =>
        Comparisons.Compare(occurence?.occurenceCount ?? 0, occurenceCount, comparer);
}
