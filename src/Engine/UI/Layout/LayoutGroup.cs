namespace Engine;

/// <summary>Places its children by a rule of its own.</summary>
public abstract class LayoutGroup(string name = "") : UIObject(name)
{
    public Edges Padding { get; set { field = value; MarkForLayout(); } }
    public float Spacing { get; set { field = value; MarkForLayout(); } }

    /// <summary>Where the children stand when there is room to spare; an anchor with a span stretches them over it.</summary>
    public Anchors Align { get; set { field = value; MarkForLayout(); } } = Anchors.TopLeft;

    protected override bool IsGroup => true;

    /// <summary>Start and length of a child that wants so much of a room, along one axis.</summary>
    private protected static (float Start, float Length) Fit(float room, float wanted, float alignMin, float alignMax)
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
        float sum = Padding.Sum.X - Spacing;
        foreach (var child in Laid()) sum += child.WantedSize.X + Spacing;
        return MathF.Max(sum, 0);
    }

    protected override float MeasureHeight() => Padding.Sum.Y + base.MeasureHeight();

    protected override void ArrangeAcross()
    {
        float free = Width - MeasureWidth(), grow = 0;
        foreach (var child in Laid()) grow += child.Grow;
        float x = Padding.Left + (grow > 0 ? 0 : free * Align.Middle.X);
        foreach (var child in Laid())
        {
            float width = MathF.Max(child.MinSize.X, child.WantedSize.X + (grow > 0 ? free * child.Grow / grow : 0));
            PlaceAcross(child, x, width);
            x += width + Spacing;
        }
    }

    protected override void ArrangeAlong()
    {
        foreach (var child in Laid())
        {
            var (start, height) = Fit(Height - Padding.Sum.Y, child.WantedSize.Y, Align.Min.Y, Align.Max.Y);
            PlaceAlong(child, Padding.Bottom + start, height);
        }
    }
}

/// <summary>Children below one another, from the top down.</summary>
public class Column(string name = "") : LayoutGroup(name)
{
    protected override float MeasureWidth() => Padding.Sum.X + base.MeasureWidth();

    protected override float MeasureHeight()
    {
        float sum = Padding.Sum.Y - Spacing;
        foreach (var child in Laid()) sum += child.WantedSize.Y + Spacing;
        return MathF.Max(sum, 0);
    }

    protected override void ArrangeAcross()
    {
        foreach (var child in Laid())
        {
            var (start, width) = Fit(Width - Padding.Sum.X, child.WantedSize.X, Align.Min.X, Align.Max.X);
            PlaceAcross(child, Padding.Left + start, width);
        }
    }

    protected override void ArrangeAlong()
    {
        float free = Height - MeasureHeight(), grow = 0;
        foreach (var child in Laid()) grow += child.Grow;
        float top = Height - Padding.Top - (grow > 0 ? 0 : free * (1 - Align.Middle.Y));
        foreach (var child in Laid())
        {
            float height = MathF.Max(child.MinSize.Y, child.WantedSize.Y + (grow > 0 ? free * child.Grow / grow : 0));
            PlaceAlong(child, top - height, height);
            top -= height + Spacing;
        }
    }
}
