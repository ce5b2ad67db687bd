using System.Numerics;

namespace Engine;

/// <summary>What a camera or a lamp can reach: six planes, their normals inward. Filled again and again without using memory.</summary>
public sealed class Frustum
{
    readonly Plane[] planes = new Plane[6];

    public ReadOnlySpan<Plane> Planes => planes;

    /// <param name="toPicture">Takes places in the world to -1…1 on all three axes.</param>
    public void Set(in Matrix4x4 toPicture)
    {
        var m = toPicture;
        var x = new Vector4(m.M11, m.M21, m.M31, m.M41);
        var y = new Vector4(m.M12, m.M22, m.M32, m.M42);
        var z = new Vector4(m.M13, m.M23, m.M33, m.M43);
        var w = new Vector4(m.M14, m.M24, m.M34, m.M44);
        (planes[0], planes[1], planes[2], planes[3], planes[4], planes[5]) = (Side(w + x), Side(w - x), Side(w + y), Side(w - y), Side(w + z), Side(w - z));

        static Plane Side(Vector4 numbers) => Plane.Normalize(new(numbers));
    }

    /// <summary>Whether some of the box may be inside.</summary>
    public bool Intersects(in Bounds box)
    {
        if (box.IsEmpty) return false;
        Vector3 centre = box.Centre, half = box.Size / 2;
        foreach (ref readonly var plane in planes.AsSpan())
            if (Plane.DotCoordinate(plane, centre) < -Vector3.Dot(Vector3.Abs(plane.Normal), half)) return false;
        return true;
    }
}
