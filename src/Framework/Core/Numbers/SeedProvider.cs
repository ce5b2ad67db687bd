using Engine;

namespace Framework;

/// <summary>
/// The sources from which content can take a random seed: a clock, the day of the run, or a fresh draw.
/// </summary>
public enum SeedProvider
{
    TimeScaleSeconds,
    TimeUnscaledSeconds,
    TimeScaleMilliSeconds,
    TimeUnscaledMilliSeconds,
    Day,
    Random,
}

/// <summary>Reads random seeds from their sources and turns seeds into repeatable random numbers.</summary>
public static class SeedProviderUtility
{
    /// <summary>Returns a random seed taken from the chosen origin: a clock, the game's date or a fresh draw.</summary>
    /// <param name="date">The day that a daily seed is for. If null: today, or the start date without a run.</param>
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

    /// <summary>
    /// Hashes a seed to a random float in a range. The same seed gives the same number on every machine.
    /// </summary>
    public static float GetRandom(int seed, float min, float max) =>
        Mathg.Lerp(min, max, (uint)Rng.Hash(seed) / (uint.MaxValue + 1.0));
}
