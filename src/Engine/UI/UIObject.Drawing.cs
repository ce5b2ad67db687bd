using System.Numerics;

namespace Engine;

// How a UI element is drawn, and when it has to be drawn again.
public partial class UIObject
{
    // The state of the last draw.
    float lastCanvasRasterScale;
    float lastAlpha = 1;
    Matrix3x2 lastTransform;

    /// <summary>
    /// The opacity of this element and its descendants, from 0 to 1. At 0 the pointer passes through them; an invisible
    /// hit area is an element without a picture.
    /// </summary>
    public float Alpha { get; set => SetAndRedraw(ref field, value); } = 1;

    /// <summary>The UI element's opacity multiplied by that of all its ancestors.</summary>
    public float EffectiveAlpha => Alpha * (Parent is UIObject parent ? parent.EffectiveAlpha : 1);

    /// <summary>Whether the element's descendants are clipped to its rectangle, in drawing and hit testing.</summary>
    public bool ClipsChildren { get; set => SetAndRedraw(ref field, value); }

    /// <summary>
    /// The pixels per unit at which this UI element is rasterized. The value follows the element's scale on screen only
    /// while it stands still, so that an animated element is stretched instead of rasterized in every frame.
    /// </summary>
    internal float DrawnScale { get; private set; }

    /// <summary>Draws the element's own graphics. Its children are drawn afterwards, on top.</summary>
    protected internal virtual void Draw(UIBatcher batcher) { }

    /// <summary>Draws the element in every visual state, off screen, so that its pictures can be preloaded.</summary>
    protected internal virtual void DrawAllStates(UIBatcher batcher) => Draw(batcher);

    /// <summary>Marks the UI for redrawing. Call it whenever something that the element draws has changed.</summary>
    protected void RequestRedraw()
    {
        if (IsActiveInWorld) Canvas.NeedsRedraw = true;
    }

    /// <summary>Assigns a property's backing field and marks the UI for redrawing.</summary>
    protected void SetAndRedraw<T>(ref T storage, T value)
    {
        storage = value;
        RequestRedraw();
    }

    /// <summary>Assigns a property's backing field and marks the UI for redrawing, if the value differs.</summary>
    protected void RedrawIfChanged<T>(ref T storage, T value)
    {
        if (!EqualityComparer<T>.Default.Equals(storage, value)) SetAndRedraw(ref storage, value);
    }

    /// <summary>
    /// Compares this draw of the element with its last one, and updates <see cref="DrawnScale"/>. Returns whether the
    /// element is moving or fading. One that first appears scaled or translucent is taken to be.
    /// </summary>
    /// <param name="alpha">The element's opacity multiplied by that of all its ancestors.</param>
    /// <param name="isAtRest">Whether the element stands still and was already rasterized at its true scale.</param>
    internal bool UpdateMotion(
        in Matrix3x2 toScreen, float alpha, float canvasScale, float canvasRasterScale, out bool isAtRest)
    {
        float scaleX = new Vector2(toScreen.M11, toScreen.M12).Length();
        float scaleY = new Vector2(toScreen.M21, toScreen.M22).Length();
        float trueScale = MathF.Max(scaleX, scaleY) / canvasScale * canvasRasterScale;

        bool isFirstDraw = lastCanvasRasterScale != canvasRasterScale;
        if (isFirstDraw) DrawnScale = canvasRasterScale;

        bool hasTrueScale = MathF.Abs(DrawnScale - trueScale) < 0.001f * trueScale;
        bool isStill = isFirstDraw ? hasTrueScale : AreNearlyEqual(lastTransform, toScreen);
        bool isFading = alpha != lastAlpha;
        isAtRest = isStill && hasTrueScale;
        if (isStill) DrawnScale = trueScale;

        lastCanvasRasterScale = canvasRasterScale;
        lastTransform = toScreen;
        lastAlpha = alpha;
        return !isStill || isFading;
    }

    /// <summary>Compares two transforms to a hundredth of a pixel, as world-space ones have rounding noise.</summary>
    static bool AreNearlyEqual(in Matrix3x2 a, in Matrix3x2 b)
    {
        var change = a - b;
        float linear = MathF.Abs(change.M11) + MathF.Abs(change.M12) + MathF.Abs(change.M21) + MathF.Abs(change.M22);
        float translation = MathF.Abs(change.M31) + MathF.Abs(change.M32);
        return linear < 0.0001f && translation < 0.01f;
    }
}
