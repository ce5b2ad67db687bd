using System.Numerics;

namespace Engine;

/// <summary>
/// A UI element: a scene object with a rectangle that is anchored to its parent's. Lengths are in canvas units, with y
/// pointing up. Siblings are drawn in order, and children on top of their parent.
/// </summary>
public partial class UIObject(string name = "") : SceneObject(name)
{
    /// <summary>The value for a width or height that makes a UI element as large as its content needs.</summary>
    public const float Auto = float.NaN;

    Anchors anchor = Anchors.Centre;
    Vector2 size = new(Auto, Auto);
    Vector2 offset;
    Vector2? pivot;
    float depth;

    public Anchors Anchor
    {
        get => anchor;
        set
        {
            if (anchor == value) return;
            anchor = value;
            OnRectangleChanged();
        }
    }

    /// <summary>
    /// The point about which the UI element is positioned, rotated and scaled, as fractions of its rectangle. Defaults
    /// to the midpoint of the anchors.
    /// </summary>
    public Vector2 Pivot
    {
        get => pivot ?? anchor.Midpoint;
        set
        {
            if (pivot == value) return;
            pivot = value;
            OnRectangleChanged();
        }
    }

    /// <summary>
    /// The UI element's displacement from the position that its anchors or its layout group give it. Changing it causes
    /// no layout, so it is cheap to animate.
    /// </summary>
    public Vector2 Offset
    {
        get => offset;
        set
        {
            if (offset == value) return;
            offset = value;
            MarkTransformDirty();
            OnMoved();
        }
    }

    /// <summary>
    /// The UI element's width and height. On an axis whose anchors stretch, the value is added to the stretched length.
    /// </summary>
    public Vector2 Size
    {
        get => size;
        set
        {
            if (size.Equals(value)) return;         // unlike ==, Equals finds Auto (NaN) equal to itself
            size = value;
            OnRectangleChanged();
        }
    }

    /// <summary>The UI element's actual width. Setting it changes <see cref="Size"/> and keeps the anchors.</summary>
    public float Width
    {
        get => slotWidth ?? StretchedWidth + ResolveSize(anchor.Span.X, size.X, preferredSize.X);
        set => Size = size with { X = value - StretchedWidth };
    }

    /// <summary>The UI element's actual height. Setting it changes <see cref="Size"/> and keeps the anchors.</summary>
    public float Height
    {
        get => slotHeight ?? StretchedHeight + ResolveSize(anchor.Span.Y, size.Y, preferredSize.Y);
        set => Size = size with { Y = value - StretchedHeight };
    }

    /// <summary>The UI element's rectangle in its local space, whose origin is the pivot.</summary>
    public Rectangle Rectangle
    {
        get
        {
            var actualSize = new Vector2(Width, Height);
            return new(-Pivot * actualSize, actualSize);
        }
    }

    /// <summary>The position of the UI element's pivot relative to its parent's pivot.</summary>
    public override Vector3 LocalPosition
    {
        get => new(AnchoredPosition + offset, depth);
        set
        {
            depth = value.Z;
            Offset = new Vector2(value.X, value.Y) - AnchoredPosition;
        }
    }

    /// <summary>Whether this element allows input. While false, all controls in its subtree are disabled.</summary>
    public bool Interactable
    {
        get;
        set
        {
            if (field == value) return;

            field = value;
            NotifyInteractableChanged();
        }
    } = true;

    /// <summary>Whether this element and all of its ancestors allow input.</summary>
    public bool IsInteractable => Interactable && Parent is not UIObject { IsInteractable: false };

    /// <summary>
    /// Whether the UI element and its descendants are hit-tested. While false, the pointer passes through them.
    /// </summary>
    public bool BlocksPointer { get; set; } = true;

    /// <summary>
    /// Whether this UI element or an ancestor is playing its closing animation. It is still visible and blocks the
    /// pointer, but its children no longer receive input.
    /// </summary>
    public bool IsLeaving
    {
        get => IsLeavingSelf || Parent is UIObject { IsLeaving: true };
        set => IsLeavingSelf = value;
    }

    /// <summary>Whether this UI element itself is playing its closing animation, whatever its ancestors do.</summary>
    public bool IsLeavingSelf { get; private set; }

    /// <summary>Whether the pointer can hit this element itself, and not only its children.</summary>
    public virtual bool IsHitTarget { get; set; }

    /// <summary>
    /// How far the UI element's pointer hit area is inset from its rectangle. Negative values enlarge it.
    /// </summary>
    public Edges HitPadding { get; set; }

    /// <summary>The nearest canvas at or above this element, or null if there is none.</summary>
    public Canvas? Canvas => GetInParents<Canvas>();

    /// <summary>The 2D matrix from the UI element's local space to the space of its canvas.</summary>
    internal Matrix3x2 CanvasTransform
    {
        get
        {
            var matrix = LocalToWorld;
            return new(matrix.M11, matrix.M12, matrix.M21, matrix.M22, matrix.M41, matrix.M42);
        }
    }

    // The part of each length that the anchors take from the parent. A length never asks for the other axis: if it did,
    // every level of stretched elements would double the work.
    float StretchedWidth => anchor.Span.X > 0 && Parent is UIObject parent ? parent.Width * anchor.Span.X : 0;
    float StretchedHeight => anchor.Span.Y > 0 && Parent is UIObject parent ? parent.Height * anchor.Span.Y : 0;

    /// <summary>
    /// The position that anchors or layout give the UI element's pivot, before its offset is added, relative to the
    /// parent's pivot.
    /// </summary>
    Vector2 AnchoredPosition
    {
        get
        {
            if (Parent is not UIObject parent) return default;

            var ownPivot = Pivot;
            var parentSize = new Vector2(parent.Width, parent.Height);
            var position = parentSize * (anchor.Min + anchor.Span * ownPivot);
            if (slotWidth is { } width) position.X = slotPosition.X + ownPivot.X * width;
            if (slotHeight is { } height) position.Y = slotPosition.Y + ownPivot.Y * height;
            return position - parentSize * parent.Pivot;
        }
    }

    /// <summary>Converts a point from canvas space to the UI element's local space; infinite at a scale of 0.</summary>
    public Vector2 CanvasToLocal(Vector2 point) => Matrix3x2.Invert(CanvasTransform, out var toLocal)
        ? Vector2.Transform(point, toLocal)
        : new(float.PositiveInfinity);

    /// <summary>Converts a point from the UI element's local space to canvas space.</summary>
    public Vector2 LocalToCanvas(Vector2 point) => Vector2.Transform(point, CanvasTransform);

    /// <summary>Converts a point from window pixels to the UI element's local space.</summary>
    public Vector2 ScreenToLocal(Vector2 pixel) => CanvasToLocal(Canvas?.ScreenToCanvas(pixel) ?? pixel);

    /// <summary>Returns whether a point in canvas space lies inside the UI element's rectangle.</summary>
    public bool Contains(Vector2 point) => Rectangle.Contains(CanvasToLocal(point));

    /// <summary>Returns whether a point in canvas space lies inside the element's hit area.</summary>
    internal virtual bool IsHitAt(Vector2 point)
    {
        var rectangle = Rectangle;
        var local = CanvasToLocal(point);
        return local.X >= rectangle.X + HitPadding.Left && local.X < rectangle.Right - HitPadding.Right
            && local.Y >= rectangle.Y + HitPadding.Bottom && local.Y < rectangle.Top - HitPadding.Top;
    }

    /// <summary>Called when <see cref="Interactable"/> is set on this element or on an ancestor.</summary>
    private protected virtual void OnInteractableChanged() { }

    private protected override void OnMoved() => RequestRedraw();

    private protected override void OnChildrenChanged()
    {
        MarkLayoutDirty();
        Canvas.NeedsRedraw = true;
    }

    /// <summary>Returns the part of a UI element's width or height that does not stretch with its parent.</summary>
    static float ResolveSize(float anchorSpan, float size, float preferredSize)
    {
        if (!float.IsNaN(size)) return size;
        return anchorSpan > 0 ? 0 : preferredSize;
    }

    void NotifyInteractableChanged()
    {
        OnInteractableChanged();
        foreach (var child in Children) (child as UIObject)?.NotifyInteractableChanged();
    }

    void OnRectangleChanged()
    {
        MarkTransformDirty();
        MarkLayoutDirty();
        RequestRedraw();
    }
}
