using System.Numerics;

namespace Engine;

/// <summary>
/// The part of its parent that an element is tied to, in shares of the parent from the lower left. Where both ends
/// coincide the element keeps its own size, where they differ it grows with the parent.
/// </summary>
public readonly record struct Anchors(Vector2 Min, Vector2 Max)
{
    public static readonly Anchors
        TopLeft = At(0, 1), Top = At(0.5f, 1), TopRight = At(1, 1),
        Left = At(0, 0.5f), Centre = At(0.5f, 0.5f), Right = At(1, 0.5f),
        BottomLeft = At(0, 0), Bottom = At(0.5f, 0), BottomRight = At(1, 0),
        StretchTop = new(new(0, 1), new(1, 1)), StretchHorizontal = new(new(0, 0.5f), new(1, 0.5f)), StretchBottom = new(new(0, 0), new(1, 0)),
        StretchLeft = new(new(0, 0), new(0, 1)), StretchVertical = new(new(0.5f, 0), new(0.5f, 1)), StretchRight = new(new(1, 0), new(1, 1)),
        Fill = new(new(0, 0), new(1, 1));

    public Vector2 Midpoint => (Min + Max) / 2;
    public Vector2 Span => Max - Min;

    public static Anchors At(float x, float y) => new(new(x, y), new(x, y));
}

/// <summary>Widths along the four sides of a rectangle.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    public Edges(float all) : this(all, all, all, all) { }
    public Edges(float across, float along) : this(across, along, across, along) { }

    public Vector2 TotalSize => new(Left + Right, Top + Bottom);

    public static implicit operator Edges(float all) => new(all);
    public static Edges operator *(Edges edges, float factor) => new(edges.Left * factor, edges.Top * factor, edges.Right * factor, edges.Bottom * factor);
}
