using Engine;

namespace Framework;

/// <summary>
/// A layout group that fills its height with children of any height, and continues at the top of a new column. It is as
/// large as it is told to be, whatever it holds.
/// </summary>
public sealed class DynamicHeightGridLayoutGroup(string name = "") : LayoutGroup(name)
{
    /// <summary>The distance from one column to the next, in canvas units.</summary>
    public required float widthPerCell { get; set => SetAndMarkLayoutDirty(ref field, value); }

    protected override float MeasureWidth() => 0;
    protected override float MeasureHeight() => 0;

    protected override void ArrangeHorizontally()
    {
        foreach (var child in LayoutChildren()) PlaceHorizontally(child, 0, child.PreferredSize.X);
    }

    // The columns follow from the heights, which are only known now.
    protected override void ArrangeVertically()
    {
        float left = 0, filledHeight = 0;
        foreach (var child in LayoutChildren())
        {
            var size = child.PreferredSize;
            if (filledHeight > 0 && filledHeight + size.Y > Height)
            {
                left += widthPerCell;
                filledHeight = 0;
            }

            filledHeight += size.Y;
            PlaceHorizontally(child, left, size.X);
            PlaceVertically(child, Height - filledHeight, size.Y);
        }
    }
}
