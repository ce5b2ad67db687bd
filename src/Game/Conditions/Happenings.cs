namespace Game;

/// <summary>Has something happened in this run?</summary>
public class ObjectOccuredCondition : Condition
{
    public required OccurrenceReference occurenceReference;

    protected override IEnumerable<IUpdatable> Sources => [occurenceReference];

    protected sealed override bool EvaluateNonNegated(Date date) =>
        Matches(occurenceReference.TryGetOccurence(out var occurence) && occurence.HasOccured ? occurence : null, date);

    /// <param name="occurence">Nothing when it has not happened.</param>
    protected virtual bool Matches(Occurence? occurence, Date date) => occurence is not null;
}

/// <summary>Compares the days since it happened last.</summary>
public sealed class ObjectOccuredTimePassedCondition : ObjectOccuredCondition
{
    public int daysPassedSince;
    public CompareType comparer;

    protected override IEnumerable<IUpdatable> Sources => [occurenceReference, Date.Today];

    protected override bool Matches(Occurence? occurence, Date date) =>
        occurence is not null && Comparisons.Compare(date.TotalDays - occurence.date, daysPassedSince, comparer);
}

/// <summary>Has it happened since the program was started?</summary>
public sealed class ObjectOccuredThisPlaySessionCondition : ObjectOccuredCondition
{
    protected override bool Matches(Occurence? occurence, Date date) => occurence is { occuredThisPlaySession: true };
}

/// <summary>Compares how often it happened.</summary>
public sealed class ObjectOccurenceCountCondition : ObjectOccuredCondition
{
    public int occurenceCount;
    public CompareType comparer;

    protected override bool Matches(Occurence? occurence, Date date) => Comparisons.Compare(occurence?.occurenceCount ?? 0, occurenceCount, comparer);
}

public sealed class ScriptableToggleCondition : Condition
{
    public required ScriptableToggle scriptableToggle;

    protected override IEnumerable<IUpdatable> Sources => [scriptableToggle];
    protected override bool EvaluateNonNegated(Date date) => scriptableToggle.on;
}

/// <summary>Are all of several toggles on, or any, or none?</summary>
public sealed class ScriptableToggleGroupCondition : Condition
{
    public ScriptableToggle[] toggles = [];
    public CollectionComparison combinationType = CollectionComparison.All;

    protected override IEnumerable<IUpdatable> Sources => toggles;
    protected override bool EvaluateNonNegated(Date date) => Comparisons.Compare(combinationType, toggles, static toggle => toggle.on);
}

/// <summary>Always holds. It lets the conditions around it be asked again whenever the event happens.</summary>
public sealed class ScriptableEventConditionTrigger : Condition
{
    public required ScriptableEvent scriptableEvent;

    protected override IEnumerable<IUpdatable> Sources => [scriptableEvent];
    protected override bool EvaluateNonNegated(Date date) => true;
}
