namespace Engine;

/// <summary>A layout group that arranges its children vertically, from top to bottom.</summary>
public class Column(string name = "") : LayoutGroup(name)
{
    protected override float MeasureWidth() => Padding.TotalSize.X + base.MeasureWidth();

    protected override float MeasureHeight()
    {
        float total = Padding.TotalSize.Y - Spacing;
        foreach (var child in LayoutChildren()) total += child.PreferredSize.Y + Spacing;
        return MathF.Max(total, 0);
    }

    protected override void ArrangeHorizontally()
    {
        float available = Width - Padding.TotalSize.X;
        foreach (var child in LayoutChildren())
        {
            var (start, width) = AlignChild(available, child.PreferredSize.X, Align.Min.X, Align.Max.X);
            PlaceHorizontally(child, Padding.Left + start, width);
        }
    }

    protected override void ArrangeVertically()
    {
        float freeHeight = Height - MeasureHeight();
        float totalGrow = SumGrow();
        float top = Height - Padding.Top - (totalGrow > 0 ? 0 : freeHeight * (1 - Align.Midpoint.Y));

        foreach (var child in LayoutChildren())
        {
            float extra = totalGrow > 0 ? freeHeight * child.Grow / totalGrow : 0;
            float height = MathF.Max(child.MinSize.Y, child.PreferredSize.Y + extra);
            PlaceVertically(child, top - height, height);
            top -= height + Spacing;
        }
    }
}
