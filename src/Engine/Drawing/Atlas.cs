using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Where a picture lies on a page of the atlas, in pixels from its upper left, and where its own origin is in it.</summary>
/// <param name="IsAlone">It has the whole page for itself.</param>
readonly record struct Region(Texture? Page, int X, int Y, int Width, int Height, int OriginX = 0, int OriginY = 0, bool IsAlone = false)
{
    public Vector4 All => Source(0, 0, Width, Height);

    /// <summary>Lower left and upper right corner of a part of it, as textures count.</summary>
    public Vector4 Source(float left, float top, float right, float bottom) =>
        Page is null ? default : new((X + left) / Page.Width, (Y + bottom) / Page.Height, (X + right) / Page.Width, (Y + top) / Page.Height);
}

/// <summary>
/// Letters and pictures side by side on a few large textures, each painted at exactly the size in pixels that it is
/// shown in, and so crisp on every screen. When there is too much of it, it starts again from nothing.
/// </summary>
static class Atlas
{
    const int PageSize = 2048, MostLoners = 12;
    const long MostPixels = 64 * 1024 * 1024;

    [OutlivesRestart("painted pictures stay good")] static readonly Dictionary<PaintKey, Region> regions = [];
    [OutlivesRestart("see above")] static readonly List<Texture> pages = [];
    [OutlivesRestart("see above")] static readonly List<PaintKey> loners = [];
    [OutlivesRestart("see above")] static (Texture Page, Shelves Shelves)? open;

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
        if (region.IsAlone && loners.Remove(key)) loners.Add(key);      // the last is the one used last
        return true;
    }

    /// <summary>Takes over something that was painted at the last moment: the driver may have to wait until nobody draws from the page.</summary>
    public static Region Add(in PaintKey key, in Painted painted)
    {
        if (painted.Pixels is not { } pixels) return regions[key] = default;
        if (painted.IsLarge) return AddLoner(key, painted);
        int x = 0, y = 0;
        if (open?.Shelves.TryPlace(pixels.Width, pixels.Height, out x, out y) != true)
        {
            open = (AddPage(new(PageSize, PageSize, TextureFormat.Colour)), new(PageSize, PageSize));
            open.Value.Shelves.TryPlace(pixels.Width, pixels.Height, out x, out y);
        }
        open.Value.Page.Update(pixels, x, y);
        regions[key] = painted.On(open.Value.Page, x, y);
        pixels.Dispose();
        return regions[key];
    }

    /// <summary>Takes over a page that was filled beforehand. That never has to wait for anyone.</summary>
    public static void Add(PaintedPage page)
    {
        var texture = AddPage(new(page.Pixels));
        texture.Prepare();
        foreach (var (key, painted, x, y) in page.Contents) regions[key] = painted.On(texture, x, y);
    }

    static void Clear()
    {
        foreach (var page in pages) page.Dispose();
        foreach (var key in loners) regions[key].Page!.Dispose();
        pages.Clear();
        loners.Clear();
        regions.Clear();
        open = null;
        Generation++;
    }

    static Texture AddPage(Texture page)
    {
        if (pages.Sum(static it => (long)it.Width * it.Height) > MostPixels) Clear();
        pages.Add(page);
        return page;
    }

    static Region AddLoner(in PaintKey key, in Painted painted)
    {
        if (loners.Count == MostLoners)
        {
            regions.Remove(loners[0], out var oldest);
            oldest.Page!.Dispose();
            loners.RemoveAt(0);
            Canvas.AreOutdated = true;
        }
        var own = new Texture(painted.Pixels!);
        own.Prepare();
        loners.Add(key);
        return regions[key] = painted.On(own, 0, 0) with { IsAlone = true };
    }
}
