namespace Engine;

/// <summary>A layout group that arranges its children horizontally, from left to right.</summary>
public class Row(string name = "") : LayoutGroup(name)
{
    protected override float MeasureWidth()
    {
        float total = Padding.TotalSize.X - Spacing;
        foreach (var child in LayoutChildren()) total += child.PreferredSize.X + Spacing;
        return MathF.Max(total, 0);
    }

    protected override float MeasureHeight() => Padding.TotalSize.Y + base.MeasureHeight();

    protected override void ArrangeHorizontally()
    {
        float freeWidth = Width - MeasureWidth();
        float totalGrow = SumGrow();
        float left = Padding.Left + (totalGrow > 0 ? 0 : freeWidth * Align.Midpoint.X);

        foreach (var child in LayoutChildren())
        {
            float extra = totalGrow > 0 ? freeWidth * child.Grow / totalGrow : 0;
            float width = MathF.Max(child.MinSize.X, child.PreferredSize.X + extra);
            PlaceHorizontally(child, left, width);
            left += width + Spacing;
        }
    }

    protected override void ArrangeVertically()
    {
        float available = Height - Padding.TotalSize.Y;
        foreach (var child in LayoutChildren())
        {
            var (start, height) = AlignChild(available, child.PreferredSize.Y, Align.Min.Y, Align.Max.Y);
            PlaceVertically(child, Padding.Bottom + start, height);
        }
    }
}
