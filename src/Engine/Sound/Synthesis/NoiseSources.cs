using System.Numerics;

namespace Engine;

/// <summary>Generates white noise, a bright hiss.</summary>
sealed class WhiteNoise : SignalSource
{
    public override void Render(Span<float> samples, PitchCurve pitch, Random random)
    {
        var noise = new FastNoise(random);
        for (int i = 0; i < samples.Length; i++) samples[i] += noise.Next();
    }
}

/// <summary>Generates pink noise, a soft rush with equal energy in every octave (Voss-McCartney algorithm).</summary>
sealed class PinkNoise : SignalSource
{
    const int Octaves = 12;
    const float Attenuation = 5;                // brings the sum of all octaves roughly into -1..1

    public override void Render(Span<float> samples, PitchCurve pitch, Random random)
    {
        Span<float> octaves = stackalloc float[Octaves];
        var noise = new FastNoise(random);
        float sum = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            // Each octave gets a new random value half as often as the one before it.
            int octave = Math.Min(BitOperations.TrailingZeroCount(i + 1), Octaves - 1);
            float value = noise.Next();
            sum += value - octaves[octave];
            octaves[octave] = value;

            samples[i] += (sum + noise.Next()) / Attenuation;
        }
    }
}

/// <summary>Generates single clicks at random times (a Poisson process), for rain, gravel or crumpled paper.</summary>
sealed class ImpulseNoise(float impulsesPerSecond) : SignalSource
{
    public override void Render(Span<float> samples, PitchCurve pitch, Random random)
    {
        for (float frame = NextInterval(); frame < samples.Length; frame += NextInterval())
            samples[(int)frame] += random.NextSingle() * 2 - 1;

        float NextInterval() => -MathF.Log(1 - random.NextSingle()) * Mixer.SampleRate / impulsesPerSecond;
    }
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
