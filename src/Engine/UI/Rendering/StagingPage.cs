using SkiaSharp;

namespace Engine;

/// <summary>
/// A bitmap into which small rasterized images are packed, so that they reach the atlas in a single texture upload.
/// Can be filled on any thread.
/// </summary>
sealed class StagingPage
{
    const int Width = Atlas.PageWidth;
    const int MaxHeight = 512;              // as many rows as can be uploaded without delaying a frame
    const int BytesPerPixel = 4;
    const double PackingOverhead = 1.2;     // estimated ratio of the packed area to the images' own area

    readonly ShelfPacker packer;
    readonly List<(RasterKey Key, AtlasRegion Region)> contents = [];

    StagingPage(int height)
    {
        packer = new(Width, height);
        Pixels = new(Width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        Pixels.Erase(SKColors.Transparent);
    }

    public SKBitmap Pixels { get; }

    /// <summary>
    /// The cache key and region of each image packed into this texture atlas page. The regions have no texture yet.
    /// </summary>
    public IReadOnlyList<(RasterKey Key, AtlasRegion Region)> Contents => contents;

    /// <summary>Packs images onto as many pages as needed, tallest first, and disposes their bitmaps.</summary>
    public static List<StagingPage> Pack(IEnumerable<(RasterKey Key, RasterImage Image)> images)
    {
        var pages = new List<StagingPage>();
        var remaining = images.OrderByDescending(entry => entry.Image.Pixels!.Height).ToList();
        while (remaining.Count > 0)
        {
            double area = remaining.Sum(entry => (double)entry.Image.Pixels!.Width * entry.Image.Pixels.Height);
            int tallest = remaining[0].Image.Pixels!.Height;
            int estimatedHeight = tallest + (int)(area * PackingOverhead / Width);

            var page = new StagingPage(Math.Max(tallest, Math.Min(estimatedHeight, MaxHeight)));
            remaining.RemoveAll(entry => page.TryAdd(entry.Key, entry.Image));
            pages.Add(page);
        }
        return pages;
    }

    /// <summary>
    /// Copies an image onto this texture atlas page and disposes its bitmap. Returns false if it does not fit.
    /// </summary>
    bool TryAdd(in RasterKey key, in RasterImage image)
    {
        var bitmap = image.Pixels!;
        if (!packer.TryPack(bitmap.Width, bitmap.Height, out int x, out int y)) return false;

        for (int row = 0; row < bitmap.Height; row++)
        {
            var source = bitmap.GetPixelSpan().Slice(row * bitmap.RowBytes, bitmap.Width * BytesPerPixel);
            source.CopyTo(Pixels.GetPixelSpan()[((y + row) * Pixels.RowBytes + x * BytesPerPixel)..]);
        }

        contents.Add((key, image.ToRegion(null, x, y)));
        bitmap.Dispose();
        return true;
    }
}
