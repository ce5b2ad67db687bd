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
    const int PageSize = 1024, MostLoners = 12;
    const long MostPixels = 64 * 1024 * 1024;

    [OutlivesRestart("painted pictures stay good")] static readonly Dictionary<PaintKey, Region> regions = [];
    [OutlivesRestart("see above")] static readonly List<Texture> pages = [];
    [OutlivesRestart("see above")] static readonly List<PaintKey> wantedLoners = [], spareLoners = [];      // of the spare ones, the first was used longest ago
    [OutlivesRestart("see above")] static PaintedPage? open;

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
        if (region.IsAlone && spareLoners.Remove(key)) wantedLoners.Add(key);
        return true;
    }

    /// <summary>Before the interface is painted anew: large pictures go when there are too many, but none that was wanted last time.</summary>
    public static void Tidy()
    {
        while (spareLoners.Count > 0 && spareLoners.Count + wantedLoners.Count > MostLoners)
        {
            regions.Remove(spareLoners[0], out var oldest);
            oldest.Page!.Dispose();
            spareLoners.RemoveAt(0);
        }
        spareLoners.AddRange(wantedLoners);
        wantedLoners.Clear();
    }

    /// <summary>Takes over something that was painted at the last moment.</summary>
    public static Region Add(in PaintKey key, in Painted painted)
    {
        if (Find(key, out var known)) return known;         // it was needed while a worker was still at it
        if (painted.Pixels is null) return regions[key] = default;
        if (painted.IsLarge) return AddLoner(key, painted);
        if (open is null || !open.TryAdd(key, painted, out var region))
        {
            MakeRoom();
            open = new(PageSize, PageSize);
            pages.Add(open.Texture);
            open.TryAdd(key, painted, out region);
        }
        open.Texture.Renew(open.Pixels);
        return regions[key] = region;
    }

    /// <summary>Takes over a page that was filled beforehand.</summary>
    public static void Add(PaintedPage page)
    {
        MakeRoom();
        pages.Add(page.Texture);
        page.Texture.Prepare();
        foreach (var (key, region) in page.Contents) regions[key] = region;
    }

    static void Clear()
    {
        foreach (var page in pages) page.Dispose();
        foreach (var key in wantedLoners.Concat(spareLoners)) regions[key].Page!.Dispose();
        pages.Clear();
        wantedLoners.Clear();
        spareLoners.Clear();
        regions.Clear();
        open = null;
        Generation++;
    }

    static void MakeRoom()
    {
        if (pages.Sum(static page => (long)page.Width * page.Height) > MostPixels) Clear();
    }

    static Region AddLoner(in PaintKey key, in Painted painted)
    {
        var own = new Texture(painted.Pixels!);
        own.Prepare();
        wantedLoners.Add(key);
        return regions[key] = painted.On(own, 0, 0) with { IsAlone = true };
    }
}
