namespace Engine;

/// <summary>Places its children by a rule of its own.</summary>
public abstract class LayoutGroup(string name = "") : UIObject(name)
{
    public Edges Padding { get; set { field = value; MarkLayoutDirty(); } }
    public float Spacing { get; set { field = value; MarkLayoutDirty(); } }

    /// <summary>Where the children stand when there is room to spare; an anchor with a span stretches them over it.</summary>
    public Anchors Align { get; set { field = value; MarkLayoutDirty(); } } = Anchors.TopLeft;

    protected override bool IsLayoutGroup => true;

    /// <summary>Start and length of a child that wants so much of a room, along one axis.</summary>
    private protected static (float Start, float Length) AlignChild(float room, float wanted, float alignMin, float alignMax)
    {
        float length = alignMax > alignMin ? room : MathF.Min(wanted, room);
        return ((room - length) * alignMin, length);
    }
}

/// <summary>Children side by side, from left to right.</summary>
public class Row(string name = "") : LayoutGroup(name)
{
    protected override float MeasureWidth()
    {
        float sum = Padding.TotalSize.X - Spacing;
        foreach (var child in LayoutChildren()) sum += child.PreferredSize.X + Spacing;
        return MathF.Max(sum, 0);
    }

    protected override float MeasureHeight() => Padding.TotalSize.Y + base.MeasureHeight();

    protected override void ArrangeHorizontally()
    {
        float free = Width - MeasureWidth(), grow = 0;
        foreach (var child in LayoutChildren()) grow += child.Grow;
        float x = Padding.Left + (grow > 0 ? 0 : free * Align.Midpoint.X);
        foreach (var child in LayoutChildren())
        {
            float width = MathF.Max(child.MinSize.X, child.PreferredSize.X + (grow > 0 ? free * child.Grow / grow : 0));
            PlaceHorizontally(child, x, width);
            x += width + Spacing;
        }
    }

    protected override void ArrangeVertically()
    {
        foreach (var child in LayoutChildren())
        {
            var (start, height) = AlignChild(Height - Padding.TotalSize.Y, child.PreferredSize.Y, Align.Min.Y, Align.Max.Y);
            PlaceVertically(child, Padding.Bottom + start, height);
        }
    }
}

/// <summary>Children below one another, from the top down.</summary>
public class Column(string name = "") : LayoutGroup(name)
{
    protected override float MeasureWidth() => Padding.TotalSize.X + base.MeasureWidth();

    protected override float MeasureHeight()
    {
        float sum = Padding.TotalSize.Y - Spacing;
        foreach (var child in LayoutChildren()) sum += child.PreferredSize.Y + Spacing;
        return MathF.Max(sum, 0);
    }

    protected override void ArrangeHorizontally()
    {
        foreach (var child in LayoutChildren())
        {
            var (start, width) = AlignChild(Width - Padding.TotalSize.X, child.PreferredSize.X, Align.Min.X, Align.Max.X);
            PlaceHorizontally(child, Padding.Left + start, width);
        }
    }

    protected override void ArrangeVertically()
    {
        float free = Height - MeasureHeight(), grow = 0;
        foreach (var child in LayoutChildren()) grow += child.Grow;
        float top = Height - Padding.Top - (grow > 0 ? 0 : free * (1 - Align.Midpoint.Y));
        foreach (var child in LayoutChildren())
        {
            float height = MathF.Max(child.MinSize.Y, child.PreferredSize.Y + (grow > 0 ? free * child.Grow / grow : 0));
            PlaceVertically(child, top - height, height);
            top -= height + Spacing;
        }
    }
}
