using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// An oscillator for struck and plucked objects such as bells, wood and strings. It uses modal synthesis: a sum of sine
/// waves that decay exponentially.
/// </summary>
sealed class ModalOscillator(ModalOscillator.Partial[] partials) : SignalSource
{
    const int StringPartials = 32;
    const float MaxFrequency = Mixer.SampleRate * 0.4f;     // higher partials are left out, to avoid aliasing

    readonly float totalAmplitude = partials.Sum(partial => partial.Amplitude);
    readonly float longestDecaySeconds = partials.Max(partial => partial.DecaySeconds);

    /// <summary>Creates an oscillator with the partials of a plucked or hammered string.</summary>
    /// <param name="pluckPosition">Where the string is hit, as a fraction of its length.</param>
    /// <param name="softness">The higher, the weaker the upper partials.</param>
    /// <param name="stiffness">Inharmonicity: raises the upper partials, as in a piano. 0 for an ideal string.</param>
    public static ModalOscillator CreateString(float decaySeconds, float pluckPosition, float softness, float stiffness)
    {
        var partials = new Partial[StringPartials];
        for (int n = 1; n <= partials.Length; n++)
        {
            float ratio = n * MathF.Sqrt(1 + stiffness * n * n);
            float amplitude = MathF.Abs(MathF.Sin(n * MathF.PI * pluckPosition)) / MathF.Pow(n, softness);
            partials[n - 1] = new(ratio, amplitude, decaySeconds / MathF.Pow(n, 0.7f));
        }
        return new(partials);
    }

    public override float GetDecaySeconds(float notePitch) => longestDecaySeconds * GetDecayScale(notePitch);

    public override void Render(Span<float> samples, PitchCurve pitch, Random random)
    {
        var vectors = MemoryMarshal.Cast<float, Vector<float>>(samples);
        foreach (var partial in partials)
        {
            bool isAudible = partial.Amplitude > 0 && partial.Ratio * pitch.At(0) < MaxFrequency;
            if (!isAudible) continue;

            float decaySeconds = partial.DecaySeconds * GetDecayScale(pitch.NotePitch);
            AddSine(vectors, pitch, partial.Ratio, partial.Amplitude / totalAmplitude, decaySeconds);
        }
    }

    /// <summary>
    /// Adds one decaying sine wave to a signal. This is the hot loop of sound synthesis, so it rotates a SIMD vector of
    /// phasors instead of computing a sine for each sample.
    /// </summary>
    static void AddSine(Span<Vector<float>> vectors, PitchCurve pitch, float ratio, float amplitude, float decaySeconds)
    {
        const float InaudibleAmplitude = 0.0001f;
        const int VectorsPerPitchUpdate = 16;

        float decayPerVector = MathF.Pow(0.001f, Vector<float>.Count / (decaySeconds * Mixer.SampleRate));
        var sin = Vector<float>.Zero;
        var cos = Vector<float>.One;
        float radiansPerFrame = 0;
        float rotationSin = 0, rotationCos = 1;

        for (int i = 0; i < vectors.Length && amplitude > InaudibleAmplitude; i++)
        {
            float newRadiansPerFrame = i % VectorsPerPitchUpdate == 0
                ? pitch.At(i * Vector<float>.Count) * ratio * MathF.Tau / Mixer.SampleRate
                : radiansPerFrame;
            if (newRadiansPerFrame != radiansPerFrame)
            {
                // Spread the lanes for the new frequency, continuing from the current phase.
                radiansPerFrame = newRadiansPerFrame;
                var phase = new Vector<float>(MathF.Atan2(sin[0], cos[0]));
                (sin, cos) = Vector.SinCos(phase + Vector<float>.Indices * radiansPerFrame);
                (rotationSin, rotationCos) = MathF.SinCos(radiansPerFrame * Vector<float>.Count);
            }

            vectors[i] += amplitude * sin;
            (sin, cos) = (sin * rotationCos + cos * rotationSin, cos * rotationCos - sin * rotationSin);
            amplitude *= decayPerVector;
        }
    }

    /// <summary>Returns the factor on decay times that makes low notes ring longer than high ones; 1 for A4.</summary>
    static float GetDecayScale(float notePitch) => MathF.Sqrt(ChromaticScale.A4 / notePitch);

    /// <summary>One partial of a synthesized bell or string sound: a sine wave that decays exponentially.</summary>
    /// <param name="Ratio">The frequency as a multiple of the oscillator's pitch.</param>
    /// <param name="Amplitude">Relative to the other partials.</param>
    /// <param name="DecaySeconds">The time to decay by 60 dB when the note A4 is played.</param>
    public readonly record struct Partial(float Ratio, float Amplitude, float DecaySeconds);
}
