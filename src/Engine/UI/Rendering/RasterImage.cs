using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>A rasterized picture or glyph in main memory, with a transparent margin, ready for the atlas.</summary>
/// <param name="Pixels">The bitmap, or null for a glyph without an outline, such as a space.</param>
/// <param name="OriginX">The glyph's origin, in pixels from the left of the image without its margin.</param>
/// <param name="OriginY">The glyph's baseline, in pixels from the top of the image without its margin.</param>
readonly record struct RasterImage(SKBitmap? Pixels, int OriginX = 0, int OriginY = 0)
{
    public const int Margin = 1;            // pixels; keeps neighbours in the atlas from bleeding into each other
    const int MaxPackedSize = 1000;         // pixels

    /// <summary>Whether the image is too large for a shared atlas page and gets a texture of its own.</summary>
    public bool IsLarge => Pixels is not null && Math.Max(Pixels.Width, Pixels.Height) > MaxPackedSize;

    /// <summary>
    /// Returns the region that this image occupies, less its margin, when stored at x, y on a texture atlas page.
    /// </summary>
    public AtlasRegion ToRegion(AtlasPage page, int x, int y) =>
        new(page, x + Margin, y + Margin, Pixels!.Width - 2 * Margin, Pixels.Height - 2 * Margin, OriginX, OriginY);

    /// <summary>Rasterizes the picture or glyph that a cache key describes. Can be called on any thread.</summary>
    public static RasterImage Rasterize(in RasterKey key)
    {
        if (key.Source is not Picture picture) return RasterizeGlyph(key);

        var bounds = new SKRectI(0, 0, key.WidthOrGlyph, (int)key.HeightOrFontSize);
        return new(DrawToBitmap(bounds, picture.Rasterize));
    }

    static RasterImage RasterizeGlyph(in RasterKey key)
    {
        float fontSize = key.HeightOrFontSize;
        using var outline = Font.CreateOutline(key.Source, key.WidthOrGlyph, fontSize);
        if (outline is null || outline.IsEmpty) return default;

        if (key.Tilt != 0)
        {
            float degrees = key.Tilt * CardLetterStyle.DegreesPerTiltStep;
            outline.Transform(SKMatrix.CreateRotationDegrees(degrees, outline.Bounds.MidX, outline.Bounds.MidY));
        }
        outline.Transform(SKMatrix.CreateTranslation(key.SubpixelOffset / (float)RasterKey.SubpixelSteps, 0));

        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        float spread = 0;                   // how far the layer reaches beyond the outline, in pixels
        if (key.Layer == GlyphLayer.Edge)
        {
            outline.ToWinding(outline);     // otherwise the stroke would fill the hole of a D
            spread = CardLetterStyle.EdgeWidth * fontSize;
            paint.Style = SKPaintStyle.StrokeAndFill;
            paint.StrokeWidth = 2 * spread;
            paint.StrokeJoin = SKStrokeJoin.Round;
        }
        else if (key.Layer == GlyphLayer.Shadow)
        {
            paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, CardLetterStyle.ShadowBlur * fontSize);
            spread = 3 * CardLetterStyle.ShadowBlur * fontSize;         // a Gaussian blur ends at three sigma
        }

        var bounds = SKRectI.Ceiling(SKRect.Inflate(outline.Bounds, spread, spread), outwards: true);
        var pixels = DrawToBitmap(bounds, (canvas, _) => canvas.DrawPath(outline, paint));
        return new(pixels, -bounds.Left, -bounds.Top);
    }

    static SKBitmap DrawToBitmap(SKRectI bounds, Action<SKCanvas, Vector2> draw)
    {
        var (width, height) = (bounds.Width + 2 * Margin, bounds.Height + 2 * Margin);
        var pixels = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);

        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        canvas.Translate(Margin - bounds.Left, Margin - bounds.Top);
        canvas.ClipRect(bounds);
        draw(canvas, new(bounds.Width, bounds.Height));
        return pixels;
    }
}
