namespace Game;

/// <summary>A dynamic integer that is the number of times an occurrence has happened in the run.</summary>
public sealed class OccurenceCount : DynamicInt
{
    public required OccurrenceReference occurenceReference;

    protected override IEnumerable<IUpdatable> Sources => [occurenceReference];

    protected override int CalculateInt(Date date) =>
        occurenceReference.TryGetOccurence(out var occurence) ? occurence.occurenceCount : 0;
}

/// <summary>
/// A dynamic integer that is the day on which an occurrence last happened, in total days; 0 or less if it never did.
/// </summary>
public sealed class OccurenceDate : DynamicInt
{
    public required OccurrenceReference occurenceReference;

    protected override IEnumerable<IUpdatable> Sources => [occurenceReference];

    protected override int CalculateInt(Date date) =>
        occurenceReference.TryGetOccurence(out var occurence) ? occurence.date : 0;
}

/// <summary>
/// A dynamic number that is the scaled time in seconds since an occurrence last happened; the largest float if it has
/// not happened since the run was loaded.
/// </summary>
public sealed class ScaledTimeSinceOccurence : DynamicFloat
{
    public required OccurrenceReference occurenceReference;

    protected override IEnumerable<IUpdatable> Sources => [occurenceReference, ChangeSource.EveryLateUpdate];

    protected override float Calculate(Date date) =>
        occurenceReference.TryGetOccurence(out var occurence) ? occurence.SecondsSinceLastOccurence : float.MaxValue;
}
