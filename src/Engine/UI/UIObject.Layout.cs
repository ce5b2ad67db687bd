using System.Numerics;

namespace Engine;

// Layout takes four passes over a subtree: widths are measured from the leaves up and arranged from the root down,
// then heights likewise. Widths come first because the height of a text depends on its width.
public partial class UIObject
{
    const int MaxLayoutRounds = 2;

    static readonly List<UIObject> dirtyLayoutRoots = [];

    Vector2 preferredSize;
    bool isLayoutDirty;

    // The slot that a parent layout group has assigned. The position counts from the parent's bottom left.
    Vector2 slotPosition;
    float? slotWidth, slotHeight;

    /// <summary>
    /// The element's flex-grow weight: its fraction of the free space in a row or column, or of the shortfall if the
    /// children do not fit.
    /// </summary>
    public float Grow { get; set => SetAndMarkLayoutDirty(ref field, value); }

    /// <summary>The lower limit of the UI element's preferred size, in canvas units.</summary>
    public Vector2 MinSize { get; set => SetAndMarkLayoutDirty(ref field, value); }

    /// <summary>The largest size that the element's content may ask of layout. Wider text wraps.</summary>
    public Vector2 MaxSize { get; set => SetAndMarkLayoutDirty(ref field, value); } = new(float.PositiveInfinity);

    /// <summary>Whether the parent leaves this UI element out when it measures and arranges its children.</summary>
    public bool IgnoresLayout { get; set => SetAndMarkLayoutDirty(ref field, value); }

    /// <summary>The size that the UI element would take given enough space, as measured by the last layout.</summary>
    public Vector2 PreferredSize => preferredSize;

    /// <summary>Whether the element sets the position and size of its children.</summary>
    protected virtual bool IsLayoutGroup => false;

    /// <summary>Whether the element's preferred size is measured from its content on either axis.</summary>
    bool IsSizedByContent => anchor.Span != default || float.IsNaN(size.X) || float.IsNaN(size.Y);

    /// <summary>Schedules a layout of this element, and of the parents it affects, for the end of the frame.</summary>
    public void MarkLayoutDirty()
    {
        if (!IsInWorld) return;             // a tree is laid out anyway when it enters the world

        var root = FindLayoutRoot();
        if (root.isLayoutDirty) return;

        root.isLayoutDirty = true;
        dirtyLayoutRoots.Add(root);
    }

    /// <summary>Lays out this element and its descendants now, even if inactive, so that sizes can be read.</summary>
    public void LayOut()
    {
        MeasureWidths();
        ArrangeWidths();
        MeasureHeights();
        ArrangeHeights();

        MarkTransformDirty();
        RequestRedraw();
    }

    /// <summary>
    /// Lays out all UI elements whose dirty flag is set. Elements that become dirty meanwhile get one more round;
    /// after that they wait for the next frame.
    /// </summary>
    internal static void LayOutDirty()
    {
        for (int round = 0; round < MaxLayoutRounds && dirtyLayoutRoots.Count > 0; round++)
        {
            int count = dirtyLayoutRoots.Count;
            for (int i = 0; i < count; i++)
            {
                var root = dirtyLayoutRoots[i];
                root.isLayoutDirty = false;
                if (root.IsActiveInWorld) Log.Guard(root, static element => element.LayOut());
            }
            dirtyLayoutRoots.RemoveRange(0, count);
        }
    }

    /// <summary>Assigns a property's backing field and schedules a new layout of the element.</summary>
    protected void SetAndMarkLayoutDirty<T>(ref T storage, T value)
    {
        storage = value;
        MarkLayoutDirty();
    }

    /// <summary>Returns the width that the element's content needs. The children are already measured.</summary>
    protected virtual float MeasureWidth()
    {
        float widest = 0;
        foreach (var child in LayoutChildren())
            widest = MathF.Max(widest, child.preferredSize.X + StretchMargins(child.anchor.Span.X, child.size.X));
        return widest;
    }

    /// <summary>Returns the height that the element's content needs at the element's current width.</summary>
    protected virtual float MeasureHeight()
    {
        float tallest = 0;
        foreach (var child in LayoutChildren())
            tallest = MathF.Max(tallest, child.preferredSize.Y + StretchMargins(child.anchor.Span.Y, child.size.Y));
        return tallest;
    }

    /// <summary>Lets a layout group, whose width is known, call <see cref="PlaceHorizontally"/> per child.</summary>
    protected virtual void ArrangeHorizontally() { }

    /// <summary>Lets a layout group, whose size is known, call <see cref="PlaceVertically"/> per child.</summary>
    protected virtual void ArrangeVertically() { }

    /// <summary>Sets a child UI element's width and its distance from the left edge of its layout group.</summary>
    protected static void PlaceHorizontally(UIObject child, float left, float width)
    {
        child.slotPosition.X = left;
        child.slotWidth = width;
    }

    /// <summary>Sets a child UI element's height and its distance from the bottom edge of its layout group.</summary>
    protected static void PlaceVertically(UIObject child, float bottom, float height)
    {
        child.slotPosition.Y = bottom;
        child.slotHeight = height;
    }

    /// <summary>Enumerates the active children that take part in layout, in sibling order.</summary>
    protected LayoutChildEnumerator LayoutChildren() => new(this, includeIgnored: false);

    LayoutChildEnumerator ActiveChildren() => new(this, includeIgnored: true);

    /// <summary>Returns the space that a stretched UI element leaves free in its parent on one axis.</summary>
    static float StretchMargins(float anchorSpan, float size) => anchorSpan > 0 && !float.IsNaN(size) ? -size : 0;

    /// <summary>
    /// Returns the highest ancestor whose layout can depend on this UI element, or the element itself.
    /// </summary>
    UIObject FindLayoutRoot()
    {
        var root = this;
        while (root.Parent is UIObject parent)
        {
            bool canResize = root == this || root.IsSizedByContent;
            bool isParentAffected = parent.IsLayoutGroup || parent.IsSizedByContent;
            if (!canResize || !isParentAffected) break;
            root = parent;
        }
        return root;
    }

    void MeasureWidths()
    {
        foreach (var child in ActiveChildren())
        {
            if (!IsLayoutGroup || child.IgnoresLayout) (child.slotWidth, child.slotHeight) = (null, null);
            child.MeasureWidths();
        }

        bool isMeasured = anchor.Span.X > 0 || float.IsNaN(size.X);
        preferredSize.X = MathF.Max(MinSize.X, isMeasured ? MathF.Min(MeasureWidth(), MaxSize.X) : size.X);
    }

    void ArrangeWidths()
    {
        ArrangeHorizontally();
        foreach (var child in ActiveChildren()) child.ArrangeWidths();
    }

    void MeasureHeights()
    {
        foreach (var child in ActiveChildren()) child.MeasureHeights();

        bool isMeasured = anchor.Span.Y > 0 || float.IsNaN(size.Y);
        preferredSize.Y = MathF.Max(MinSize.Y, isMeasured ? MathF.Min(MeasureHeight(), MaxSize.Y) : size.Y);
    }

    void ArrangeHeights()
    {
        ArrangeVertically();
        foreach (var child in ActiveChildren()) child.ArrangeHeights();
    }
}
