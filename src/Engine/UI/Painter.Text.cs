using System.Numerics;
using SkiaSharp;

namespace Engine;

public sealed partial class Painter
{
    /// <param name="origin">The upper left of the text in the element's own pixels.</param>
    internal void DrawLetter(FontFace font, in PlacedSymbol placed, Vector2 origin)
    {
        float pixels = placed.Size * Scale, places = pixels < 30 ? 4 : 1;
        float x = MathF.Round(placed.Position.X * Scale * places) / places;
        int column = (int)MathF.Floor(x), baseline = (int)MathF.Round(placed.Position.Y * Scale);
        var region = Find(font.Typeface(placed.Symbol.Style.Bold), placed.Glyph, pixels, (int)((x - column) * 4));
        var corner = origin + new Vector2(column - region.OriginX, baseline + region.OriginY - region.Height);
        Add(region.Page, new(corner, new(region.Width, region.Height)), region.All, placed.Symbol.Style.Colour);
    }

    static Region Find(SKTypeface face, ushort glyph, float pixels, int quarter)
    {
        var key = new PaintKey(face, glyph, pixels, quarter);
        if (Atlas.Find(key, out var known)) return known;
        using var font = new SKFont(face, pixels) { Hinting = SKFontHinting.None };
        using var outline = font.GetGlyphPath(glyph);
        if (outline is null || outline.IsEmpty) return Atlas.AddNothing(key);
        outline.Transform(SKMatrix.CreateTranslation(quarter / 4f, 0));
        var bounds = SKRectI.Ceiling(outline.Bounds, outwards: true);
        using var picture = new SKBitmap(bounds.Width, bounds.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(picture);
        using var white = new SKPaint { IsAntialias = true, Color = SKColors.White };
        canvas.Clear();
        canvas.Translate(-bounds.Left, -bounds.Top);
        canvas.DrawPath(outline, white);
        return Atlas.Add(key, picture, -bounds.Left, -bounds.Top);
    }
}
