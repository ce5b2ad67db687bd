namespace Engine;

/// <summary>Has pictures and letters painted before they are seen, so that no frame has to wait for them.</summary>
public static class PicturePreloader
{
    /// <summary>The first letter, the first picture and the paper take a fifth of a second each. Call this while the window opens.</summary>
    public static void WarmUp()
    {
        Task.Run(static () => PaperGrain.Texture);
        Task.Run(static () => BodyFont.Instance);
        Task.Run(static () => RasterImage.Rasterize(new(Picture.Parse("first", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 8 8">
            <defs><filter id="soft"><feGaussianBlur stdDeviation="1"/></filter></defs><path d="M1 1L7 7" fill="#FFFFFF" filter="url(#soft)"/>
            </svg>
            """), 8, 8)));
    }

    /// <summary>
    /// Paints all that a part of the interface can show, hidden parts and other states included, on worker threads. Call it
    /// behind a loading cover, before the part is shown for the first time.
    /// </summary>
    public static async Task Preload(UIObject part)
    {
        if (!Gpu.IsReady) return;
        var wanted = UIBatcher.FindUncached(part);
        var (single, pages) = await Task.Run(() => Paint(wanted));
        foreach (var (key, painted) in single)
        {
            Atlas.Add(key, painted);
            if (painted.IsLarge) await new Frames(1);
        }
        foreach (var page in pages)
        {
            Atlas.Add(page);
            await new Frames(1);
        }
    }

    /// <summary>Small pictures come on pages, large ones and those without a single dot by themselves.</summary>
    static (List<(RasterKey, RasterImage)> Single, List<StagingPage> Pages) Paint(List<RasterKey> wanted)
    {
        var painted = new (RasterKey Key, RasterImage Painted)[wanted.Count];
        var options = new ParallelOptions { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount - 2) };        // the frames go on meanwhile
        Parallel.For(0, wanted.Count, options, i => painted[i] = (wanted[i], RasterImage.Rasterize(wanted[i])));
        var small = painted.ToLookup(static it => it.Painted is { IsLarge: false, Pixels: not null });
        return ([.. small[false]], StagingPage.Pack(small[true]));
    }
}
