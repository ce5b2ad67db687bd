using System.Numerics;

namespace Engine;

/// <summary>A noise generator. It has no pitch.</summary>
/// <param name="begin">Begins the noise of one note, with that note's random numbers.</param>
sealed class NoiseSource(Func<Random, Signal> begin) : SignalSource
{
    public override Signal Begin(PitchCurve pitch, Random random) => begin(random);
}

/// <summary>White noise, a bright hiss.</summary>
sealed class WhiteNoise(Random random) : Signal
{
    FastNoise noise = new(random);

    public override void AddNextBlock(Span<float> block)
    {
        for (int i = 0; i < block.Length; i++) block[i] += noise.Next();
    }
}

/// <summary>Pink noise, a soft rush with equal energy in every octave (Voss-McCartney algorithm).</summary>
sealed class PinkNoise(Random random) : Signal
{
    const int Octaves = 12;
    const float Attenuation = 5;                // brings the sum of all octaves roughly into -1..1

    readonly float[] octaves = new float[Octaves];
    FastNoise noise = new(random);
    float sum;
    int renderedFrames;

    public override void AddNextBlock(Span<float> block)
    {
        for (int i = 0; i < block.Length; i++)
        {
            // Each octave gets a new random value half as often as the one before it.
            renderedFrames++;
            int octave = Math.Min(BitOperations.TrailingZeroCount(renderedFrames), Octaves - 1);
            float value = noise.Next();
            sum += value - octaves[octave];
            octaves[octave] = value;

            block[i] += (sum + noise.Next()) / Attenuation;
        }
    }
}

/// <summary>Single clicks at random times (a Poisson process), for rain, gravel or crumpled paper.</summary>
sealed class ImpulseNoise(float impulsesPerSecond, Random random) : Signal
{
    float framesToNextImpulse = PickInterval(impulsesPerSecond, random);

    public override void AddNextBlock(Span<float> block)
    {
        while (framesToNextImpulse < block.Length)
        {
            block[(int)framesToNextImpulse] += random.NextSingle() * 2 - 1;
            framesToNextImpulse += PickInterval(impulsesPerSecond, random);
        }
        framesToNextImpulse -= block.Length;
    }

    static float PickInterval(float impulsesPerSecond, Random random) =>
        -MathF.Log(1 - random.NextSingle()) * Mixer.SampleRate / impulsesPerSecond;
}

/// <summary>A fast noise generator (xorshift) for random audio samples from -1 to 1.</summary>
struct FastNoise(Random seedSource)
{
    uint state = (uint)seedSource.Next(1, int.MaxValue);

    public float Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)state * (1f / int.MaxValue);
    }
}
