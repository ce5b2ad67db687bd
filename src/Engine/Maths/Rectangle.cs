using System.Numerics;

namespace Engine;

/// <summary>An axis-aligned 2D rectangle. X and Y are its bottom left corner, since y points up.</summary>
public readonly record struct Rectangle(float X, float Y, float Width, float Height)
{
    public Rectangle(Vector2 bottomLeft, Vector2 size) : this(bottomLeft.X, bottomLeft.Y, size.X, size.Y) { }

    public Vector2 BottomLeft => new(X, Y);
    public Vector2 Size => new(Width, Height);
    public Vector2 Centre => BottomLeft + Size / 2;
    public float Right => X + Width;
    public float Top => Y + Height;

    /// <summary>Returns whether a point lies in the rectangle. The right and top edges count as outside.</summary>
    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;

    /// <summary>Returns whether two rectangles intersect. Touching edges do not count.</summary>
    public bool Overlaps(Rectangle other) => X < other.Right && other.X < Right && Y < other.Top && other.Y < Top;

    /// <summary>Converts a point to fractions of the rectangle: (0, 0) at its bottom left, (1, 1) top right.</summary>
    public Vector2 ToNormalized(Vector2 point) => (point - BottomLeft) / Size;

    public static Rectangle Lerp(Rectangle from, Rectangle to, float amount) =>
        new(Vector2.Lerp(from.BottomLeft, to.BottomLeft, amount), Vector2.Lerp(from.Size, to.Size, amount));

    public static Rectangle FromCorners(Vector2 bottomLeft, Vector2 topRight) => new(bottomLeft, topRight - bottomLeft);
}
