using System.Numerics;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests anchors, layout groups and grids.</summary>
public class LayoutTests
{
    [Theory]
    [InlineData(0, 0, "1 2 3|4 5")]         // as many columns as fit
    [InlineData(2, 0, "1 2|3 4|5")]
    [InlineData(0, 2, "1 3 5|2 4")]
    public void A_grid_fills_row_by_row_unless_its_number_of_rows_is_fixed(int columns, int rows, string expected)
    {
        var grid = new Grid
        {
            Width = 340,
            CellSize = new(100, 50),
            Spacing = 10,
            Columns = columns,
            Rows = rows,
            Children = [.. Enumerable.Range(1, 5).Select(i => new UIObject($"{i}"))],
        };

        grid.LayOut();

        var lines = grid.Children
            .GroupBy(child => child.LocalPosition.Y)
            .OrderByDescending(line => line.Key)
            .Select(line => line.OrderBy(child => child.LocalPosition.X).Select(child => child.Name));
        Assert.Equal(expected, string.Join('|', lines.Select(names => string.Join(' ', names))));
    }

    [Fact]
    public void Elements_are_placed_by_their_anchors_or_by_their_layout_group()
    {
        UIObject corner, strip, fixedSize, growing, row;
        var root = new UIObject
        {
            Size = new(1000, 500),
            Children =
            [
                corner = new() { Anchor = Anchors.TopRight, Size = new(100, 40), Offset = new(-10, -10) },
                strip = new() { Anchor = Anchors.StretchBottom, Size = new(-200, 50) },
                row = new Row
                {
                    Anchor = Anchors.Centre, Width = 600, Padding = 20, Spacing = 10,
                    Children =
                    [
                        fixedSize = new() { Size = new(100, 80) },
                        new UIObject { Active = false, Size = new(300, 300) },
                        growing = new() { Grow = 1, Height = 30 },
                    ],
                },
            ],
        };

        root.LayOut();

        Assert.Equal(new(390, 200, 100, 40), WorldRectangle(corner));
        Assert.Equal(new(-400, -250, 800, 50), WorldRectangle(strip));
        Assert.Equal(new(-300, -60, 600, 120), WorldRectangle(row));     // as tall as its tallest child plus padding
        Assert.Equal(new(-280, -40, 100, 80), WorldRectangle(fixedSize));
        Assert.Equal(new(-170, 10, 450, 30), WorldRectangle(growing));

        // The origin is the centre of the root.
        static Rectangle WorldRectangle(UIObject element)
        {
            var bottomLeft = Vector3.Transform(new(element.Rectangle.BottomLeft, 0), element.LocalToWorld);
            return new(bottomLeft.AsVector2(), element.Rectangle.Size);
        }
    }
}
