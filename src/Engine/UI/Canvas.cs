using System.Numerics;

namespace Engine;

/// <summary>
/// The sheet that interface elements lie on. It fills the screen, and its units are chosen so that the reference
/// resolution just fits in: a larger reference makes everything smaller.
/// </summary>
public class Canvas : UIObject
{
    sealed class Presence(Canvas canvas) : Component
    {
        protected override void OnEnabled()
        {
            int place = all.FindIndex(other => other.Order > canvas.Order);
            all.Insert(place < 0 ? all.Count : place, canvas);
            canvas.FitToScreen();
        }

        protected override void OnDisabled() => all.Remove(canvas);
    }

    const float Patience = 0.2f;                // seconds: whoever pulls at the window would fill the atlas with every size on the way

    static readonly List<Canvas> all = [];
    Vector2 screen;
    bool isRepainting;

    public Canvas(string name = "") : base(name) => Add(new Presence(this));

    /// <summary>All active canvases, the hindmost first.</summary>
    public static IReadOnlyList<Canvas> All => all;

    /// <summary>Canvases of a higher order lie in front. Set before the canvas enters the world.</summary>
    public int Order { get; init; }

    public Vector2 ReferenceResolution { get; set { field = value; screen = default; } } = new(1920, 1080);

    /// <summary>Pixels a unit.</summary>
    public float Scale { get; private protected set; } = 1;

    /// <summary>
    /// The scale that pictures are painted for. After a change of size it lags behind: they are stretched until worker
    /// threads have painted new ones.
    /// </summary>
    internal float RasterScale { get; private protected set; }

    /// <summary>Pixels from the lower left of the canvas become places on the screen, from -1 to 1.</summary>
    internal virtual Matrix4x4 PixelsToClipSpace => Matrix4x4.CreateScale(2 / Screen.Size.X, 2 / Screen.Size.Y, 1) * Matrix4x4.CreateTranslation(-1, -1, 0);

    /// <summary>Pixels from the lower left of the window become units from the middle of the canvas, and back.</summary>
    public virtual Vector2 ScreenToCanvas(Vector2 pixel) => (pixel - Screen.Size / 2) / Scale;
    public virtual Vector2 CanvasToScreen(Vector2 point) => point * Scale + Screen.Size / 2;

    /// <summary>What is on the screen is no longer right. Nor is what an earlier start has left there.</summary>
    internal static bool NeedsRedraw { get; set; } = true;

    internal static void LayOutAll()
    {
        foreach (var canvas in all) canvas.FitToScreen();
        LayOutDirty();
    }

    internal virtual void FitToScreen()
    {
        if (screen == Screen.Size) return;
        screen = Screen.Size;
        Scale = MathF.Min(screen.X / ReferenceResolution.X, screen.Y / ReferenceResolution.Y);
        Size = screen / Scale;
        if (RasterScale == 0) RasterScale = Scale;
        else if (!isRepainting) _ = Repaint();
    }

    async Task Repaint()
    {
        isRepainting = true;
        while (RasterScale != Scale && !IsDestroyed)
        {
            float next = Scale;
            await PicturePreloader.Preload(this);
            RasterScale = next;
            NeedsRedraw = true;
            while (next != Scale)
            {
                next = Scale;
                await new RealSeconds(Patience);
            }
        }
        isRepainting = false;
    }
}
