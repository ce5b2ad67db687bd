using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Where a layer of a sound comes from, before it is filtered and shaped. None is ever louder than 1.</summary>
abstract class Source
{
    /// <summary>How long it rings when it is left alone; 0 for what must be kept going.</summary>
    public virtual float Seconds(float note) => 0;

    /// <summary>Adds itself to silence.</summary>
    public abstract void Fill(Span<float> samples, PitchCurve pitch, Random chance);
}

/// <summary>Something struck: bells, bars, wood, strings. Each partial has its own pitch, loudness and time to die away.</summary>
sealed class Ring(Ring.Partial[] partials) : Source
{
    public readonly record struct Partial(float Ratio, float Loudness, float Seconds);

    readonly float sum = partials.Sum(partial => partial.Loudness);
    readonly float longest = partials.Max(partial => partial.Seconds);

    /// <summary>A string that is plucked or hit at a share of its length. The softer the touch, the fewer high partials.</summary>
    public static Ring String(float seconds, float place, float softness, float stiffness)
    {
        var partials = new Partial[32];
        for (int i = 0; i < partials.Length; i++)
        {
            int n = i + 1;
            float loudness = MathF.Abs(MathF.Sin(n * MathF.PI * place)) / MathF.Pow(n, softness);
            partials[i] = new(n * MathF.Sqrt(1 + stiffness * n * n), loudness, seconds / MathF.Pow(n, 0.7f));
        }
        return new(partials);
    }

    public override float Seconds(float note) => longest * Longer(note);

    public override void Fill(Span<float> samples, PitchCurve pitch, Random chance)
    {
        foreach (var partial in partials)
            if (partial.Loudness > 0 && partial.Ratio * pitch.At(0) < Mixer.SampleRate * 0.4f)
                Add(MemoryMarshal.Cast<float, Vector<float>>(samples), pitch, partial.Ratio, partial.Loudness / sum, partial.Seconds * Longer(pitch.Note));
    }

    /// <summary>Turns a pointer round and round, for several samples at once: this is where most of the time goes.</summary>
    static void Add(Span<Vector<float>> samples, PitchCurve pitch, float ratio, float loudness, float seconds)
    {
        const float Inaudible = 0.0001f;
        const int Steady = 16;              // for so long the pitch stands still
        float loss = MathF.Pow(0.001f, Vector<float>.Count / (seconds * Mixer.SampleRate));               // 60 dB in its time
        Vector<float> sine = default, cosine = Vector<float>.One;
        float angle = 0, turnSine = 0, turnCosine = 1;
        for (int i = 0; i < samples.Length && loudness > Inaudible; i++)
        {
            float next = i % Steady == 0 ? pitch.At(i * Vector<float>.Count) * ratio * MathF.Tau / Mixer.SampleRate : angle;
            if (next != angle)
            {
                angle = next;
                (sine, cosine) = Vector.SinCos(new Vector<float>(MathF.Atan2(sine[0], cosine[0])) + Vector<float>.Indices * angle);
                (turnSine, turnCosine) = MathF.SinCos(angle * Vector<float>.Count);
            }
            samples[i] += loudness * sine;
            (sine, cosine) = (sine * turnCosine + cosine * turnSine, cosine * turnCosine - sine * turnSine);
            loudness *= loss;
        }
    }

    /// <summary>Low notes ring longer than high ones.</summary>
    static float Longer(float note) => MathF.Sqrt(ChromaticScale.A4 / note);
}

/// <summary>A steady tone, as of a reed or a pipe: how loud each harmonic is makes its colour.</summary>
sealed class Tone(float[] harmonics) : Source
{
    const int Length = 2048;
    const float Highest = 16_000;           // hertz

    readonly float[]?[] waves = new float[]?[harmonics.Length + 1];     // by how many harmonics can be heard

    public override void Fill(Span<float> samples, PitchCurve pitch, Random chance)
    {
        float highest = MathF.Max(pitch.At(0), pitch.At(samples.Length));
        int audible = Math.Clamp((int)(Highest / highest), 1, harmonics.Length);
        float[] wave = waves[audible] ??= Draw(audible);
        float phase = 0, step = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            if (i % 16 == 0) step = pitch.At(i) * Length / Mixer.SampleRate;
            int at = (int)phase;
            samples[i] += float.Lerp(wave[at], wave[at + 1], phase - at);
            phase += step;
            if (phase >= Length) phase %= Length;
        }
    }

    float[] Draw(int audible)
    {
        float[] wave = new float[Length + 1];
        for (int n = 1; n <= audible; n++)
            for (int i = 0; i <= Length; i++) wave[i] += harmonics[n - 1] * MathF.Sin(MathF.Tau * n * i / Length);
        float peak = wave.Max(MathF.Abs);
        for (int i = 0; i <= Length; i++) wave[i] /= peak;
        return wave;
    }
}

/// <summary>All pitches at once: bright like a hiss, or soft like far-off water, with every octave equally loud.</summary>
sealed class Noise(bool isSoft) : Source
{
    public override void Fill(Span<float> samples, PitchCurve pitch, Random chance)
    {
        const int Octaves = 12;
        Span<float> parts = stackalloc float[Octaves];
        var grains = new FastNoise(chance);
        float sum = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            float fresh = grains.Next();
            if (isSoft)
            {
                // Each part changes half as often as the one before.
                int part = Math.Min(BitOperations.TrailingZeroCount(i + 1), Octaves - 1);
                sum += fresh - parts[part];
                parts[part] = fresh;
                fresh = (sum + grains.Next()) / 5;
            }
            samples[i] += fresh;
        }
    }
}

/// <summary>Single ticks at random moments: rain, gravel, crumpled paper.</summary>
sealed class Grit(float ticksPerSecond) : Source
{
    public override void Fill(Span<float> samples, PitchCurve pitch, Random chance)
    {
        for (float at = Pause(); at < samples.Length; at += Pause()) samples[(int)at] += chance.NextSingle() * 2 - 1;

        float Pause() => -MathF.Log(1 - chance.NextSingle()) * Mixer.SampleRate / ticksPerSecond;
    }
}

/// <summary>Random samples from -1 to 1, much faster than <see cref="Random"/>.</summary>
struct FastNoise(Random chance)
{
    uint state = (uint)chance.Next(1, int.MaxValue);

    public float Next()
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)state * (1f / int.MaxValue);
    }
}
