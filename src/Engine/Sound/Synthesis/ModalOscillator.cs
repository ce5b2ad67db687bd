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

    public override Signal Begin(PitchCurve pitch, Random random)
    {
        float highestRatio = MaxFrequency / pitch.At(0);
        float decayScale = GetDecayScale(pitch.NotePitch);
        return new Ringing(pitch, [
            .. from partial in partials
               where partial.Amplitude > 0 && partial.Ratio < highestRatio
               select new DecayingSine(
                   partial.Ratio, partial.Amplitude / totalAmplitude, partial.DecaySeconds * decayScale),
        ]);
    }

    /// <summary>Returns the factor on decay times that makes low notes ring longer than high ones; 1 for A4.</summary>
    static float GetDecayScale(float notePitch) => MathF.Sqrt(ChromaticScale.A4 / notePitch);

    /// <summary>One partial of a synthesized bell or string sound: a sine wave that decays exponentially.</summary>
    /// <param name="Ratio">The frequency as a multiple of the oscillator's pitch.</param>
    /// <param name="Amplitude">Relative to the other partials.</param>
    /// <param name="DecaySeconds">The time to decay by 60 dB when the note A4 is played.</param>
    public readonly record struct Partial(float Ratio, float Amplitude, float DecaySeconds);

    /// <summary>The signal of one note: the sum of its partials.</summary>
    sealed class Ringing(PitchCurve pitch, DecayingSine[] sines) : Signal
    {
        int renderedFrames;

        public override void AddNextBlock(Span<float> block)
        {
            var vectors = MemoryMarshal.Cast<float, Vector<float>>(block);
            foreach (ref var sine in sines.AsSpan()) sine.AddNextBlock(vectors, pitch, renderedFrames);
            renderedFrames += block.Length;
        }
    }
}
