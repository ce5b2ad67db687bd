namespace Engine;

/// <summary>An oscillator or noise generator, from which each note of a sound layer gets its raw signal.</summary>
abstract class SignalSource
{
    /// <summary>
    /// Returns the seconds a note takes to die away by itself, or 0 if this oscillator or noise generator sustains
    /// forever.
    /// </summary>
    /// <param name="notePitch">The played note in hertz.</param>
    public virtual float GetDecaySeconds(float notePitch) => 0;

    /// <summary>Begins the audio signal of one note.</summary>
    public abstract Signal Begin(PitchCurve pitch, Random random);
}
