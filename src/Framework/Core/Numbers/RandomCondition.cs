using System.ComponentModel.DataAnnotations;

namespace Framework;

/// <summary>
/// A condition that is true with a given probability. The draw depends only on the day, the run and the
/// condition's seed. It reports no changes, so a watcher keeps its result until something else makes it evaluate again.
/// </summary>
public class RandomCondition : Condition
{
    [Range(0.0, 1.0)] public float probability = 0.5f;

    /// <summary>Offset added to the random seed. Conditions with the same offset draw the same number.</summary>
    public int seed = -1;

    protected override IEnumerable<IUpdatable> Sources => [];

    /// <summary>What the draw depends on, beside the condition's own seed.</summary>
    protected virtual SeedProvider SeedSource => SeedProvider.Day;

    protected override bool EvaluateNonNegated(Date date) =>
        SeedProviderUtility.GetRandom(unchecked(SeedSource.GetSeed(date) + seed), 0, 1) < probability;
}

/// <summary>A condition that is true with a given probability, and draws anew at every evaluation.</summary>
public sealed class RandomConditionDynamic : RandomCondition
{
    protected override SeedProvider SeedSource => SeedProvider.Random;
}
