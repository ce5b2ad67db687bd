using System.Numerics;

namespace Engine;

/// <summary>
/// Layout goes through a part of the tree four times: widths are measured from the leaves up and given from the root
/// down, then heights likewise, for the height of a text follows from its width.
/// </summary>
public partial class UIObject
{
    static readonly List<UIObject> marked = [];

    Vector2 wanted, slot;
    float? slotWidth, slotHeight;
    bool isMarked;

    /// <summary>The share of a row's or column's free space that goes to this element; less than nothing is taken from it likewise.</summary>
    public float Grow { get; set { field = value; MarkLayoutDirty(); } }

    /// <summary>The least size that layout gives.</summary>
    public Vector2 MinSize { get; set { field = value; MarkLayoutDirty(); } }

    /// <summary>What the content may ask for at most: texts are broken then.</summary>
    public Vector2 MaxSize { get; set { field = value; MarkLayoutDirty(); } } = new(float.PositiveInfinity);

    /// <summary>A layout group neither counts nor places this child.</summary>
    public bool IgnoresLayout { get; set { field = value; MarkLayoutDirty(); } }

    /// <summary>The size that layout would give if there were room enough; up to date after a layout.</summary>
    public Vector2 PreferredSize => wanted;

    /// <summary>Lays out what depends on this element at the end of the frame.</summary>
    public void MarkLayoutDirty()
    {
        if (!IsInWorld) return;                         // what enters the world is laid out anyway
        var top = this;
        while (top.Parent is UIObject parent && (parent.IsLayoutGroup || parent.FollowsContent) && (top == this || top.FollowsContent)) top = parent;
        if (top.isMarked) return;
        top.isMarked = true;
        marked.Add(top);
    }

    /// <summary>Lays out this element and all below it at once, so that sizes can be read. Works on inactive ones too.</summary>
    public void LayOut()
    {
        MeasureWidths();
        GiveWidths();
        MeasureHeights();
        GiveHeights();
        MarkTransformDirty();
        RequestRedraw();
    }

    /// <summary>A layout may mark others, and these are done at once, too; what they mark in turn waits for the next frame.</summary>
    internal static void LayOutDirty()
    {
        for (int round = 0; round < 2 && marked.Count > 0; round++)
        {
            int count = marked.Count;
            for (int i = 0; i < count; i++)
            {
                marked[i].isMarked = false;
                if (marked[i].IsActiveInWorld) Log.Guard(marked[i], static it => it.LayOut());
            }
            marked.RemoveRange(0, count);
        }
    }

    /// <summary>The width the content needs; the children's wanted sizes are known.</summary>
    protected virtual float MeasureWidth()
    {
        float widest = 0;
        foreach (var child in LayoutChildren())
            widest = MathF.Max(widest, child.wanted.X - (child.anchor.Span.X > 0 && !float.IsNaN(child.size.X) ? child.size.X : 0));
        return widest;
    }

    /// <summary>The height the content needs at the present width.</summary>
    protected virtual float MeasureHeight()
    {
        float highest = 0;
        foreach (var child in LayoutChildren())
            highest = MathF.Max(highest, child.wanted.Y - (child.anchor.Span.Y > 0 && !float.IsNaN(child.size.Y) ? child.size.Y : 0));
        return highest;
    }

    /// <summary>A group calls <see cref="PlaceHorizontally"/> for each child; its own width is known.</summary>
    protected virtual void ArrangeHorizontally() { }

    /// <summary>A group calls <see cref="PlaceVertically"/> for each child; all widths and its own height are known.</summary>
    protected virtual void ArrangeVertically() { }

    /// <summary>True for those that place their children.</summary>
    protected virtual bool IsLayoutGroup => false;

    /// <summary>Gives a child its place, counted from this element's left edge.</summary>
    protected static void PlaceHorizontally(UIObject child, float left, float width) => (child.slot.X, child.slotWidth) = (left, width);

    /// <summary>Gives a child its place, counted from this element's lower edge.</summary>
    protected static void PlaceVertically(UIObject child, float bottom, float height) => (child.slot.Y, child.slotHeight) = (bottom, height);

    /// <summary>The children that take part in layout, in their order.</summary>
    protected LayoutChildEnumerator LayoutChildren() => new(this, false);

    /// <summary>True when the size may depend on what is inside.</summary>
    bool FollowsContent => anchor.Span != default || float.IsNaN(size.X) || float.IsNaN(size.Y);

    void MeasureWidths()
    {
        foreach (var child in new LayoutChildEnumerator(this, true))
        {
            if (!IsLayoutGroup || child.IgnoresLayout) (child.slotWidth, child.slotHeight) = (null, null);
            child.MeasureWidths();
        }
        wanted.X = MathF.Max(MinSize.X, anchor.Span.X > 0 || float.IsNaN(size.X) ? MathF.Min(MeasureWidth(), MaxSize.X) : size.X);
    }

    void GiveWidths()
    {
        ArrangeHorizontally();
        foreach (var child in new LayoutChildEnumerator(this, true)) child.GiveWidths();
    }

    void MeasureHeights()
    {
        foreach (var child in new LayoutChildEnumerator(this, true)) child.MeasureHeights();
        wanted.Y = MathF.Max(MinSize.Y, anchor.Span.Y > 0 || float.IsNaN(size.Y) ? MathF.Min(MeasureHeight(), MaxSize.Y) : size.Y);
    }

    void GiveHeights()
    {
        ArrangeVertically();
        foreach (var child in new LayoutChildEnumerator(this, true)) child.GiveHeights();
    }
}
