using SkiaSharp;

namespace Engine;

/// <summary>
/// The glyph cache for text layout: measures each glyph and each kerning pair of a font once. Not thread-safe.
/// The rasterized glyph images are cached separately, in the <see cref="Atlas"/>.
/// </summary>
sealed class GlyphCache(TypefaceFont font)
{
    const float MeasuringSize = 1000;       // large, so that rounding does not distort the advances

    // The weight is kept as a number, because precompiled code allocates whenever a dictionary compares an enum.
    readonly Dictionary<(int Weight, char Character), Glyph> glyphs = [];
    readonly Dictionary<(SKTypeface Face, int Left, int Right), float> kerningPairs = [];

    /// <summary>Returns a character's glyph in a weight of the font or, if it lacks one, in another font.</summary>
    public Glyph GetGlyph(char character, FontWeight weight)
    {
        if (glyphs.TryGetValue(((int)weight, character), out var glyph)) return glyph;

        glyph = Measure(font.GetFace(weight, character), character);
        glyphs[((int)weight, character)] = glyph;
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

    static Glyph Measure(SKTypeface face, char character)
    {
        using var font = new SKFont(face, MeasuringSize) { Hinting = SKFontHinting.None, LinearMetrics = true };
        return new(face, font.GetGlyph(character), font.MeasureText([character]) / MeasuringSize);
    }
}
