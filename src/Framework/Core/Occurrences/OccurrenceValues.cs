namespace Framework;

/// <summary>
/// An integer computed from the game state: how often a recorded happening has occurred in the run.
/// </summary>
public sealed class OccurenceCount : DynamicInt
{
    public required OccurrenceReference occurenceReference;

    protected override IEnumerable<IUpdatable> Sources => [occurenceReference];

    protected override int CalculateInt(Date date) =>
        occurenceReference.TryGetOccurence(out var occurence) ? occurence.occurenceCount : 0;
}

/// <summary>
/// An integer computed from the game state: the day on which a recorded happening last occurred, counted from the
/// calendar's start; 0 or less if it never did.
/// </summary>
public sealed class OccurenceDate : DynamicInt
{
    public required OccurrenceReference occurenceReference;

    protected override IEnumerable<IUpdatable> Sources => [occurenceReference];

    protected override int CalculateInt(Date date) =>
        occurenceReference.TryGetOccurence(out var occurence) ? occurence.date : 0;
}

/// <summary>
/// A number computed from the game state: the scaled seconds since a recorded happening last occurred, or the largest float
/// if it has not happened since the saved game was loaded.
/// </summary>
public sealed class ScaledTimeSinceOccurence : DynamicFloat
{
    public required OccurrenceReference occurenceReference;

    protected override IEnumerable<IUpdatable> Sources => [occurenceReference, ChangeSource.EveryLateUpdate];

    protected override float Calculate(Date date) =>
        occurenceReference.TryGetOccurence(out var occurence) ? occurence.SecondsSinceLastOccurence : float.MaxValue;
}
