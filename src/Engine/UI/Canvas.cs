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
            canvas.FitScreen();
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

    public Vector2 Reference { get; set { field = value; screen = default; } } = new(1920, 1080);

    /// <summary>Pixels a unit.</summary>
    public float Scale { get; private protected set; } = 1;

    /// <summary>
    /// The scale that pictures are painted for. After a change of size it lags behind: they are stretched until worker
    /// threads have painted new ones.
    /// </summary>
    internal float PaintScale { get; private protected set; }

    /// <summary>Pixels from the lower left of the canvas become places on the screen, from -1 to 1.</summary>
    internal virtual Matrix4x4 ToPicture => Matrix4x4.CreateScale(2 / Screen.Size.X, 2 / Screen.Size.Y, 1) * Matrix4x4.CreateTranslation(-1, -1, 0);

    /// <summary>Pixels from the lower left of the window become units from the middle of the canvas, and back.</summary>
    public virtual Vector2 PointAt(Vector2 pixel) => (pixel - Screen.Size / 2) / Scale;
    public virtual Vector2 PixelAt(Vector2 point) => point * Scale + Screen.Size / 2;

    /// <summary>What is on the screen is no longer right. Nor is what an earlier start has left there.</summary>
    internal static bool AreOutdated { get; set; } = true;

    internal static void LayOutAll()
    {
        foreach (var canvas in all) canvas.FitScreen();
        LayOutMarked();
    }

    internal virtual void FitScreen()
    {
        if (screen == Screen.Size) return;
        screen = Screen.Size;
        Scale = MathF.Min(screen.X / Reference.X, screen.Y / Reference.Y);
        Size = screen / Scale;
        if (PaintScale == 0) PaintScale = Scale;
        else if (!isRepainting) _ = Repaint();
    }

    async Task Repaint()
    {
        isRepainting = true;
        while (PaintScale != Scale && !IsDestroyed)
        {
            float next = Scale;
            await Pictures.Prepare(this);
            PaintScale = next;
            AreOutdated = true;
            while (next != Scale)
            {
                next = Scale;
                await new RealSeconds(Patience);
            }
        }
        isRepainting = false;
    }
}
