using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Where a picture lies on a page of the atlas, in pixels from its upper left, and where its own origin is in it.</summary>
readonly record struct Region(Texture? Page, int X, int Y, int Width, int Height, int OriginX = 0, int OriginY = 0)
{
    public Vector4 All => Source(0, 0, Width, Height);

    /// <summary>Lower left and upper right corner of a part of it, as textures count.</summary>
    public Vector4 Source(float left, float top, float right, float bottom) =>
        Page is null ? default : new((X + left) / Page.Width, (Y + bottom) / Page.Height, (X + right) / Page.Width, (Y + top) / Page.Height);
}

/// <summary>
/// Letters and pictures side by side on a few large textures, each painted at exactly the size in pixels that it is
/// shown in, and so crisp on every screen. When there are too many pages it starts again from nothing.
/// </summary>
static class Atlas
{
    const int PageSize = 4096, MostPages = 4, MostLoners = 12;

    /// <summary>Pictures of like height side by side.</summary>
    sealed record Shelf(Texture Page, int Y, int Height) { public int Used { get; set; } }

    [OutlivesRestart("painted pictures stay good")] static readonly Dictionary<PaintKey, Region> regions = [];
    [OutlivesRestart("see above")] static readonly List<Texture> pages = [];
    [OutlivesRestart("see above")] static readonly List<PaintKey> loners = [];
    [OutlivesRestart("see above")] static readonly List<Shelf> shelves = [];
    [OutlivesRestart("see above")] static int shelvesEnd;

    /// <summary>Changes when all regions became void.</summary>
    [field: OutlivesRestart("see above")] public static int Generation { get; private set; }

    /// <summary>One white pixel, to draw plain colours with: take its middle.</summary>
    public static Region White
    {
        get
        {
            var key = new PaintKey(typeof(Atlas), 0, 1);
            if (regions.TryGetValue(key, out var known)) return known;
            var pixels = new SKBitmap(3, 3, SKColorType.Rgba8888, SKAlphaType.Premul);
            pixels.Erase(SKColors.White);
            return Add(key, new(pixels));
        }
    }

    public static bool Find(in PaintKey key, out Region region)
    {
        if (!regions.TryGetValue(key, out region)) return false;
        if (IsLoner(region.Width, region.Height) && loners.Remove(key)) loners.Add(key);      // the last is the one used last
        return true;
    }

    /// <summary>Takes the pixels over.</summary>
    public static Region Add(in PaintKey key, in Painted painted)
    {
        if (painted.Pixels is not { } pixels) return regions[key] = default;
        var (width, height) = (pixels.Width - 2 * Painted.Margin, pixels.Height - 2 * Painted.Margin);
        if (IsLoner(width, height)) return AddLoner(key, pixels);
        var shelf = shelves.Find(it => it.Height >= pixels.Height && it.Height <= pixels.Height * 1.25f + 2 && it.Used + pixels.Width <= PageSize)
                    ?? Build(pixels.Height);
        shelf.Page.Update(pixels, shelf.Used, shelf.Y);
        var region = new Region(shelf.Page, shelf.Used + Painted.Margin, shelf.Y + Painted.Margin, width, height, painted.OriginX, painted.OriginY);
        shelf.Used += pixels.Width;
        pixels.Dispose();
        return regions[key] = region;
    }

    public static void Clear()
    {
        foreach (var page in pages) page.Dispose();
        foreach (var key in loners) regions[key].Page!.Dispose();
        pages.Clear();
        loners.Clear();
        shelves.Clear();
        regions.Clear();
        Generation++;
    }

    /// <summary>Pictures as large as half a page have a texture of their own.</summary>
    static bool IsLoner(int width, int height) => Math.Max(width, height) > PageSize / 4;

    static Region AddLoner(in PaintKey key, SKBitmap pixels)
    {
        if (loners.Count == MostLoners)
        {
            regions.Remove(loners[0], out var oldest);
            oldest.Page!.Dispose();
            loners.RemoveAt(0);
            Canvas.AreOutdated = true;
        }
        loners.Add(key);
        return regions[key] = new(new(pixels), Painted.Margin, Painted.Margin, pixels.Width - 2 * Painted.Margin, pixels.Height - 2 * Painted.Margin);
    }

    static Shelf Build(int height)
    {
        height += height / 8;                   // so that slightly larger ones fit in later
        if (pages.Count == 0 || shelvesEnd + height > PageSize)
        {
            if (pages.Count == MostPages) Clear();
            pages.Add(new(PageSize, PageSize, TextureFormat.Colour));
            shelvesEnd = 0;
        }
        var shelf = new Shelf(pages[^1], shelvesEnd, height);
        shelvesEnd += height;
        shelves.Add(shelf);
        return shelf;
    }
}
