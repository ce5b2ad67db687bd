using SkiaSharp;

namespace Engine;

/// <summary>A glyph of a font: its typeface, its id in that typeface, and its advance width at font size 1.</summary>
public readonly record struct Glyph(object Face, int Id, float Advance);

/// <summary>Base class of fonts: provides glyphs, kerning and line metrics, all at font size 1.</summary>
public abstract class Font
{
    /// <summary>The distance from the top of a line of text to its baseline, at font size 1.</summary>
    public abstract float Ascent { get; }

    /// <summary>The distance between the baselines of two lines of text, at font size 1.</summary>
    public abstract float LineHeight { get; }

    public abstract bool HasGlyph(char character);

    /// <summary>Returns the glyph of a character. The font must have one; see <see cref="HasGlyph"/>.</summary>
    public abstract Glyph GetGlyph(char character, FontWeight weight);

    /// <summary>Returns the kerning: the space added between two adjacent glyphs, at font size 1.</summary>
    public virtual float GetKerning(in Glyph left, in Glyph right) => 0;

    /// <summary>
    /// Returns the vector outline of a glyph at a font size in pixels, standing on the origin with y pointing down.
    /// Safe to call on any thread.
    /// </summary>
    internal static SKPath? CreateOutline(object face, int glyph, float pixels)
    {
        if (face is DisplayFont displayFont) return displayFont.CreateGlyphOutline((char)glyph, pixels);

        using var font = new SKFont((SKTypeface)face, pixels) { Hinting = SKFontHinting.None };
        return font.GetGlyphPath((ushort)glyph);
    }
}
