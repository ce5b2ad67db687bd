using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Where a picture lies on a page of the atlas, in pixels from its upper left, and where its own origin is in it.</summary>
/// <param name="HasOwnTexture">It has the whole page for itself.</param>
readonly record struct AtlasRegion(Texture? Page, int X, int Y, int Width, int Height, int OriginX = 0, int OriginY = 0, bool HasOwnTexture = false)
{
    public Vector4 FullUvRect => GetUvRect(0, 0, Width, Height);

    /// <summary>Lower left and upper right corner of a part of it, as textures count.</summary>
    public Vector4 GetUvRect(float left, float top, float right, float bottom) =>
        Page is null ? default : new((X + left) / Page.Width, (Y + bottom) / Page.Height, (X + right) / Page.Width, (Y + top) / Page.Height);
}

/// <summary>
/// Letters and pictures side by side on a few large textures, each painted at exactly the size in pixels that it is
/// shown in, and so crisp on every screen. When there is too much of it, it starts again from nothing.
/// </summary>
static class Atlas
{
    public const int PageWidth = 2048, PageHeight = 1024;      // a larger one could not be begun without holding up a frame
    const int MostSheets = 32, MostLoners = 12;

    [OutlivesRestart("painted pictures stay good")] static readonly Dictionary<RasterKey, AtlasRegion> regions = [];
    [OutlivesRestart("see above")] static readonly List<(Texture Texture, ShelfPacker Room)> sheets = [];
    [OutlivesRestart("see above")] static readonly List<RasterKey> wantedLoners = [], spareLoners = [];      // of the spare ones, the first was used longest ago

    /// <summary>Changes when all regions became void.</summary>
    [field: OutlivesRestart("see above")] public static int Generation { get; private set; }

    /// <summary>One white pixel, to draw plain colours with: take its middle.</summary>
    public static AtlasRegion White
    {
        get
        {
            var key = new RasterKey(typeof(Atlas), 0, 1);
            if (regions.TryGetValue(key, out var known)) return known;
            var pixels = new SKBitmap(3, 3, SKColorType.Rgba8888, SKAlphaType.Premul);
            pixels.Erase(SKColors.White);
            return Add(key, new(pixels));
        }
    }

    public static bool TryGet(in RasterKey key, out AtlasRegion region)
    {
        if (!regions.TryGetValue(key, out region)) return false;
        if (region.HasOwnTexture && spareLoners.Remove(key)) wantedLoners.Add(key);
        return true;
    }

    /// <summary>Before the interface is painted anew: large pictures go when there are too many, but none that was wanted last time.</summary>
    public static void EvictLargeTextures()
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
    public static AtlasRegion Add(in RasterKey key, in RasterImage painted)
    {
        if (TryGet(key, out var known)) return known;         // it was needed while a worker was still at it
        if (painted.Pixels is null) return regions[key] = default;
        if (painted.IsLarge) return AddLoner(key, painted);
        var (sheet, x, y) = Place(painted.Pixels);
        var region = regions[key] = painted.ToRegion(sheet, x, y);
        painted.Pixels.Dispose();
        return region;
    }

    /// <summary>Takes over a page that was filled beforehand.</summary>
    public static void Add(StagingPage page)
    {
        using var pixels = page.Pixels;
        var (sheet, _, top) = Place(pixels);
        foreach (var (key, region) in page.Contents) regions[key] = region with { Page = sheet, Y = region.Y + top };
    }

    /// <summary>On as few sheets as can be: the interface takes one call more whenever it passes on to a third.</summary>
    static (Texture Sheet, int X, int Y) Place(SKBitmap pixels)
    {
        foreach (var (texture, room) in sheets)
        {
            if (!room.TryPack(pixels.Width, pixels.Height, out int x, out int y)) continue;
            texture.UploadRegion(pixels, x, y);
            return (texture, x, y);
        }
        if (sheets.Count == MostSheets) Clear();
        sheets.Add((new(PageWidth, PageHeight, TextureFormat.Colour), new(PageWidth, PageHeight)));
        return Place(pixels);
    }

    static void Clear()
    {
        foreach (var sheet in sheets) sheet.Texture.Dispose();
        foreach (var key in wantedLoners.Concat(spareLoners)) regions[key].Page!.Dispose();
        sheets.Clear();
        wantedLoners.Clear();
        spareLoners.Clear();
        regions.Clear();
        Generation++;
    }

    static AtlasRegion AddLoner(in RasterKey key, in RasterImage painted)
    {
        var own = new Texture(painted.Pixels!);
        own.EnsureUploaded();
        wantedLoners.Add(key);
        return regions[key] = painted.ToRegion(own, 0, 0) with { HasOwnTexture = true };
    }
}
