using System.Globalization;

namespace Engine;

/// <summary>The twelve steps of an octave, by the names that musicians give them. Step 0 is C0.</summary>
static class ChromaticScale
{
    const string Letters = "C.D.EF.G.A.B";
    public const float A4 = 440, C4 = 261.63f;

    public static float Hertz(float step) => A4 * MathF.Pow(2, (step - 57) / 12);
    public static int StepOf(float hertz) => (int)MathF.Round(57 + 12 * MathF.Log2(hertz / A4));

    /// <summary>The pitch of a note like <c>A4</c>, <c>F#3</c> or <c>Bb5</c>.</summary>
    public static bool TryParse(string text, out float hertz)
    {
        hertz = 0;
        if (!TryParseStep(text, out int step, out int length)
            || !int.TryParse(text.AsSpan(length), NumberStyles.None, CultureInfo.InvariantCulture, out int octave)) return false;
        hertz = Hertz(step + octave * 12);
        return true;
    }

    /// <summary>The step that a name begins with, and how long that beginning is.</summary>
    public static bool TryParseStep(string text, out int step, out int length)
    {
        (step, length) = (text.Length == 0 || text[0] == '.' ? -1 : Letters.IndexOf(text[0]), 1);
        if (step < 0) return false;
        if (text.Length == 1 || text[1] is not ('#' or 'b')) return true;
        (step, length) = (text[1] == '#' ? step + 1 : step - 1, 2);
        return true;
    }
}
