using System.Diagnostics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Fills the UI's texture cache and glyph cache (the <see cref="Atlas"/>) ahead of time: rasterizes pictures and glyphs
/// on worker threads, so that no frame stalls when they are first shown.
/// </summary>
public static class PicturePreloader
{
    const int CoresLeftFree = 2;            // frames keep running while the workers rasterize
    const double UploadMillisecondsPerFrame = 4;

    const string WarmUpSvg = """
        <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8">
        <defs><filter id="soft"><feGaussianBlur stdDeviation="1"/></filter></defs>
        <path d="M1 1L7 7" fill="#FFFFFF" filter="url(#soft)"/>
        </svg>
        """;

    /// <summary>
    /// Starts loading the paper texture, the body font and the SVG rasterizer on worker threads. Each takes about
    /// 0.2 seconds the first time, so call this while the window opens.
    /// </summary>
    public static void WarmUp()
    {
        Task.Run(static () => PaperGrain.Texture);
        Task.Run(static () => BodyFont.Instance);
        Task.Run(static () => RasterImage.Rasterize(new(Picture.Parse("warm-up", WarmUpSvg), 8, 8)));
    }

    /// <summary>
    /// Begins to render the pictures of a UI tree that the game renders itself, such as views of 3D models. A later
    /// <see cref="Preload"/> then has less to wait for.
    /// </summary>
    public static void BeginRendering(UIObject root)
    {
        if (Gpu.IsReady) _ = PreparePictures(UIBatcher.FindUncached(root));
    }

    /// <summary>
    /// Rasterizes every picture and glyph that a UI tree can show, including inactive elements and other states, and
    /// uploads them over several frames. Call it behind a loading screen, before the tree is first shown.
    /// </summary>
    public static async Task Preload(UIObject root)
    {
        if (!Gpu.IsReady) return;

        var keys = UIBatcher.FindUncached(root);
        await PreparePictures(keys);
        await Rasterize(keys);
    }

    /// <summary>
    /// Rasterizes the pictures and glyphs of a UI tree again, after its canvas has changed its scale. Leaves out the
    /// pictures that the game has yet to render, as some of them wait for a loading screen.
    /// </summary>
    internal static async Task PreloadAtNewScale(UIObject root)
    {
        if (!Gpu.IsReady) return;

        var keys = UIBatcher.FindUncached(root);
        keys.RemoveAll(static key => key.Source is Picture picture && !picture.IsReadyFor(key.HeightOrFontSize));
        await Rasterize(keys);
    }

    /// <summary>Rasterizes images on worker threads, and uploads them over several frames.</summary>
    static async Task Rasterize(List<RasterKey> keys)
    {
        var images = await Task.Run(() => RasterizeAll(keys));

        // The first upload in a frame may have to wait until the last frame is drawn. The others follow quickly.
        var uploading = new Stopwatch();
        foreach (var (key, image) in images)
        {
            Atlas.Add(key, image);
            uploading.Start();
            if (uploading.Elapsed.TotalMilliseconds < UploadMillisecondsPerFrame) continue;

            await new Frames(1);
            uploading.Reset();
        }
    }

    /// <summary>Waits until all pictures among some images can be rasterized.</summary>
    static async Task PreparePictures(List<RasterKey> keys)
    {
        var pictures = keys.FindAll(static key => key.Source is RenderedPicture);
        await new Until(() => pictures.Count(TryPrepare) == pictures.Count);

        static bool TryPrepare(RasterKey key)
        {
            var picture = (Picture)key.Source;
            picture.PrepareFor(key.HeightOrFontSize);
            return picture.IsReadyFor(key.HeightOrFontSize);
        }
    }

    /// <summary>Rasterizes UI pictures and glyphs in parallel. Returns the tallest first, which packs best.</summary>
    static (RasterKey Key, RasterImage Image)[] RasterizeAll(List<RasterKey> keys)
    {
        var results = new (RasterKey Key, RasterImage Image)[keys.Count];
        int workerCount = Math.Max(1, Environment.ProcessorCount - CoresLeftFree);
        var options = new ParallelOptions { MaxDegreeOfParallelism = workerCount };
        Parallel.For(0, keys.Count, options, i => results[i] = (keys[i], RasterImage.Rasterize(keys[i])));
        SKGraphics.PurgeResourceCache();        // the atlas keeps the images, so nobody needs what led to them
        return [.. results.OrderByDescending(static result => result.Image.Pixels?.Height)];
    }
}
