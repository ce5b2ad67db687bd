namespace Engine;

/// <summary>The frequency of an oscillator over the length of a note: a glide plus vibrato.</summary>
/// <param name="NotePitch">The played note in hertz.</param>
/// <param name="Hertz">The oscillator's frequency at the start and at the end.</param>
/// <param name="Frames">The length of the glide in sample frames.</param>
/// <param name="VibratoRate">In cycles per second.</param>
/// <param name="VibratoDepth">In semitones.</param>
readonly record struct PitchCurve(float NotePitch, Glide Hertz, int Frames, float VibratoRate, float VibratoDepth)
{
    const float VibratoFadeInSeconds = 0.4f;    // musicians hold a note steady before they add vibrato

    /// <summary>Returns the frequency in hertz at a sample frame of the note.</summary>
    public float At(int frame)
    {
        float hertz = Hertz.At((float)frame / Frames);
        if (VibratoDepth == 0) return hertz;

        float seconds = (float)frame / Mixer.SampleRate;
        float depth = VibratoDepth * MathF.Min(seconds / VibratoFadeInSeconds, 1);
        float semitones = depth * MathF.Sin(seconds * VibratoRate * MathF.Tau);
        return hertz * MathF.Pow(2, semitones / 12);
    }
}
