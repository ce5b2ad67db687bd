using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>What a painted picture or letter is found by: its source, which part of it, and how large.</summary>
/// <param name="Part">Of a picture the width in pixels, of a font the number of the letter.</param>
/// <param name="Size">Of a picture the height in pixels, of a letter the size.</param>
/// <param name="Quarter">How far a small letter stands from a whole pixel.</param>
readonly record struct PaintKey(object Source, int Part, float Size, int Quarter = 0);

/// <summary>Pixels with a clear margin of one all around, and where in them the origin of the letter is.</summary>
readonly record struct Painted(SKBitmap? Pixels, int OriginX = 0, int OriginY = 0)
{
    public const int Margin = 1;

    /// <summary>Can be done on any thread.</summary>
    public static Painted Paint(in PaintKey key) => key.Source is Picture picture
        ? new(Draw(new(0, 0, key.Part, (int)key.Size), picture.Draw))
        : PaintLetter(key);

    static Painted PaintLetter(in PaintKey key)
    {
        using var outline = Font.Outline(key.Source, key.Part, key.Size);
        if (outline is null || outline.IsEmpty) return default;
        outline.Transform(SKMatrix.CreateTranslation(key.Quarter / 4f, 0));
        var bounds = SKRectI.Ceiling(outline.Bounds, outwards: true);
        using var white = new SKPaint { IsAntialias = true, Color = SKColors.White };
        return new(Draw(bounds, (canvas, _) => canvas.DrawPath(outline, white)), -bounds.Left, -bounds.Top);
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
