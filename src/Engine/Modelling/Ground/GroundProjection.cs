using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A homography from the ground plane to the texels of a texture. A ground point p = (x, z, 1) lies at the texel
/// (dot(p, X), dot(p, Y)) / dot(p, W), counted from the top left.
/// </summary>
/// <remarks>
/// A texture in a camera's own perspective has its texels where that camera has its pixels. It stays sharp at a shallow
/// angle without mipmaps or anisotropic filtering, which cost a software rasterizer dearly.
/// </remarks>
public readonly record struct GroundProjection(Vector3 X, Vector3 Y, Vector3 W, int Width, int Height)
{
    const int MaxSize = 8192;                   // texels on each side; every supported driver has at least that

    /// <summary>The canvas matrix from ground centimetres (x right, y towards the viewer) to texels.</summary>
    internal SKMatrix CentimetresToTexels
    {
        get
        {
            var toMetres = new Vector3(0.01f, -0.01f, 1);
            var (x, y, w) = (X * toMetres, Y * toMetres, W * toMetres);
            return new(x.X, x.Y, x.Z, y.X, y.Y, y.Z, w.X, w.Y, w.Z);
        }
    }

    /// <summary>Creates the projection that shows a whole ground from straight above.</summary>
    public static GroundProjection FromAbove(Bounds ground, float texelsPerMetre) => new(
        new Vector3(1, 0, -ground.Min.X) * texelsPerMetre,
        new Vector3(0, -1, ground.Max.Z) * texelsPerMetre,
        Vector3.UnitZ,
        (int)MathF.Ceiling(ground.Size.X * texelsPerMetre),
        (int)MathF.Ceiling(ground.Size.Z * texelsPerMetre));

    /// <summary>Creates the projection onto the image of a view, one texel for each pixel.</summary>
    public static GroundProjection FromView(in Viewpoint view)
    {
        var position = view.Position;
        var pixelsPerUnit = view.PixelSize / (2 * view.HalfViewSize);
        var depth = GetDistanceAlong(view.Rotation.Rotate(Vector3.UnitZ));
        var right = GetDistanceAlong(view.Rotation.Rotate(Vector3.UnitX));
        var up = GetDistanceAlong(view.Rotation.Rotate(Vector3.UnitY));
        return new(
            depth * view.PixelSize.X / 2 + right * pixelsPerUnit.X,
            depth * view.PixelSize.Y / 2 - up * pixelsPerUnit.Y,
            depth,
            (int)view.PixelSize.X,
            (int)view.PixelSize.Y);

        Vector3 GetDistanceAlong(Vector3 axis) => new(axis.X, axis.Z, -Vector3.Dot(axis, position));
    }

    /// <summary>
    /// Creates a projection in the perspective of the first of several views, grown or cropped to the part of the
    /// ground that any of them shows. Returns null if they show none of it.
    /// </summary>
    /// <param name="views">Views that look the same way from about the same distance.</param>
    /// <param name="margin">Extra room on every side, as a fraction of the first view's height.</param>
    public static GroundProjection? Covering(Bounds ground, IReadOnlyList<Viewpoint> views, float margin)
    {
        var first = FromView(views[0]);
        var texels = views.SelectMany(view => FromView(view).ClipToTexture(ground)).Select(first.ToTexel).ToList();
        if (texels.Count == 0) return null;

        // Whole texels keep the texture aligned with the first view's pixels, so that small print is not blurred.
        var padding = new Vector2(MathF.Max(1, margin * first.Height));
        var min = Vector2.Round(texels.Aggregate(Vector2.Min) - padding);
        var size = Vector2.Round(texels.Aggregate(Vector2.Max) + padding) - min;
        var scale = Vector2.Min(Vector2.One, new Vector2(MaxSize) / size);
        return new(
            (first.X - first.W * min.X) * scale.X,
            (first.Y - first.W * min.Y) * scale.Y,
            first.W,
            Math.Min((int)size.X, MaxSize),
            Math.Min((int)size.Y, MaxSize));
    }

    /// <summary>Returns the position in texels of a point on the ground, given as world x and z.</summary>
    public Vector2 ToTexel(Vector2 groundPoint)
    {
        var point = new Vector3(groundPoint, 1);
        return new Vector2(Vector3.Dot(X, point), Vector3.Dot(Y, point)) / Vector3.Dot(W, point);
    }

    /// <summary>Returns whether a point on the ground, given as world x and z, lies inside the texture.</summary>
    public bool Contains(Vector2 groundPoint)
    {
        var texel = ToTexel(groundPoint);
        bool isInFront = Vector3.Dot(W, new(groundPoint, 1)) > 0;
        return isInFront && texel.X >= 0 && texel.X <= Width && texel.Y >= 0 && texel.Y <= Height;
    }

    /// <summary>Returns the convex polygon of the ground that lies inside the texture (Sutherland-Hodgman).</summary>
    List<Vector2> ClipToTexture(Bounds ground)
    {
        var (min, max) = (ground.Min, ground.Max);
        List<Vector2> polygon = [new(min.X, min.Z), new(min.X, max.Z), new(max.X, max.Z), new(max.X, min.Z)];
        foreach (var border in (Vector3[])[X, Y, W * Width - X, W * Height - Y]) polygon = Clip(polygon, border);
        return polygon;
    }

    /// <summary>Returns the part of a convex polygon whose points p satisfy dot((p, 1), border) >= 0.</summary>
    static List<Vector2> Clip(List<Vector2> polygon, Vector3 border)
    {
        List<Vector2> clipped = [];
        foreach (var (i, from) in polygon.Index())
        {
            var to = polygon[(i + 1) % polygon.Count];
            float fromSide = Vector3.Dot(new(from, 1), border);
            float toSide = Vector3.Dot(new(to, 1), border);
            if (fromSide >= 0) clipped.Add(from);
            if (fromSide >= 0 != toSide >= 0) clipped.Add(Vector2.Lerp(from, to, fromSide / (fromSide - toSide)));
        }
        return clipped;
    }
}
