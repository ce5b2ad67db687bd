using System.Numerics;

namespace Engine;

// Finding pictures and glyphs in the atlas, and what is done about those that it lacks.
public sealed partial class UIBatcher
{
    // Missing glyphs are rasterized at once until their font sizes add up to this in a frame, which takes about
    // 2 milliseconds. So new titles and numbers never wait for a worker.
    const float MaxFontPixelsAtOnce = 3000;

    HashSet<RasterKey>? uncached;           // null except in FindUncached
    float missingFontPixels;                // the font sizes of all missing glyphs in the current build
    bool lacksImage;                        // whether an image of the current text is still being rasterized

    /// <summary>The missing images that worker threads are rasterizing.</summary>
    internal RasterQueue Queue { get; } = new();

    /// <summary>
    /// Whether the UI batcher is in a dry run for preloading, in which it draws nothing and only collects the pictures
    /// and glyphs that the texture atlas lacks.
    /// </summary>
    bool IsCollecting => uncached is not null;

    /// <summary>
    /// Returns the keys of all pictures and glyphs that a UI tree can show and the atlas lacks, largest first.
    /// </summary>
    internal static List<RasterKey> FindUncached(UIObject root)
    {
        var canvas = root.Canvas ?? (Canvas.All.Count > 0 ? Canvas.All[0] : new());
        canvas.FitToScreen();
        root.LayOut();

        var batcher = new UIBatcher { uncached = [], Scale = canvas.Scale };
        batcher.Visit(root);
        return [.. batcher.uncached.OrderByDescending(PictureArea)];

        static float PictureArea(RasterKey key) => key.Source is Picture ? key.WidthOrGlyph * key.HeightOrFontSize : 0;
    }

    /// <summary>
    /// Returns the texture atlas region of a UI picture or glyph. A missing image is rasterized at once for an element
    /// that stands still. One that moves or fades, as everything does that opens, goes without until a worker thread
    /// has made it, and so does a picture that the game must render first. A dry run for preloading only notes it.
    /// </summary>
    AtlasRegion GetRegion(in RasterKey key)
    {
        if (Atlas.TryGet(key, out var cached)) return cached;

        bool isPicture = key.Source is Picture;
        if (!isPicture) missingFontPixels += key.HeightOrFontSize;
        bool isOverBudget = isPicture || missingFontPixels > MaxFontPixelsAtOnce;
        bool canWait = (isAnimating && isOverBudget) || key.Source is RenderedPicture;
        if (uncached is not null) uncached.Add(key);
        else if (!canWait) return Atlas.Add(key, RasterImage.Rasterize(key));
        else Queue.Request(key);

        lacksImage = true;
        return isPicture ? new(null, 0, 0, key.WidthOrGlyph, (int)key.HeightOrFontSize) : default;
    }

    /// <summary>
    /// Returns the region of a picture that is stretched over its quad. While the size that a scaled element needs is
    /// missing, the picture's unscaled size stands in for it.
    /// </summary>
    AtlasRegion GetStretchedRegion(Picture picture, Vector2 size)
    {
        var key = GetKey(picture, size, Scale);
        if (Atlas.TryGet(key, out var region)) return region;

        // A picture that fills the screen has the same size in pixels at the new scale of its canvas as at the old one.
        bool isCanvasRescaled = !IsCollecting && canvasScale != canvasRasterScale;
        if (isCanvasRescaled && Atlas.TryGet(GetKey(picture, size, canvasScale), out region)) return region;

        if (IsCollecting || !Atlas.TryGet(GetKey(picture, size, canvasRasterScale), out region)) return GetRegion(key);

        Queue.Request(key);
        return region;
    }

    /// <summary>Returns the region of a glyph. While it is missing, another subpixel position may stand in.</summary>
    AtlasRegion GetGlyphRegion(in RasterKey key)
    {
        if (Atlas.TryGet(key, out var region)) return region;
        if (IsCollecting || missingFontPixels < MaxFontPixelsAtOnce) return GetRegion(key);

        for (int offset = 0; offset < RasterKey.SubpixelSteps; offset++)
        {
            if (!Atlas.TryGet(key with { SubpixelOffset = offset }, out region)) continue;

            Queue.Request(key);
            return region;
        }
        return GetRegion(key);
    }

    /// <param name="size">In units.</param>
    /// <param name="scale">Pixels per unit.</param>
    static RasterKey GetKey(Picture picture, Vector2 size, float scale)
    {
        var pixels = ToPixelSize(size, scale);
        return new(picture, (int)pixels.X, pixels.Y);
    }

    /// <summary>Converts a size from units to whole pixels, at least 1, so that tiling always ends.</summary>
    static Vector2 ToPixelSize(Vector2 size, float scale) => Vector2.Max(Vector2.Round(size * scale), Vector2.One);
}
