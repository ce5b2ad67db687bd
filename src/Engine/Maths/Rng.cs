namespace Engine;

/// <summary>
/// The shared random number generator, for results that need not be reproducible. Results that must be reproducible
/// come from <see cref="Hash"/>.
/// </summary>
public static class Rng
{
    const int FloatSteps = 1 << 24;         // the precision of a float just below 1

    /// <summary>The generator behind all random numbers. Tests and simulations replace it with a seeded one.</summary>
    public static Random Source { get; set; } = Random.Shared;

    /// <summary>
    /// The generator behind what only varies the presentation: the wordings of a text, sounds, particles, and whatever
    /// moves by itself. It is apart from <see cref="Source"/>, because how often something is shown or heard must not
    /// change what happens in the game.
    /// </summary>
    public static Random PresentationSource { get; set; } = Random.Shared;

    /// <summary>Returns a random integer from the minimum up to, but not including, the maximum.</summary>
    public static int Int(int min, int maxExclusive) => Source.Next(min, maxExclusive);

    /// <summary>Returns a random index that picks one wording of a text, however many it has.</summary>
    public static int Wording() => PresentationSource.Next();

    /// <summary>Returns a random float between two limits, both inclusive.</summary>
    public static float Float(float from = 0, float to = 1) =>
        float.Lerp(from, to, (float)Source.Next(FloatSteps + 1) / FloatSteps);

    /// <summary>Draws a random generator's next float within a range.</summary>
    public static float NextFloat(this Random generator, float min, float max) =>
        (float)(generator.NextDouble() * (max - min) + min);

    /// <summary>
    /// Hashes a seed to a pseudo-random integer that is the same on every machine. Consecutive seeds give unrelated
    /// results, which the first number of <c>new Random(seed)</c> does not.
    /// </summary>
    public static int Hash(int seed)
    {
        // Xorshift and multiply, so that every bit of the seed flips about half the bits of the result.
        uint bits = (uint)seed;
        bits = (bits ^ bits >> 16) * 0x7FEB352D;
        bits = (bits ^ bits >> 15) * 0x846CA68B;
        return (int)(bits ^ bits >> 16);
    }
}
