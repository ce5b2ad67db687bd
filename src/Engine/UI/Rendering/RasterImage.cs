using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>What a painted picture or letter is found by: its source, which part of it, and how large.</summary>
/// <param name="WidthOrGlyph">Of a picture the width in pixels, of a font the number of the letter.</param>
/// <param name="HeightOrFontSize">Of a picture the height in pixels, of a letter the size.</param>
/// <param name="SubpixelOffset">How far a small letter stands from a whole pixel.</param>
/// <param name="Tilt">Of a letter cut by hand; see <see cref="CardLetterStyle"/>.</param>
readonly record struct RasterKey(object Source, int WidthOrGlyph, float HeightOrFontSize, int SubpixelOffset = 0, GlyphLayer Layer = GlyphLayer.Face, int Tilt = 0);

/// <summary>The layers of a letter that is made of card.</summary>
enum GlyphLayer { Face, Edge, Shadow }

/// <summary>Pixels with a clear margin of one all around, and where in them the origin of the letter is.</summary>
readonly record struct RasterImage(SKBitmap? Pixels, int OriginX = 0, int OriginY = 0)
{
    public const int Margin = 1;
    const int Large = 1000;

    /// <summary>Too large to share a page with others.</summary>
    public bool IsLarge => Pixels is not null && Math.Max(Pixels.Width, Pixels.Height) > Large;

    public AtlasRegion ToRegion(Texture? page, int x, int y) =>
        new(page, x + Margin, y + Margin, Pixels!.Width - 2 * Margin, Pixels.Height - 2 * Margin, OriginX, OriginY);

    /// <summary>Can be done on any thread.</summary>
    public static RasterImage Rasterize(in RasterKey key) => key.Source is Picture picture
        ? new(Draw(new(0, 0, key.WidthOrGlyph, (int)key.HeightOrFontSize), picture.Rasterize))
        : PaintLetter(key);

    static RasterImage PaintLetter(in RasterKey key)
    {
        using var outline = Font.CreateOutline(key.Source, key.WidthOrGlyph, key.HeightOrFontSize);
        if (outline is null || outline.IsEmpty) return default;
        if (key.Tilt != 0) outline.Transform(SKMatrix.CreateRotationDegrees(key.Tilt * CardLetterStyle.DegreesPerTiltStep, outline.Bounds.MidX, outline.Bounds.MidY));
        outline.Transform(SKMatrix.CreateTranslation(key.SubpixelOffset / 4f, 0));
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        float spread = 0;
        if (key.Layer == GlyphLayer.Edge)
        {
            outline.ToWinding(outline);         // or the stroke would fill the hole of a D
            spread = CardLetterStyle.EdgeWidth * key.HeightOrFontSize;
            (paint.Style, paint.StrokeWidth, paint.StrokeJoin) = (SKPaintStyle.StrokeAndFill, 2 * spread, SKStrokeJoin.Round);
        }
        if (key.Layer == GlyphLayer.Shadow)
        {
            paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, CardLetterStyle.ShadowBlur * key.HeightOrFontSize);
            spread = 3 * CardLetterStyle.ShadowBlur * key.HeightOrFontSize;
        }
        var bounds = SKRectI.Ceiling(SKRect.Inflate(outline.Bounds, spread, spread), outwards: true);
        return new(Draw(bounds, (canvas, _) => canvas.DrawPath(outline, paint)), -bounds.Left, -bounds.Top);
    }

    static SKBitmap Draw(SKRectI bounds, Action<SKCanvas, Vector2> draw)
    {
        var pixels = new SKBitmap(bounds.Width + 2 * Margin, bounds.Height + 2 * Margin, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        canvas.Translate(Margin - bounds.Left, Margin - bounds.Top);
        canvas.ClipRect(bounds);
        draw(canvas, new(bounds.Width, bounds.Height));
        return pixels;
    }
}
