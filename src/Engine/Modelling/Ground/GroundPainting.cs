using SkiaSharp;

namespace Engine;

/// <summary>
/// What is painted on the ground of a place, recorded as vector graphics. It can be rasterized for any view, on any
/// thread.
/// </summary>
public sealed class GroundPainting
{
    const int MinBandHeight = 32;               // texel rows; each band replays all shapes that cross it

    readonly SKPicture picture;                 // in centimetres, x to the right and y towards the viewer
    readonly SKColor background;

    internal GroundPainting(Bounds bounds, SKPicture picture, SKColor background, (int, Colour)? baseWash)
    {
        Bounds = bounds;
        BaseWash = baseWash;
        this.picture = picture;
        this.background = background;
    }

    /// <summary>The world-space bounds of the ground, which have no height.</summary>
    public Bounds Bounds { get; }

    /// <summary>
    /// The palette index of the first area painted on the ground, such as grass or sea, and the colour that was baked
    /// in for it. The shader uses both to recolour that area as the time of day changes.
    /// </summary>
    public (int Paint, Colour Colour)? BaseWash { get; }

    /// <summary>Rasterizes the painting into a new bitmap, in horizontal bands on all processor cores.</summary>
    public SKBitmap Rasterize(GroundProjection projection)
    {
        var bitmap = new SKBitmap(projection.Width, projection.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        int bandCount = Math.Clamp(projection.Height / MinBandHeight, 1, Environment.ProcessorCount);
        Parallel.For(0, bandCount, band =>
        {
            int top = projection.Height * band / bandCount;
            int bottom = projection.Height * (band + 1) / bandCount;
            var info = bitmap.Info.WithSize(projection.Width, bottom - top);
            using var surface = SKSurface.Create(info, bitmap.GetAddress(0, top), bitmap.RowBytes);

            var canvas = surface.Canvas;
            canvas.Clear(background);
            canvas.SetMatrix(projection.CentimetresToTexels.PostConcat(SKMatrix.CreateTranslation(0, -top)));
            canvas.DrawPicture(picture);
        });
        return bitmap;
    }
}
