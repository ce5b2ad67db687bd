using System.Numerics;

namespace Engine;

/// <summary>How proxy shapes are shaded.</summary>
public enum ProxyShadowAlgorithm
{
    /// <summary>Shadows fade with the distance from the shape, as in light from a wide piece of sky.</summary>
    Indirect,

    /// <summary>Shadows reach as far as the light does.</summary>
    Direct,
}

/// <summary>A light for which soft shadows are drawn, as the proxy shapes need to know it.</summary>
/// <param name="Position">The position of a lamp, or null for the sun.</param>
/// <param name="Forward">The direction in which the sun shines.</param>
/// <param name="Ratio">180 degrees divided by the light's angular size.</param>
readonly record struct ProxyShadowLight(
    Vector3? Position, Vector3 Forward, float Ratio, ProxyShadowAlgorithm Algorithm)
{
    /// <summary>The limits of a light's angular size in degrees. A light without a size has no soft shadows.</summary>
    public const float MinAngle = 5, MaxAngle = 180;

    const float UnlimitedLength = 1000;

    public bool IsPoint => Position is not null;

    public bool IsIndirect => Algorithm == ProxyShadowAlgorithm.Indirect;

    /// <summary>The widening of a shadow's bounding cone, in metres per metre.</summary>
    public float Spread
    {
        get
        {
            float wideness = Math.Clamp((2.5f - Ratio) / 1.5f, 0, 1);
            return float.DegreesToRadians(10 * float.Lerp(5.28f, 7, wideness) / Ratio);
        }
    }

    /// <summary>Returns the direction in which the light shines at a point in world space.</summary>
    public Vector3 GetDirectionAt(Vector3 point) =>
        Position is { } position ? Vector3.Normalize(point - position) : Forward;

    /// <summary>Returns the length of a shadow's bounding cone, which is limited only for indirect light.</summary>
    public float LimitLength(float length) => IsIndirect ? length : UnlimitedLength;
}
