using Engine;

namespace Game;

/// <summary>Where content takes the seed of a repeatable choice from.</summary>
public enum SeedProvider { TimeScaleSeconds, TimeUnscaledSeconds, TimeScaleMilliSeconds, TimeUnscaledMilliSeconds, Day, Random }

public static class SeedProviderUtility
{
    /// <param name="date">For <c>Day</c>: today unless another day is given.</param>
    public static int GetSeed(this SeedProvider provider, Date? date = null) => provider switch
    {
        SeedProvider.TimeScaleSeconds => (int)Math.Round(Clock.Time),
        SeedProvider.TimeUnscaledSeconds => (int)Math.Round(Clock.UnscaledTime),
        SeedProvider.TimeScaleMilliSeconds => (int)Math.Round(Clock.Time * 1000),
        SeedProvider.TimeUnscaledMilliSeconds => (int)Math.Round(Clock.UnscaledTime * 1000),
        SeedProvider.Day => (date ?? (GameState.IsSetup ? Date.Today : Date.StartDate)).ToSeed(),
        SeedProvider.Random => Rng.Int(int.MinValue, int.MaxValue),
        _ => 0,
    };

    /// <summary>The same number for the same seed, on every machine.</summary>
    public static float GetRandom(int seed, float min, float max) => Mathg.Lerp(min, max, (uint)Rng.Hash(seed) / (uint.MaxValue + 1.0));

    public static float NextFloat(this Random generator, float min, float max) => Mathg.Lerp(min, max, generator.NextDouble());
}
