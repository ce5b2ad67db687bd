using System.Numerics;

namespace Engine;

/// <summary>
/// The root of a tree of UI elements. A canvas fills the screen and scales its units so that the reference resolution
/// just fits.
/// </summary>
public class Canvas : UIObject
{
    // Seconds without a size change before rasterizing again. Dragging the window's border would otherwise fill the
    // atlas with every size on the way.
    const float ResizeDebounce = 0.2f;

    static readonly List<Canvas> all = [];

    Vector2 fittedScreenSize;
    bool isRasterizing;

    public Canvas(string name = "") : base(name) => Add(new Registration(this));

    /// <summary>All active canvases in drawing order, from back to front.</summary>
    public static IReadOnlyList<Canvas> All => all;

    /// <summary>The sort order of the canvas: a higher one is drawn in front.</summary>
    public int Order { get; init; }

    /// <summary>The size in canvas units that always fits on the screen. A larger one makes the UI smaller.</summary>
    public Vector2 ReferenceResolution
    {
        get;
        set
        {
            field = value;
            fittedScreenSize = default;
        }
    } = new(1920, 1080);

    /// <summary>The number of screen pixels per canvas unit.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>
    /// The pixels per unit at which a UI canvas's pictures and glyphs are rasterized. After a window resize this lags
    /// behind <see cref="Scale"/>: the old bitmaps are stretched until worker threads have made new ones.
    /// </summary>
    internal float RasterScale { get; private set; }

    /// <summary>
    /// The dirty flag of the whole UI: true when its quads must be rebuilt. Starts true, so that a restart drops the
    /// quads of the previous game.
    /// </summary>
    internal static bool NeedsRedraw { get; set; } = true;

    /// <summary>Converts window pixels (origin bottom left) to canvas units (origin in the centre).</summary>
    public Vector2 ScreenToCanvas(Vector2 pixel) => (pixel - Screen.Size / 2) / Scale;

    /// <summary>Converts canvas units (origin in the centre) to window pixels (origin bottom left).</summary>
    public Vector2 CanvasToScreen(Vector2 point) => point * Scale + Screen.Size / 2;

    /// <summary>Fits every canvas to the screen and lays out all dirty UI elements. Called once a frame.</summary>
    internal static void LayOutAll()
    {
        foreach (var canvas in all) canvas.FitToScreen();
        LayOutDirty();
    }

    /// <summary>Updates the canvas's scale and size if the screen size has changed.</summary>
    internal void FitToScreen()
    {
        if (fittedScreenSize == Screen.Size) return;

        fittedScreenSize = Screen.Size;
        Scale = MathF.Min(fittedScreenSize.X / ReferenceResolution.X, fittedScreenSize.Y / ReferenceResolution.Y);
        Size = fittedScreenSize / Scale;

        if (RasterScale == 0) RasterScale = Scale;
        else if (!isRasterizing) _ = RasterizeAtNewScale();
    }

    async Task RasterizeAtNewScale()
    {
        isRasterizing = true;
        while (RasterScale != Scale && !IsDestroyed)
        {
            float targetScale = Scale;
            await PicturePreloader.PreloadAtNewScale(this);
            RasterScale = targetScale;
            NeedsRedraw = true;

            while (targetScale != Scale)
            {
                targetScale = Scale;
                await new RealSeconds(ResizeDebounce);
            }
        }
        isRasterizing = false;
    }

    /// <summary>Keeps a canvas in the sorted list of all canvases while the canvas is active.</summary>
    sealed class Registration(Canvas canvas) : Component
    {
        protected override void OnEnabled()
        {
            int index = all.FindIndex(other => other.Order > canvas.Order);
            all.Insert(index < 0 ? all.Count : index, canvas);
            canvas.FitToScreen();
            NeedsRedraw = true;
        }

        protected override void OnDisabled()
        {
            all.Remove(canvas);
            NeedsRedraw = true;
        }
    }
}
