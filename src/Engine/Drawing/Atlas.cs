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
    public const int SheetWidth = 2048, SheetHeight = 1024;      // a larger one could not be begun without holding up a frame
    const int MostSheets = 32, MostLoners = 12;

    [OutlivesRestart("painted pictures stay good")] static readonly Dictionary<PaintKey, Region> regions = [];
    [OutlivesRestart("see above")] static readonly List<(Texture Texture, Shelves Room)> sheets = [];
    [OutlivesRestart("see above")] static readonly List<PaintKey> wantedLoners = [], spareLoners = [];      // of the spare ones, the first was used longest ago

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
        var (sheet, x, y) = Place(painted.Pixels);
        var region = regions[key] = painted.On(sheet, x, y);
        painted.Pixels.Dispose();
        return region;
    }

    /// <summary>Takes over a page that was filled beforehand.</summary>
    public static void Add(PaintedPage page)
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
            if (!room.TryPlace(pixels.Width, pixels.Height, out int x, out int y)) continue;
            texture.Write(pixels, x, y);
            return (texture, x, y);
        }
        if (sheets.Count == MostSheets) Clear();
        sheets.Add((new(SheetWidth, SheetHeight, TextureFormat.Colour), new(SheetWidth, SheetHeight)));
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

    static Region AddLoner(in PaintKey key, in Painted painted)
    {
        var own = new Texture(painted.Pixels!);
        own.Prepare();
        wantedLoners.Add(key);
        return regions[key] = painted.On(own, 0, 0) with { IsAlone = true };
    }
}
