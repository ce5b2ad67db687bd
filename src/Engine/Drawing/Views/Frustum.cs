using System.Numerics;

namespace Engine;

/// <summary>A view frustum for culling: six planes whose normals point inwards. Reusable without allocating.</summary>
public sealed class Frustum
{
    readonly Plane[] planes = new Plane[6];

    public ReadOnlySpan<Plane> Planes => planes;

    /// <summary>Extracts the frustum planes from a view-projection matrix with OpenGL's clip space.</summary>
    public void Set(in Matrix4x4 viewProjection)
    {
        var m = viewProjection;
        var x = new Vector4(m.M11, m.M21, m.M31, m.M41);
        var y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        var z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        var w = new Vector4(m.M14, m.M24, m.M34, m.M44);

        planes[0] = Plane.Normalize(new(w + x));        // left
        planes[1] = Plane.Normalize(new(w - x));        // right
        planes[2] = Plane.Normalize(new(w + y));        // bottom
        planes[3] = Plane.Normalize(new(w - y));        // top
        planes[4] = Plane.Normalize(new(w + z));        // near
        planes[5] = Plane.Normalize(new(w - z));        // far
    }

    /// <summary>
    /// Returns whether a bounding box may intersect the frustum. The test is conservative: a box just outside a corner
    /// can pass.
    /// </summary>
    public bool Intersects(in Bounds bounds)
    {
        if (bounds.IsEmpty) return false;

        var centre = bounds.Centre;
        var halfSize = bounds.Size / 2;
        foreach (ref readonly var plane in planes.AsSpan())
        {
            float radius = Vector3.Dot(Vector3.Abs(plane.Normal), halfSize);
            if (Plane.DotCoordinate(plane, centre) < -radius) return false;
        }
        return true;
    }
}
