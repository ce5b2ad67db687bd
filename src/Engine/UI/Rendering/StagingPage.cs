using SkiaSharp;

namespace Engine;

/// <summary>Painted pictures side by side, which go to the graphics card at one go. Can be filled on any thread.</summary>
sealed class StagingPage
{
    const int Width = Atlas.PageWidth, MostHeight = 512;    // what a frame can hand over without being late
    const double Gaps = 1.2;                            // how much more room pictures take than they have dots

    readonly ShelfPacker shelves;
    readonly List<(RasterKey Key, AtlasRegion Region)> contents = [];

    StagingPage(int height)
    {
        shelves = new(Width, height);
        Pixels = new(Width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        Pixels.Erase(SKColors.Transparent);
    }

    public SKBitmap Pixels { get; }
    public IReadOnlyList<(RasterKey Key, AtlasRegion Region)> Contents => contents;

    public static List<StagingPage> Pack(IEnumerable<(RasterKey Key, RasterImage Painted)> pictures)
    {
        var pages = new List<StagingPage>();
        var left = pictures.OrderByDescending(it => it.Painted.Pixels!.Height).ToList();
        while (left.Count > 0)
        {
            double rows = left.Sum(it => (double)it.Painted.Pixels!.Width * it.Painted.Pixels.Height) * Gaps / Width;
            int highest = left[0].Painted.Pixels!.Height;
            var page = new StagingPage(Math.Max(highest, Math.Min(highest + (int)rows, MostHeight)));
            left.RemoveAll(it => page.TryAdd(it.Key, it.Painted));
            pages.Add(page);
        }
        return pages;
    }

    /// <summary>Takes the pixels over, if there is room.</summary>
    bool TryAdd(in RasterKey key, in RasterImage painted)
    {
        var picture = painted.Pixels!;
        if (!shelves.TryPack(picture.Width, picture.Height, out int x, out int y)) return false;
        for (int row = 0; row < picture.Height; row++)
            picture.GetPixelSpan().Slice(row * picture.RowBytes, picture.Width * 4).CopyTo(Pixels.GetPixelSpan()[((y + row) * Pixels.RowBytes + x * 4)..]);
        contents.Add((key, painted.ToRegion(null, x, y)));
        picture.Dispose();
        return true;
    }
}
