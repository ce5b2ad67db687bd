using System.Numerics;
using Engine;

namespace Game;

/// <summary>Four photo corners around the book that a shelf cursor marks. They follow it as it is pulled out.</summary>
public sealed class BookCorners : Image
{
    const float Margin = 5;

    public BookCorners() : base("kit/focus-small")
    {
        IsHitTarget = false;
        Alpha = 0;
    }

    /// <summary>Lays the corners around a position as a camera sees it, or hides them for null.</summary>
    public void Mark(BookInShelf? position, Camera camera)
    {
        Alpha = position is null ? 0 : 1;
        if (position is null) return;

        var size = position.Visualization.Look.Size;
        var spine = new Bounds(new(-size.X / 2, 0, size.Z), size with { X = size.X / 2 });
        var bounds = position.ShouldBeVisible
            ? camera.GetViewportBounds(position.Visualization, spine)
            : position.GetViewportRect();

        var canvasSize = new Vector2(Canvas!.Width, Canvas.Height);
        Offset = (bounds.Centre - new Vector2(0.5f)) * canvasSize;
        Size = bounds.Size * canvasSize + new Vector2(2 * Margin);
    }
}
