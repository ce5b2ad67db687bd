using System.Numerics;

namespace Engine;

/// <summary>
/// A part of the interface: a rectangle tied to its parent's. Units are those of the <see cref="Canvas"/>, not pixels;
/// y points up. Brothers are drawn in their order, children over their parents.
/// </summary>
public partial class UIObject(string name = "") : SceneObject(name)
{
    /// <summary>As a size: as large as the content needs.</summary>
    public const float Auto = float.NaN;

    Anchors anchor = Anchors.Centre;
    Vector2 offset, size = new(Auto, Auto);
    Vector2? pivot;
    float depth, paintedFor, paintedScale;
    Matrix3x2 paintedAt;

    public Anchors Anchor { get => anchor; set { if (anchor == value) return; anchor = value; RectangleChanged(); } }

    /// <summary>The point that is placed, turned and scaled about, in shares of the rectangle. Unless set, it matches the anchor.</summary>
    public Vector2 Pivot { get => pivot ?? anchor.Midpoint; set { if (pivot == value) return; pivot = value; RectangleChanged(); } }

    /// <summary>How far the pivot stands from its anchor, or from the place a layout group gave: free to be animated.</summary>
    public Vector2 Offset { get => offset; set { if (offset == value) return; offset = value; MarkTransformDirty(); OnMoved(); } }

    /// <summary>What is added to the span of the anchors: the size itself where they coincide.</summary>
    public Vector2 Size { get => size; set { if (size.Equals(value)) return; size = value; RectangleChanged(); } }

    /// <summary>The width as it is. Setting it keeps the anchors.</summary>
    public float Width
    {
        get => slotWidth ?? (ParentSize.X * anchor.Span.X + (float.IsNaN(size.X) ? anchor.Span.X > 0 ? 0 : wanted.X : size.X));
        set => Size = size with { X = value - ParentSize.X * anchor.Span.X };
    }

    /// <summary>The height as it is. Setting it keeps the anchors.</summary>
    public float Height
    {
        get => slotHeight ?? (ParentSize.Y * anchor.Span.Y + (float.IsNaN(size.Y) ? anchor.Span.Y > 0 ? 0 : wanted.Y : size.Y));
        set => Size = size with { Y = value - ParentSize.Y * anchor.Span.Y };
    }

    /// <summary>The rectangle as the element itself sees it: its pivot is the origin.</summary>
    public Rectangle Rectangle
    {
        get
        {
            var extent = new Vector2(Width, Height);
            return new(-Pivot * extent, extent);
        }
    }

    /// <summary>From the parent's pivot to this one.</summary>
    public override Vector3 LocalPosition
    {
        get => new(Home + offset, depth);
        set
        {
            depth = value.Z;
            Offset = new Vector2(value.X, value.Y) - Home;
        }
    }

    /// <summary>Multiplies the opacity of everything below.</summary>
    public float Alpha { get; set { field = value; RequestRedraw(); } } = 1;

    /// <summary>While false, no control here or below answers.</summary>
    public bool Interactable { get; set { field = value; TellInteractable(); } } = true;

    /// <summary>While false, the pointer goes through everything here and below.</summary>
    public bool BlocksPointer { get; set; } = true;

    /// <summary>On its way out, by itself or with one above: still seen, and in the pointer's way, but nothing answers any more.</summary>
    public bool IsLeaving { get => field || Parent is UIObject { IsLeaving: true }; set; }

    /// <summary>True for what can be pointed at itself, not only its children.</summary>
    public virtual bool IsHitTarget { get; set; }

    /// <summary>Narrows the rectangle that the pointer meets; below 0 it reaches beyond what is seen.</summary>
    public Edges HitPadding { get; set; }

    /// <summary>Hides what lies outside the rectangle.</summary>
    public bool ClipsChildren { get; set { field = value; RequestRedraw(); } }

    /// <summary>The canvas that this lies on, if any.</summary>
    public Canvas? Canvas => GetInParents<Canvas>();

    /// <summary>The opacity that all elements above leave.</summary>
    public float EffectiveAlpha => Alpha * (Parent is UIObject parent ? parent.EffectiveAlpha : 1);

    public bool IsInteractable => Interactable && Parent is not UIObject { IsInteractable: false };

    /// <summary>From the plane of the canvas to this element's own units.</summary>
    public Vector2 CanvasToLocal(Vector2 point) =>
        Matrix3x2.Invert(GetCanvasTransform(Canvas), out var toLocal) ? Vector2.Transform(point, toLocal) : new(float.PositiveInfinity);

    /// <summary>From this element's own units to the plane of the canvas.</summary>
    public Vector2 LocalToCanvas(Vector2 point) => Vector2.Transform(point, GetCanvasTransform(Canvas));

    /// <summary>From pixels of the window to this element's own units.</summary>
    public Vector2 ScreenToLocal(Vector2 pixel) => CanvasToLocal(Canvas?.ScreenToCanvas(pixel) ?? pixel);

    /// <param name="point">On the plane of the canvas.</param>
    public bool Contains(Vector2 point) => Rectangle.Contains(CanvasToLocal(point));

    /// <summary>What is drawn of this element itself, below its children.</summary>
    protected internal virtual void Draw(UIBatcher painter) { }

    /// <summary>Draws all that this element may look like one day, to have the pictures ready. Nobody sees it.</summary>
    protected internal virtual void DrawAllStates(UIBatcher painter) => Draw(painter);

    /// <summary>The picture on the screen is no longer right. Whoever draws something calls this when it changes.</summary>
    protected void RequestRedraw()
    {
        if (IsActiveInWorld) Canvas.NeedsRedraw = true;
    }

    /// <summary>This element or one above it was made to answer, or not to.</summary>
    private protected virtual void OnInteractableChanged() { }

    internal virtual bool IsHitAt(Vector2 point)
    {
        var (rectangle, place) = (Rectangle, CanvasToLocal(point));
        return place.X >= rectangle.X + HitPadding.Left && place.X < rectangle.Right - HitPadding.Right
            && place.Y >= rectangle.Y + HitPadding.Bottom && place.Y < rectangle.Top - HitPadding.Top;
    }

    /// <summary>Takes this element's units to the plane of its canvas.</summary>
    internal Matrix3x2 GetCanvasTransform(Canvas? canvas)
    {
        var place = canvas is WorldCanvas other ? LocalToWorld * other.WorldToLocal : LocalToWorld;
        return new(place.M11, place.M12, place.M21, place.M22, place.M41, place.M42);
    }

    private protected override void OnMoved() => RequestRedraw();

    private protected override void OnChildrenChanged()
    {
        MarkLayoutDirty();
        Canvas.NeedsRedraw = true;
    }

    /// <summary>
    /// The scale to paint at. It follows the real one only when that stands still: a growing element is stretched, not
    /// painted anew in every frame.
    /// </summary>
    internal float UpdateRasterScale(in Matrix3x2 toScreen, float canvasScale, float paintScale, out bool isResting)
    {
        if (paintedFor != paintScale) (paintedFor, paintedScale, paintedAt) = (paintScale, paintScale, toScreen);
        float stretch = MathF.Max(new Vector2(toScreen.M11, toScreen.M12).Length(), new Vector2(toScreen.M21, toScreen.M22).Length());
        float scale = stretch / canvasScale * paintScale;
        bool isStill = IsAlike(paintedAt, toScreen);
        isResting = isStill && MathF.Abs(paintedScale - scale) < 0.001f * scale;
        if (isStill) paintedScale = scale;
        paintedAt = toScreen;
        return paintedScale;
    }

    /// <summary>To a hundredth of a pixel: what lies in the world is never quite exact.</summary>
    static bool IsAlike(in Matrix3x2 a, in Matrix3x2 b) =>
        MathF.Abs(a.M11 - b.M11) + MathF.Abs(a.M12 - b.M12) + MathF.Abs(a.M21 - b.M21) + MathF.Abs(a.M22 - b.M22) < 0.0001f
        && MathF.Abs(a.M31 - b.M31) + MathF.Abs(a.M32 - b.M32) < 0.01f;

    void TellInteractable()
    {
        OnInteractableChanged();
        foreach (var child in Children) (child as UIObject)?.TellInteractable();
    }

    Vector2 ParentSize => Parent is UIObject parent ? new(parent.Width, parent.Height) : default;

    /// <summary>Where the pivot stands without an offset, seen from the parent's pivot.</summary>
    Vector2 Home
    {
        get
        {
            if (Parent is not UIObject parent) return default;
            var share = Pivot;
            var home = ParentSize * (anchor.Min + anchor.Span * share);
            if (slotWidth is { } width) home.X = slot.X + share.X * width;
            if (slotHeight is { } height) home.Y = slot.Y + share.Y * height;
            return home - ParentSize * parent.Pivot;
        }
    }

    void RectangleChanged()
    {
        MarkTransformDirty();
        MarkLayoutDirty();
        RequestRedraw();
    }
}
