namespace Engine;

/// <summary>The cache key of a rasterized picture or glyph in the texture atlas.</summary>
/// <param name="Source">The <see cref="Picture"/>, or the font face of the glyph.</param>
/// <param name="WidthOrGlyph">A picture's width in pixels, or the glyph's id in its font face.</param>
/// <param name="HeightOrFontSize">A picture's height or the glyph's font size, in pixels.</param>
/// <param name="SubpixelOffset">The glyph's horizontal offset from a whole pixel, in quarters of a pixel.</param>
/// <param name="Tilt">The glyph's rotation in steps of <see cref="CardLetterStyle.DegreesPerTiltStep"/>.</param>
readonly record struct RasterKey(
    object Source,
    int WidthOrGlyph,
    float HeightOrFontSize,
    int SubpixelOffset = 0,
    GlyphLayer Layer = GlyphLayer.Face,
    int Tilt = 0)
{
    /// <summary>The number of subpixel positions within one pixel at which a small glyph can be rasterized.</summary>
    public const int SubpixelSteps = 4;

    // Written out with the layer as a number, because precompiled code allocates whenever a record compares an enum.
    public bool Equals(RasterKey other) =>
        (Source, WidthOrGlyph, HeightOrFontSize) == (other.Source, other.WidthOrGlyph, other.HeightOrFontSize)
        && (SubpixelOffset, (int)Layer, Tilt) == (other.SubpixelOffset, (int)other.Layer, other.Tilt);

    public override int GetHashCode() =>
        HashCode.Combine(Source, WidthOrGlyph, HeightOrFontSize, SubpixelOffset, (int)Layer, Tilt);
}

/// <summary>The layers in which a glyph is rasterized: its fill, its outline and its blurred drop shadow.</summary>
enum GlyphLayer { Face, Edge, Shadow }
