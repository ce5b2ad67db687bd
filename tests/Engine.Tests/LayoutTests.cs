using System.Numerics;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests anchors, layout groups and grids.</summary>
public class LayoutTests : EngineTest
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

    [Fact]
    public void A_panel_fits_the_screen_between_a_notch_and_an_equal_margin_on_the_other_side()
    {
        var windowSize = Screen.Size;
        var whole = new UIObject { Components = [new SafeAreaPanel()] };
        var half = new UIObject { Components = [new SafeAreaPanel { xFactor = 0.5f, yFactor = 0 }] };
        var canvas = World.Add(new Canvas { Children = [whole, half] });

        SimulatedInput.ResizeWindow(new(1200, 600), safeArea: new(40, 30, 1100, 570));
        Frame.Step(0.01f);
        Assert.Equal(new(new(0.05f, 0.05f), new(0.95f, 1)), whole.Anchor);
        Assert.Equal(new(new(0.025f, 0), new(0.975f, 1)), half.Anchor);

        SafeAreaPanel.SetSaveAreaOverride(new(0, 0, 600, 300));
        Frame.Step(0.01f);
        Assert.Equal(new(default, new(0.5f)), whole.Anchor);

        SafeAreaPanel.SetSaveAreaOverride(default);
        SimulatedInput.ResizeWindow(windowSize);
        Frame.Step(0.01f);
        Assert.Equal(Anchors.Fill, whole.Anchor);
        canvas.Destroy();
    }
}
