using SkiaSharp;

namespace Engine;

/// <summary>One letter as a font draws it. Its advance is for size 1.</summary>
public readonly record struct Glyph(object Face, int Id, float Advance);

/// <summary>Shapes and measures of letters. All measures are for size 1; what is called a size is up to the font.</summary>
public abstract class Font
{
    /// <summary>From the top of a line down to where its letters stand.</summary>
    public abstract float Ascent { get; }
    public abstract float LineHeight { get; }

    public abstract bool HasGlyph(char letter);
    public abstract Glyph GetGlyph(char letter, FontWeight weight);

    /// <summary>What is added between two neighbours.</summary>
    public virtual float GetKerning(in Glyph left, in Glyph right) => 0;

    /// <summary>A letter's shape at so many pixels, standing on the origin; y points down. Can be used on any thread.</summary>
    internal static SKPath? CreateOutline(object face, int glyph, float pixels)
    {
        if (face is DisplayFont lettering) return lettering.CreateGlyphOutline((char)glyph, pixels);
        using var font = new SKFont((SKTypeface)face, pixels) { Hinting = SKFontHinting.None };
        return font.GetGlyphPath((ushort)glyph);
    }
}
