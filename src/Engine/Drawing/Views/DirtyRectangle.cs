using System.Numerics;

namespace Engine;

/// <summary>The part of the picture, in dots, that a thing covers.</summary>
readonly record struct DirtyRectangle(float Left, float Bottom, float Right, float Top)
{
    public bool IsEmpty => Left >= Right || Bottom >= Top;
    public float Area => (Right - Left) * (Top - Bottom);

    public static DirtyRectangle FromBounds(in Bounds bounds, in Matrix4x4 toPicture, int width, int height)
    {
        if (bounds.IsEmpty) return default;
        Vector2 low = new(1), high = new(-1), size = new(width, height);
        for (int i = 0; i < 8; i++)
        {
            var corner = new Vector3((i & 1) == 0 ? bounds.Min.X : bounds.Max.X, (i & 2) == 0 ? bounds.Min.Y : bounds.Max.Y, (i & 4) == 0 ? bounds.Min.Z : bounds.Max.Z);
            var place = Vector4.Transform(corner, toPicture);
            if (place.W <= 0) return new(0, 0, width, height);      // it reaches behind the camera
            var at = new Vector2(place.X, place.Y) / place.W;
            (low, high) = (Vector2.Min(low, at), Vector2.Max(high, at));
        }
        low = Vector2.Clamp((low + Vector2.One) / 2, Vector2.Zero, Vector2.One) * size;
        high = Vector2.Clamp((high + Vector2.One) / 2, Vector2.Zero, Vector2.One) * size;
        return new(low.X, low.Y, high.X, high.Y);
    }

    public DirtyRectangle Union(in DirtyRectangle other) =>
        new(MathF.Min(Left, other.Left), MathF.Min(Bottom, other.Bottom), MathF.Max(Right, other.Right), MathF.Max(Top, other.Top));
}
