using System.Numerics;

namespace Engine;

/// <summary>An axis-aligned bounding box (AABB), given by its minimum and maximum corners.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    /// <summary>A bounding box that contains nothing, as the start value for accumulating points or boxes.</summary>
    public static readonly Bounds Empty = new(new(float.PositiveInfinity), new(float.NegativeInfinity));

    public bool IsEmpty => Min.X > Max.X;
    public Vector3 Centre => (Min + Max) / 2;
    public Vector3 Size => Max - Min;

    /// <summary>Returns a corner of the bounding box. Bits 0, 1 and 2 of the index pick the maximum x, y, z.</summary>
    public Vector3 GetCorner(int index) => new(
        (index & 1) == 0 ? Min.X : Max.X,
        (index & 2) == 0 ? Min.Y : Max.Y,
        (index & 4) == 0 ? Min.Z : Max.Z);

    /// <summary>Returns the smallest bounding box that contains both this box and a point.</summary>
    public Bounds Including(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));

    /// <summary>Returns the smallest bounding box that contains both this box and another.</summary>
    public Bounds Including(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>Returns whether a point lies in the bounding box or on its surface.</summary>
    public bool Contains(Vector3 point) => point == Vector3.Clamp(point, Min, Max);

    /// <summary>Returns whether two bounding boxes intersect or touch.</summary>
    public bool Overlaps(in Bounds other)
    {
        var min = Vector3.Max(Min, other.Min);
        var max = Vector3.Min(Max, other.Max);
        return min.X <= max.X && min.Y <= max.Y && min.Z <= max.Z;
    }

    /// <summary>
    /// Returns where a ray's line enters the box (slab test), in multiples of its direction. The result is infinite on
    /// a miss, and negative if the origin is inside or past the box.
    /// </summary>
    public float RayEntryDistance(Vector3 origin, Vector3 direction)
    {
        direction += new Vector3(1e-30f);       // avoids 0 / 0 for a ray that runs along a face

        var toMin = (Min - origin) / direction;
        var toMax = (Max - origin) / direction;
        var entries = Vector3.Min(toMin, toMax);
        var exits = Vector3.Max(toMin, toMax);

        float entry = MathF.Max(entries.X, MathF.Max(entries.Y, entries.Z));
        float exit = MathF.Min(exits.X, MathF.Min(exits.Y, exits.Z));
        return entry <= exit ? entry : float.PositiveInfinity;
    }

    /// <summary>Returns the axis-aligned box that encloses this box after it is transformed by a matrix.</summary>
    public Bounds Transform(in Matrix4x4 matrix)
    {
        if (IsEmpty) return this;

        var centre = Vector3.Transform(Centre, matrix);
        var halfSize = Size / 2;
        var extents = Vector3.Abs(new Vector3(matrix.M11, matrix.M12, matrix.M13)) * halfSize.X
                    + Vector3.Abs(new Vector3(matrix.M21, matrix.M22, matrix.M23)) * halfSize.Y
                    + Vector3.Abs(new Vector3(matrix.M31, matrix.M32, matrix.M33)) * halfSize.Z;
        return new(centre - extents, centre + extents);
    }
}
