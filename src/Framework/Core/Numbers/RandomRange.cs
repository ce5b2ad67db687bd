namespace Framework;

/// <summary>
/// A number in content that is drawn at random between two bounds. A watcher keeps the number drawn: the only change
/// reported is the end of the game's start-up, when the run's seed is final.
/// </summary>
public sealed class RandomRange : DynamicFloat
{
    [NotASource] public DynamicFloat minInclusive = 0, maxInclusive = 1;
    public SeedProvider seedSource = SeedProvider.Random;
    public int seedOffset;

    protected override IEnumerable<IUpdatable> Sources =>
    [
        new ChangeSource(
            static changed => GameInitializerManaged.OnApplicationInitialized += changed,
            static changed => GameInitializerManaged.OnApplicationInitialized -= changed),
    ];

    protected override float Calculate(Date date)
    {
        int seed = unchecked(seedSource.GetSeed(date) + seedOffset);
        return SeedProviderUtility.GetRandom(seed, minInclusive.GetPercentage(date), maxInclusive.GetPercentage(date));
    }
}
