using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>What a painted picture is found by: its source, which part of it, and how large.</summary>
readonly record struct PaintKey(object Source, int Part, float Scale, int Quarter = 0);

/// <summary>Where a picture lies on a page of the atlas, in pixels from its upper left, and where its own origin is in it.</summary>
readonly record struct Region(Texture? Page, int X, int Y, int Width, int Height, int OriginX = 0, int OriginY = 0)
{
    /// <summary>Lower left and upper right corner of a part of it, as textures count.</summary>
    public Vector4 Source(float left, float top, float right, float bottom) =>
        Page is null ? default : new((X + left) / Page.Width, (Y + bottom) / Page.Height, (X + right) / Page.Width, (Y + top) / Page.Height);

    public Vector4 All => Source(0, 0, Width, Height);
}

/// <summary>
/// Letters and pictures side by side on a few large textures, each painted at exactly the size in pixels that it is
/// shown in, and so crisp on every screen. When the pages are full it starts again from nothing.
/// </summary>
static class Atlas
{
    const int PageSize = 2048, MostPages = 12, Gap = 1;

    /// <summary>Pictures of like height side by side.</summary>
    sealed record Shelf(Texture Page, int Y, int Height) { public int Used { get; set; } }

    [OutlivesRestart("painted pictures stay good")] static readonly Dictionary<PaintKey, Region> regions = [];
    [OutlivesRestart("see above")] static readonly List<Texture> pages = [], loners = [];
    [OutlivesRestart("see above")] static readonly List<Shelf> shelves = [];
    [OutlivesRestart("see above")] static int shelvesEnd;

    /// <summary>Changes when all regions became void.</summary>
    [field: OutlivesRestart("see above")] public static int Generation { get; private set; }

    /// <summary>Three by three white pixels; the middle one is white all over.</summary>
    public static Region White
    {
        get
        {
            var key = new PaintKey(typeof(Atlas), 0, 3);
            if (Find(key, out var known)) return known;
            using var picture = new SKBitmap(3, 3, SKColorType.Rgba8888, SKAlphaType.Premul);
            picture.Erase(SKColors.White);
            return Add(key, picture);
        }
    }

    public static bool Find(in PaintKey key, out Region region) => regions.TryGetValue(key, out region);

    /// <summary>Keeps a picture; the origin is that of whoever painted it.</summary>
    public static Region Add(in PaintKey key, SKBitmap picture, int originX = 0, int originY = 0)
    {
        if (picture.Width > PageSize / 2 || picture.Height > PageSize / 2)
        {
            var own = new Texture(picture);
            own.Prepare();                      // the picture goes when its painter is done
            loners.Add(own);
            return regions[key] = new(own, 0, 0, picture.Width, picture.Height, originX, originY);
        }
        var shelf = shelves.Find(it => it.Height >= picture.Height && it.Height <= picture.Height * 1.25f + 2 && it.Used + picture.Width <= PageSize)
                    ?? Build(picture.Height);
        shelf.Page.Update(picture, shelf.Used, shelf.Y);
        var region = new Region(shelf.Page, shelf.Used, shelf.Y, picture.Width, picture.Height, originX, originY);
        shelf.Used += picture.Width + Gap;
        return regions[key] = region;
    }

    /// <summary>Remembers that there is nothing to see.</summary>
    public static Region AddNothing(in PaintKey key) => regions[key] = default;

    public static void Clear()
    {
        foreach (var texture in pages.Concat(loners)) texture.Dispose();
        pages.Clear();
        loners.Clear();
        shelves.Clear();
        regions.Clear();
        Generation++;
    }

    static Shelf Build(int height)
    {
        height += height / 8;                   // so that slightly larger ones fit in later
        if (pages.Count == 0 || shelvesEnd + height > PageSize)
        {
            if (pages.Count == MostPages) Clear();
            pages.Add(new(new SKBitmap(PageSize, PageSize, SKColorType.Rgba8888, SKAlphaType.Premul)));
            shelvesEnd = 0;
        }
        var shelf = new Shelf(pages[^1], shelvesEnd, height);
        shelvesEnd += height + Gap;
        shelves.Add(shelf);
        return shelf;
    }
}
