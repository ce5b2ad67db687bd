using SkiaSharp;

namespace Engine;

/// <summary>
/// The texture atlas of the UI, which serves as glyph cache and picture cache. Each image is rasterized at exactly the
/// pixel size at which it is shown. When the atlas outgrows its budget, it evicts what has not been used for longest.
/// Main thread only.
/// </summary>
static class Atlas
{
    const int PageWidth = 2048, PageHeight = 1024;              // allocating a larger page would delay a frame
    const string StaysValid = "rasterized images stay valid";

    // In pixels. Images are as large as the screen allows, so the budget is too.
    const int MinBudget = 8 * PageWidth * PageHeight;
    const int BudgetInScreens = 20;

    [OutlivesRestart(StaysValid)] static readonly Dictionary<RasterKey, AtlasRegion> regions = [];
    [OutlivesRestart(StaysValid)] static readonly List<AtlasPage> pages = [];

    [OutlivesRestart(StaysValid)] static long pixelCount;       // of all pages together
    [OutlivesRestart(StaysValid)] static long buildCount;

    /// <summary>An atlas region of 3 by 3 white texels. Sample its centre to draw solid colours.</summary>
    public static AtlasRegion White
    {
        get
        {
            var key = new RasterKey(typeof(Atlas), 0, 1);
            if (TryGet(key, out var cached)) return cached;

            var pixels = new SKBitmap(3, 3, SKColorType.Rgba8888, SKAlphaType.Premul);
            pixels.Erase(SKColors.White);
            return Add(key, new(pixels));
        }
    }

    /// <summary>
    /// Begins a build of the UI's quads. This is when the least recently used pages are evicted, but none that has been
    /// used since the previous build began: what is on the screen will most likely stay there.
    /// </summary>
    public static void BeginBuild()
    {
        long budget = Math.Max(MinBudget, (long)(BudgetInScreens * Screen.Size.X * Screen.Size.Y));
        while (pixelCount > budget && pages.MinBy(static page => page.LastUse) is { } oldest && !IsInUse(oldest))
            Evict(oldest);

        buildCount++;
    }

    /// <summary>Looks up the atlas region of a cached image, and marks its page as recently used.</summary>
    public static bool TryGet(in RasterKey key, out AtlasRegion region)
    {
        if (!regions.TryGetValue(key, out region)) return false;

        region.Page?.LastUse = buildCount;
        return true;
    }

    /// <summary>Uploads one rasterized image to the atlas and takes ownership of its pixels.</summary>
    public static AtlasRegion Add(in RasterKey key, in RasterImage image)
    {
        using var pixels = image.Pixels;

        // The main thread may have needed the image while a worker thread was still rasterizing it.
        if (TryGet(key, out var cached)) return cached;

        var region = pixels is null ? default : Store(image);
        region.Page?.LastUse = buildCount;
        regions[key] = region;
        return region;
    }

    // Fills the earliest page first, because a UI batch that needs a third texture costs another draw call.
    static AtlasRegion Store(in RasterImage image)
    {
        var pixels = image.Pixels!;
        int x = 0, y = 0;
        var page = image.IsLarge
            ? AddPage(new(new(pixels.Width, pixels.Height, TextureFormat.Colour)))
            : pages.Find(page => page.TryPack(pixels, out x, out y));
        if (page is null)
        {
            page = AddPage(new(new(PageWidth, PageHeight, TextureFormat.Colour), new(PageWidth, PageHeight)));
            page.TryPack(pixels, out x, out y);
        }

        page.Texture.UploadRegion(pixels, x, y);
        return image.ToRegion(page, x, y);
    }

    static AtlasPage AddPage(AtlasPage page)
    {
        page.Texture.EnsureUploaded();
        pages.Add(page);
        pixelCount += page.PixelCount;
        return page;
    }

    static bool IsInUse(AtlasPage page) => page.LastUse == buildCount;

    static void Evict(AtlasPage page)
    {
        pages.Remove(page);
        pixelCount -= page.PixelCount;
        page.Texture.Dispose();
        foreach (var (key, region) in regions)
        {
            if (region.Page == page) regions.Remove(key);
        }
    }
}
