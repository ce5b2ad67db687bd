using SkiaSharp;

namespace Engine;

/// <summary>
/// The glyph cache for text layout: measures each glyph and each kerning pair of a typeface once. Not thread-safe.
/// The rasterized glyph images are cached separately, in the <see cref="Atlas"/>.
/// </summary>
sealed class GlyphCache
{
    const float MeasuringSize = 1000;       // large, so that rounding does not distort the advances

    readonly Dictionary<(SKTypeface Face, char Character), Glyph> glyphs = [];
    readonly Dictionary<(SKTypeface Face, int Left, int Right), float> kerningPairs = [];

    /// <summary>Returns a character's glyph in a typeface or, as a fallback, in a system font that has it.</summary>
    public Glyph GetGlyph(SKTypeface face, char character)
    {
        if (glyphs.TryGetValue((face, character), out var glyph)) return glyph;

        glyph = Measure(FindFaceWith(character, face), character);
        glyphs[(face, character)] = glyph;
        return glyph;
    }

    /// <summary>Returns the kerning between two glyphs at font size 1; 0 if their typefaces differ.</summary>
    public float GetKerning(in Glyph left, in Glyph right)
    {
        if (left.Face != right.Face) return 0;
        if (left.Face is not SKTypeface { HasGetKerningPairAdjustments: true } face) return 0;

        var pair = (face, left.Id, right.Id);
        if (kerningPairs.TryGetValue(pair, out float kerning)) return kerning;

        kerning = face.GetKerningPairAdjustments([(ushort)left.Id, (ushort)right.Id])[0] / (float)face.UnitsPerEm;
        kerningPairs[pair] = kerning;
        return kerning;
    }

    static SKTypeface FindFaceWith(char character, SKTypeface preferred)
    {
        if (preferred.GetGlyphs([character])[0] != 0) return preferred;
        return SKFontManager.Default.MatchCharacter(null, preferred.FontStyle, null, character) ?? preferred;
    }

    static Glyph Measure(SKTypeface face, char character)
    {
        using var font = new SKFont(face, MeasuringSize) { Hinting = SKFontHinting.None, LinearMetrics = true };
        return new(face, font.GetGlyph(character), font.MeasureText([character]) / MeasuringSize);
    }
}
