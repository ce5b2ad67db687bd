using System.Numerics;
using Xunit;

namespace Engine.Tests;

public class LayoutTests
{
    [Theory]
    [InlineData(0, 0, "1 2 3|4 5")]         // as many to a row as there is room for
    [InlineData(2, 0, "1 2|3 4|5")]
    [InlineData(0, 2, "1 3 5|2 4")]
    public void A_grid_fills_rows_or_columns(int columns, int rows, string seen)
    {
        var grid = new Grid { Width = 340, CellSize = new(100, 50), Spacing = 10, Columns = columns, Rows = rows, Children = [.. Enumerable.Range(1, 5).Select(i => new UIObject($"{i}"))] };
        grid.LayOut();
        var lines = grid.Children.GroupBy(child => child.LocalPosition.Y, child => child).OrderByDescending(line => line.Key);
        Assert.Equal(seen, string.Join('|', lines.Select(line => string.Join(' ', line.OrderBy(child => child.LocalPosition.X).Select(child => child.Name)))));
    }

    [Fact]
    public void Rectangles_follow_their_parents_and_give_way_to_groups()
    {
        UIObject corner, strip, fixedSize, growing, list;
        var sheet = new UIObject
        {
            Size = new(1000, 500),
            Children =
            [
                corner = new() { Anchor = Anchors.TopRight, Size = new(100, 40), Offset = new(-10, -10) },
                strip = new() { Anchor = Anchors.StretchBottom, Size = new(-200, 50) },
                list = new Row
                {
                    Anchor = Anchors.Centre, Width = 600, Padding = 20, Spacing = 10,
                    Children = [fixedSize = new() { Size = new(100, 80) }, new UIObject { Active = false, Size = new(300, 300) }, growing = new() { Grow = 1, Height = 30 }],
                },
            ],
        };
        sheet.LayOut();
        Assert.Equal(new(390, 200, 100, 40), Seen(corner));         // seen from the middle of the sheet
        Assert.Equal(new(-400, -250, 800, 50), Seen(strip));
        Assert.Equal(new(-300, -60, 600, 120), Seen(list));         // as high as the highest child, and the padding
        Assert.Equal(new(-280, -40, 100, 80), Seen(fixedSize));
        Assert.Equal(new(-170, 10, 450, 30), Seen(growing));

        static Rectangle Seen(UIObject it) => new(Vector3.Transform(new(it.Rectangle.BottomLeft, 0), it.LocalToWorld).AsVector2(), it.Rectangle.Size);
    }
}
