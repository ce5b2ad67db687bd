using System.Numerics;

namespace Engine;

/// <summary>A box along the axes, from its lowest corner to its highest.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    /// <summary>Holds nothing; the first point or box added to it makes it a real one.</summary>
    public static readonly Bounds Empty = new(new(float.PositiveInfinity), new(float.NegativeInfinity));

    public bool IsEmpty => Min.X > Max.X;
    public Vector3 Centre => (Min + Max) / 2;
    public Vector3 Size => Max - Min;

    public Bounds Including(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));
    public Bounds Including(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public bool Overlaps(in Bounds other) =>
        Vector3.Max(Min, other.Min) is var low && Vector3.Min(Max, other.Max) is var high && low.X <= high.X && low.Y <= high.Y && low.Z <= high.Z;

    /// <summary>Where the line comes into the box, as a multiple of its direction. Infinite when it misses, negative when it begins inside.</summary>
    public float RayEntryDistance(Vector3 origin, Vector3 direction)
    {
        direction += new Vector3(1e-30f);               // never 0, or a ray along a side would count as lost
        Vector3 toLow = (Min - origin) / direction, toHigh = (Max - origin) / direction;
        Vector3 enters = Vector3.Min(toLow, toHigh), leaves = Vector3.Max(toLow, toHigh);
        float last = MathF.Max(enters.X, MathF.Max(enters.Y, enters.Z));
        return last <= MathF.Min(leaves.X, MathF.Min(leaves.Y, leaves.Z)) ? last : float.PositiveInfinity;
    }

    /// <summary>The box around this one after it was moved, turned and scaled.</summary>
    public Bounds Transform(in Matrix4x4 by)
    {
        if (IsEmpty) return this;
        var centre = Vector3.Transform(Centre, by);
        var half = Size / 2;
        var reach = Vector3.Abs(new Vector3(by.M11, by.M12, by.M13)) * half.X
                  + Vector3.Abs(new Vector3(by.M21, by.M22, by.M23)) * half.Y
                  + Vector3.Abs(new Vector3(by.M31, by.M32, by.M33)) * half.Z;
        return new(centre - reach, centre + reach);
    }
}
