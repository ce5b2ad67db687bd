using System.Globalization;

namespace Engine;

/// <summary>Converts between note names, semitones above C0 and frequencies, in equal temperament.</summary>
static class ChromaticScale
{
    public const float A4 = 440, C4 = 261.63f;              // in hertz

    const int A4Semitone = 57;
    const string Letters = "C.D.EF.G.A.B";                  // a letter's index is its semitone above C

    public static float ToHertz(float semitone) => A4 * MathF.Pow(2, (semitone - A4Semitone) / 12);

    /// <summary>Returns the note nearest to a frequency, in semitones above C0.</summary>
    public static int ToSemitone(float hertz) => (int)MathF.Round(A4Semitone + 12 * MathF.Log2(hertz / A4));

    /// <summary>Parses a note name such as <c>A4</c>, <c>F#3</c> or <c>Bb5</c> into its frequency.</summary>
    public static bool TryParseNote(string text, out float hertz)
    {
        hertz = 0;
        if (!TryParsePitchClass(text, out int pitchClass, out int length)) return false;

        var octaveText = text.AsSpan(length);
        if (!int.TryParse(octaveText, NumberStyles.None, CultureInfo.InvariantCulture, out int octave)) return false;

        hertz = ToHertz(pitchClass + octave * 12);
        return true;
    }

    /// <summary>Parses the note letter at the start of a text, with its sharp or flat if it has one.</summary>
    /// <param name="pitchClass">In semitones above C.</param>
    /// <param name="length">The number of characters that were read.</param>
    public static bool TryParsePitchClass(string text, out int pitchClass, out int length)
    {
        pitchClass = text.Length == 0 || text[0] == '.' ? -1 : Letters.IndexOf(text[0]);
        length = 1;
        if (pitchClass < 0) return false;

        if (text is [_, '#' or 'b', ..])
        {
            pitchClass += text[1] == '#' ? 1 : -1;
            length = 2;
        }
        return true;
    }
}
