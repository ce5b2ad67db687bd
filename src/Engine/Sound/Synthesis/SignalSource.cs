namespace Engine;

/// <summary>An oscillator or noise generator: produces the raw mono signal of a sound layer.</summary>
abstract class SignalSource
{
    /// <summary>
    /// Returns the seconds a note takes to die away by itself, or 0 if this oscillator or noise generator sustains
    /// forever.
    /// </summary>
    /// <param name="notePitch">The played note in hertz.</param>
    public virtual float GetDecaySeconds(float notePitch) => 0;

    /// <summary>
    /// Adds the audio signal of this oscillator or noise generator, roughly within -1..1, to a cleared mono buffer.
    /// </summary>
    /// <param name="samples">Its length is a multiple of the SIMD vector width.</param>
    public abstract void Render(Span<float> samples, PitchCurve pitch, Random random);
}
