using System.Numerics;

namespace Engine;

/// <summary>A screen area that must be redrawn because something moves in it, in pixels from the bottom left.</summary>
readonly record struct DirtyRectangle(float Left, float Bottom, float Right, float Top)
{
    public bool IsEmpty => Left >= Right || Bottom >= Top;
    public float Area => (Right - Left) * (Top - Bottom);

    /// <summary>
    /// Projects a world-space bounding box to a rectangle of pixels, clamped to the image. A box that reaches behind
    /// the camera covers the whole image.
    /// </summary>
    public static DirtyRectangle FromBounds(in Bounds bounds, in Matrix4x4 viewProjection, int width, int height)
    {
        if (bounds.IsEmpty) return default;

        var min = new Vector2(1);
        var max = new Vector2(-1);
        for (int i = 0; i < 8; i++)
        {
            var clip = Vector4.Transform(bounds.GetCorner(i), viewProjection);
            if (clip.W <= 0) return new(0, 0, width, height);

            var normalized = new Vector2(clip.X, clip.Y) / clip.W;
            min = Vector2.Min(min, normalized);
            max = Vector2.Max(max, normalized);
        }

        var size = new Vector2(width, height);
        min = Vector2.Clamp((min + Vector2.One) / 2, Vector2.Zero, Vector2.One) * size;
        max = Vector2.Clamp((max + Vector2.One) / 2, Vector2.Zero, Vector2.One) * size;
        return new(min.X, min.Y, max.X, max.Y);
    }

    public DirtyRectangle Union(in DirtyRectangle other) => new(
        MathF.Min(Left, other.Left),
        MathF.Min(Bottom, other.Bottom),
        MathF.Max(Right, other.Right),
        MathF.Max(Top, other.Top));
}
