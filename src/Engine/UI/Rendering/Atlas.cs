using SkiaSharp;

namespace Engine;

/// <summary>
/// The texture atlas of the UI, which serves as glyph cache and picture cache. Each image is rasterized at exactly the
/// pixel size at which it is shown. When all pages are full, the atlas is cleared and fills again. Main thread only.
/// </summary>
static class Atlas
{
    public const int PageWidth = 2048, PageHeight = 1024;       // allocating a larger page would delay a frame

    const int MaxPages = 32;
    const int MaxLargeTextures = 12;
    const string StaysValid = "rasterized images stay valid";

    [OutlivesRestart(StaysValid)] static readonly Dictionary<RasterKey, AtlasRegion> regions = [];
    [OutlivesRestart(StaysValid)] static readonly List<(Texture Texture, ShelfPacker Packer)> pages = [];

    // Images with a texture of their own: those used since the last eviction, and the rest, least recently used first.
    [OutlivesRestart(StaysValid)] static readonly List<RasterKey> usedLargeImages = [];
    [OutlivesRestart(StaysValid)] static readonly List<RasterKey> unusedLargeImages = [];

    /// <summary>A counter that rises whenever the atlas is cleared, which invalidates all of its regions.</summary>
    [field: OutlivesRestart(StaysValid)]
    public static int Generation { get; private set; }

    /// <summary>An atlas region of 3 by 3 white texels. Sample its centre to draw solid colours.</summary>
    public static AtlasRegion White
    {
        get
        {
            var key = new RasterKey(typeof(Atlas), 0, 1);
            if (regions.TryGetValue(key, out var cached)) return cached;

            var pixels = new SKBitmap(3, 3, SKColorType.Rgba8888, SKAlphaType.Premul);
            pixels.Erase(SKColors.White);
            return Add(key, new(pixels));
        }
    }

    /// <summary>Looks up the atlas region of a cached image, and marks the image as recently used.</summary>
    public static bool TryGet(in RasterKey key, out AtlasRegion region)
    {
        if (!regions.TryGetValue(key, out region)) return false;

        if (region.HasOwnTexture && unusedLargeImages.Remove(key)) usedLargeImages.Add(key);
        return true;
    }

    /// <summary>
    /// Frees the least recently used of the images that have a texture of their own, while there are too many. Images
    /// used since the previous call are kept. Call before each rebuild of the UI's quads.
    /// </summary>
    public static void EvictLargeTextures()
    {
        while (unusedLargeImages.Count > 0 && unusedLargeImages.Count + usedLargeImages.Count > MaxLargeTextures)
        {
            regions.Remove(unusedLargeImages[0], out var oldest);
            oldest.Page!.Dispose();
            unusedLargeImages.RemoveAt(0);
        }

        unusedLargeImages.AddRange(usedLargeImages);
        usedLargeImages.Clear();
    }

    /// <summary>Uploads one rasterized image to the atlas and takes ownership of its pixels.</summary>
    public static AtlasRegion Add(in RasterKey key, in RasterImage image)
    {
        // The main thread may have needed the image while a worker thread was still rasterizing it.
        if (TryGet(key, out var cached)) return cached;
        if (image.IsLarge) return AddLargeImage(key, image);
        if (image.Pixels is null)
        {
            regions[key] = default;
            return default;
        }

        var (page, x, y) = PackAndUpload(image.Pixels);
        var region = image.ToRegion(page, x, y);
        regions[key] = region;
        image.Pixels.Dispose();
        return region;
    }

    /// <summary>Uploads a strip of images that were packed in advance to the atlas, and disposes its pixels.</summary>
    public static void Add(StagingPage staging)
    {
        using var pixels = staging.Pixels;
        var (page, _, top) = PackAndUpload(pixels);
        foreach (var (key, region) in staging.Contents) regions[key] = region with { Page = page, Y = region.Y + top };
    }

    // Fills the earliest page first, because a UI batch that needs a third texture costs another draw call.
    static (Texture Page, int X, int Y) PackAndUpload(SKBitmap pixels)
    {
        foreach (var (texture, packer) in pages)
        {
            if (!packer.TryPack(pixels.Width, pixels.Height, out int x, out int y)) continue;

            texture.UploadRegion(pixels, x, y);
            return (texture, x, y);
        }

        if (pages.Count == MaxPages) Clear();
        pages.Add((new Texture(PageWidth, PageHeight, TextureFormat.Colour), new ShelfPacker(PageWidth, PageHeight)));
        return PackAndUpload(pixels);
    }

    static AtlasRegion AddLargeImage(in RasterKey key, in RasterImage image)
    {
        var texture = new Texture(image.Pixels!);
        texture.EnsureUploaded();

        var region = image.ToRegion(texture, 0, 0) with { HasOwnTexture = true };
        regions[key] = region;
        usedLargeImages.Add(key);
        return region;
    }

    static void Clear()
    {
        foreach (var page in pages) page.Texture.Dispose();
        foreach (var key in usedLargeImages.Concat(unusedLargeImages)) regions[key].Page!.Dispose();

        pages.Clear();
        usedLargeImages.Clear();
        unusedLargeImages.Clear();
        regions.Clear();
        Generation++;
    }
}
