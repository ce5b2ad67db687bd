using System.Numerics;

namespace Engine;

/// <summary>A box along the axes, from its lowest corner to its highest.</summary>
public readonly record struct Bounds(Vector3 Low, Vector3 High)
{
    /// <summary>Holds nothing; the first point or box added to it makes it a real one.</summary>
    public static readonly Bounds None = new(new(float.PositiveInfinity), new(float.NegativeInfinity));

    public bool IsEmpty => Low.X > High.X;
    public Vector3 Centre => (Low + High) / 2;
    public Vector3 Size => High - Low;

    public Bounds With(Vector3 point) => new(Vector3.Min(Low, point), Vector3.Max(High, point));
    public Bounds With(Bounds other) => new(Vector3.Min(Low, other.Low), Vector3.Max(High, other.High));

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
