using System.ComponentModel.DataAnnotations;

namespace Game;

/// <summary>
/// A condition that is true with a given probability. By default the draw depends only on the day, the playthrough and
/// the condition's seed. It reports no changes, so a watcher keeps its result until something else makes it evaluate
/// again.
/// </summary>
public sealed class RandomCondition : Condition
{
    [Range(0.0, 1.0)] public float probability = 0.5f;
    public SeedProvider seedSource = SeedProvider.Day;

    /// <summary>Offset added to the random seed. Conditions with the same offset draw the same number.</summary>
    public int seed = -1;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) =>
        SeedProviderUtility.GetRandom(unchecked(seedSource.GetSeed(date) + seed), 0, 1) < probability;
}
