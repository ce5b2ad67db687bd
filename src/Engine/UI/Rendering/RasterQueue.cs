namespace Engine;

/// <summary>
/// Rasterizes UI pictures and glyphs on worker threads while frames go on, and adds them to the <see cref="Atlas"/>
/// when they are done. It takes the images that were not preloaded and can be done without for a frame or two.
/// </summary>
sealed class RasterQueue
{
    readonly HashSet<RasterKey> pending = [];
    readonly List<RasterKey> requested = [];
    readonly List<Task<(RasterKey Key, RasterImage Image)[]>> jobs = [];

    /// <summary>
    /// Notes an image for the next <see cref="Dispatch"/>, unless it is already on its way. A picture that is not ready
    /// is only prepared; request it again when the UI is next redrawn.
    /// </summary>
    public void Request(in RasterKey key)
    {
        if (key.Source is Picture picture && !picture.IsReadyFor(key.HeightOrFontSize))
            picture.PrepareFor(key.HeightOrFontSize);
        else if (pending.Add(key))
            requested.Add(key);
    }

    /// <summary>Hands the requested images to a worker thread.</summary>
    public void Dispatch()
    {
        if (requested.Count == 0) return;

        jobs.Add(RasterizeAsync([.. requested]));
        requested.Clear();
    }

    /// <summary>Adds the finished images to the atlas. Returns whether there were any.</summary>
    public bool Collect()
    {
        int index = jobs.FindIndex(static job => job.IsCompleted);
        if (index < 0) return false;

        var finished = jobs[index];
        jobs.RemoveAt(index);
        foreach (var (key, image) in finished.GetAwaiter().GetResult())
        {
            Atlas.Add(key, image);
            pending.Remove(key);
        }
        return true;
    }

    static Task<(RasterKey Key, RasterImage Image)[]> RasterizeAsync(RasterKey[] keys) =>
        Task.Run(() => Array.ConvertAll(keys, static key => (key, RasterImage.Rasterize(key))));
}
