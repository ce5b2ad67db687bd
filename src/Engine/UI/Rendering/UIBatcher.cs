using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The sprite batcher of the UI: turns the elements of all canvases into textured quads and groups them into draw
/// calls. Elements at rest are snapped to whole pixels to stay crisp; moving ones are not, to move smoothly.
/// </summary>
/// <remarks>
/// An element is drawn in local pixels: its local units times <see cref="Scale"/>, with the origin at its pivot.
/// </remarks>
public sealed partial class UIBatcher
{
    const float Epsilon = 0.0001f;

    readonly List<UIQuad> quads = [];
    readonly List<Batch> batches = [];
    readonly List<Texture> textures = [];

    // The canvas being drawn.
    Canvas canvas = null!;
    Vector2 canvasCentre;
    float canvasScale, canvasRasterScale;

    // The element being drawn.
    Matrix3x2 localToScreen;
    Vector4 clip;                           // left, bottom, right, top in canvas pixels
    float alpha;
    bool isPixelSnapped;
    bool isAnimating;

    /// <summary>
    /// The number of textures that one draw call of the UI can use. It is small in software, which samples every
    /// texture for every pixel.
    /// </summary>
    internal static int TexturesPerBatch => Gpu.IsSoftware ? 2 : 8;

    /// <summary>The pixels per unit at which the UI element being drawn rasterizes its pictures and glyphs.</summary>
    public float Scale { get; private set; }

    /// <summary>
    /// Whether a UI element was moving or fading when the UI's quads were last built, so that they must be built once
    /// more to snap it to whole pixels and to complete its images.
    /// </summary>
    internal bool IsMoving { get; private set; }

    internal ReadOnlySpan<UIQuad> Quads => CollectionsMarshal.AsSpan(quads);
    internal List<Batch> Batches => batches;

    /// <summary>
    /// Returns the texture in one texture slot of a UI draw call, or a white texture if the slot is unused.
    /// </summary>
    internal Texture TextureOf(in Batch batch, int slot)
    {
        int index = batch.FirstTexture + slot;
        return index < textures.Count ? textures[index] : Texture.White;
    }

    /// <summary>Rebuilds the quads and batches for the given canvases, which are ordered from back to front.</summary>
    internal void Build(IReadOnlyList<Canvas> canvases)
    {
        quads.Clear();
        batches.Clear();
        textures.Clear();
        IsMoving = false;
        alpha = 1;
        missingFontPixels = 0;

        for (int i = 0; i < canvases.Count; i++)
        {
            canvas = canvases[i];
            canvasScale = canvas.Scale;
            canvasRasterScale = canvas.RasterScale;
            canvasCentre = new Vector2(canvas.Width, canvas.Height) / 2;
            clip = new(0, 0, canvas.Width * canvas.Scale, canvas.Height * canvas.Scale);
            Visit(canvas);
        }
        Queue.Dispatch();
    }

    /// <summary>
    /// Converts a rectangle from a UI element's local units to pixels, rounded to whole pixels if the element is at
    /// rest.
    /// </summary>
    internal Rectangle Snap(Rectangle rectangle) =>
        Rectangle.FromCorners(Snap(rectangle.BottomLeft), Snap(rectangle.BottomLeft + rectangle.Size));

    /// <summary>
    /// Converts a point from a UI element's local units to pixels, rounded to whole pixels if the element is at rest.
    /// </summary>
    internal Vector2 Snap(Vector2 point)
    {
        point *= Scale;
        return isPixelSnapped ? Vector2.Round(point + localToScreen.Translation) - localToScreen.Translation : point;
    }

    /// <summary>Adds a textured quad, given in local pixels, unless it is empty or clipped away entirely.</summary>
    /// <param name="radialFill">The fraction of the quad that is shown, clockwise from the top.</param>
    internal void AddQuad(Texture? texture, Rectangle pixels, Vector4 uvRect, Colour colour, float radialFill = 1)
    {
        if (texture is null || pixels.Width <= 0 || pixels.Height <= 0) return;

        var origin = Vector2.Transform(pixels.BottomLeft, localToScreen);
        var right = Vector2.TransformNormal(new(pixels.Width, 0), localToScreen);
        var up = Vector2.TransformNormal(new(0, pixels.Height), localToScreen);
        if (IsOutsideClip(origin, right, up)) return;

        int slot = GetTextureSlot(texture);
        var tint = colour.AsVector with { W = colour.A * alpha };
        batches[^1] = batches[^1] with { Count = batches[^1].Count + 1 };
        quads.Add(new(origin, right, up, uvRect, clip, tint, radialFill, slot));
    }

    /// <summary>
    /// Returns a texture's slot in the current UI draw call, starting a new draw call if the texture cannot be added.
    /// </summary>
    int GetTextureSlot(Texture texture)
    {
        bool canContinueBatch = batches.Count > 0;
        if (canContinueBatch)
        {
            int firstTexture = batches[^1].FirstTexture;
            int index = textures.IndexOf(texture, firstTexture);
            if (index >= 0) return index - firstTexture;

            canContinueBatch = textures.Count - firstTexture < TexturesPerBatch;
        }

        if (!canContinueBatch) batches.Add(new(quads.Count, 0, textures.Count));
        textures.Add(texture);
        return textures.Count - 1 - batches[^1].FirstTexture;
    }

    void Visit(UIObject element)
    {
        if (element.Alpha <= 0 && !IsCollecting) return;

        float outerAlpha = alpha;
        var outerClip = clip;
        alpha *= element.Alpha;

        if (IsCollecting || TryBeginElement(element)) DrawWithChildren(element);

        alpha = outerAlpha;
        clip = outerClip;
    }

    void DrawWithChildren(UIObject element)
    {
        if (IsCollecting)
        {
            if (!element.Active) element.LayOut();      // layout leaves out what is not shown yet
            element.DrawAllStates(this);
        }
        else
        {
            element.Draw(this);
        }

        if (element.ClipsChildren) ClipTo(element.Rectangle);
        for (int i = 0; i < element.Children.Count; i++)
        {
            if (element.Children[i] is UIObject child && (child.Active || IsCollecting)) Visit(child);
        }
    }

    /// <summary>Sets up the transform for drawing a UI element. Returns false if it is scaled to nothing.</summary>
    bool TryBeginElement(UIObject element)
    {
        var unitsToScreen = element.CanvasTransform
            * Matrix3x2.CreateTranslation(canvasCentre)
            * Matrix3x2.CreateScale(canvasScale);
        if (MathF.Abs(unitsToScreen.GetDeterminant()) < Epsilon) return false;

        isAnimating = element.UpdateMotion(unitsToScreen, alpha, canvasScale, canvasRasterScale, out bool isAtRest);
        Scale = element.DrawnScale;
        localToScreen = Matrix3x2.CreateScale(1 / Scale) * unitsToScreen;
        isPixelSnapped = isAtRest && IsPureTranslation(localToScreen);
        IsMoving |= isAnimating || !isAtRest;
        return true;
    }

    static bool IsPureTranslation(in Matrix3x2 m) =>
        MathF.Abs(m.M11 - 1) + MathF.Abs(m.M22 - 1) + MathF.Abs(m.M12) + MathF.Abs(m.M21) < Epsilon;

    bool IsOutsideClip(Vector2 origin, Vector2 right, Vector2 up)
    {
        var min = origin + Vector2.Min(right, Vector2.Zero) + Vector2.Min(up, Vector2.Zero);
        var max = origin + Vector2.Max(right, Vector2.Zero) + Vector2.Max(up, Vector2.Zero);
        return max.X <= clip.X || max.Y <= clip.Y || min.X >= clip.Z || min.Y >= clip.W;
    }

    /// <summary>Intersects the clip rectangle with a rectangle given in the element's local units.</summary>
    void ClipTo(Rectangle rectangle)
    {
        var first = Vector2.Transform(rectangle.BottomLeft * Scale, localToScreen);
        var second = Vector2.Transform((rectangle.BottomLeft + rectangle.Size) * Scale, localToScreen);
        var min = Vector2.Min(first, second);
        var max = Vector2.Max(first, second);
        clip = new(
            MathF.Max(clip.X, min.X), MathF.Max(clip.Y, min.Y),
            MathF.Min(clip.Z, max.X), MathF.Min(clip.W, max.Y));
    }

    /// <summary>A range of UI quads that share textures, and are drawn in one draw call.</summary>
    internal readonly record struct Batch(int Start, int Count, int FirstTexture);
}
