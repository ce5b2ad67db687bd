using System.Numerics;

namespace Engine;

/// <summary>A rectangle with its corner at the lower left: y points up everywhere.</summary>
public readonly record struct Rectangle(float X, float Y, float Width, float Height)
{
    public Rectangle(Vector2 corner, Vector2 size) : this(corner.X, corner.Y, size.X, size.Y) { }

    public Vector2 BottomLeft => new(X, Y);
    public Vector2 Size => new(Width, Height);
    public Vector2 Centre => BottomLeft + Size / 2;
    public float Right => X + Width;
    public float Top => Y + Height;

    public bool Contains(Vector2 point) => point.X >= X && point.X < Right && point.Y >= Y && point.Y < Top;
    public bool Overlaps(Rectangle other) => X < other.Right && other.X < Right && Y < other.Top && other.Y < Top;

    public static Rectangle Lerp(Rectangle from, Rectangle to, float share) =>
        new(Vector2.Lerp(from.BottomLeft, to.BottomLeft, share), Vector2.Lerp(from.Size, to.Size, share));

    public static Rectangle FromCorners(Vector2 low, Vector2 high) => new(low, high - low);
}
