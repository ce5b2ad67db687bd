using System.Numerics;

namespace Engine;

/// <summary>Extension methods for vectors.</summary>
public static class VectorExtensions
{
    const float ShortestAxis = 0.00001f;

    /// <summary>Returns whether both components lie between 0 and 1, including both.</summary>
    public static bool IsBetween01(this Vector2 vector) => vector == Vector2.Clamp(vector, Vector2.Zero, Vector2.One);

    /// <summary>
    /// Shrinks the components of a vector by how far the axis points along each, so that nothing is left of what lies
    /// along one of the coordinate axes. An axis without length changes nothing.
    /// </summary>
    public static Vector3 Flatten(this Vector3 vector, Vector3 axis) => axis.Length() <= ShortestAxis
        ? vector
        : vector * (Vector3.One - Vector3.Abs(Vector3.Normalize(axis)));

    /// <summary>Projects a vector onto the ground plane by setting its height to 0.</summary>
    public static Vector3 FlattenY(this Vector3 vector) => vector with { Y = 0 };
}
