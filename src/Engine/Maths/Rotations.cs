using System.Numerics;

namespace Engine;

/// <summary>
/// Converts between quaternions and Euler angles in degrees. Positive x pitches down, y yaws right and z rolls
/// anticlockwise; they are applied in the order z, x, y.
/// </summary>
public static class Rotations
{
    const float RadiansPerDegree = MathF.PI / 180;

    /// <summary>Creates a rotation from Euler angles in degrees: pitch (x), yaw (y) and roll (z).</summary>
    /// <remarks>
    /// <c>Quaternion.CreateFromYawPitchRoll</c> would do the same, but the runtime compiles it only when it is first
    /// called, which takes milliseconds.
    /// </remarks>
    public static Quaternion FromDegrees(float x, float y, float z)
    {
        var (sinX, cosX) = MathF.SinCos(x * RadiansPerDegree / 2);
        var (sinY, cosY) = MathF.SinCos(y * RadiansPerDegree / 2);
        var (sinZ, cosZ) = MathF.SinCos(z * RadiansPerDegree / 2);
        return new(
            cosY * sinX * cosZ + sinY * cosX * sinZ,
            sinY * cosX * cosZ - cosY * sinX * sinZ,
            cosY * cosX * sinZ - sinY * sinX * cosZ,
            cosY * cosX * cosZ + sinY * sinX * sinZ);
    }

    /// <inheritdoc cref="FromDegrees(float, float, float)"/>
    public static Quaternion FromDegrees(Vector3 angles) => FromDegrees(angles.X, angles.Y, angles.Z);

    /// <summary>Returns the look rotation that points the forward axis along a direction, without roll.</summary>
    public static Quaternion LookAlong(Vector3 direction)
    {
        float pitch = -MathF.Atan2(direction.Y, new Vector2(direction.X, direction.Z).Length());
        float yaw = MathF.Atan2(direction.X, direction.Z);
        return FromDegrees(pitch / RadiansPerDegree, yaw / RadiansPerDegree, 0);
    }

    /// <summary>Returns the shortest rotation that turns one direction into another. Neither may be zero.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        (from, to) = (Vector3.Normalize(from), Vector3.Normalize(to));
        float cosine = Vector3.Dot(from, to);
        if (cosine > -0.99999f) return Quaternion.Normalize(new(Vector3.Cross(from, to), 1 + cosine));

        // Opposite directions: half a turn about any perpendicular axis.
        var axis = Vector3.Cross(from, MathF.Abs(from.X) < 0.9f ? Vector3.UnitX : Vector3.UnitY);
        return new(Vector3.Normalize(axis), 0);
    }

    /// <summary>Rotates a vector about the origin. The rotation must have a length of 1.</summary>
    /// <remarks>
    /// <c>Vector3.Transform</c> would do the same, but the runtime rejects the precompiled code of every method that
    /// calls it with a quaternion, and compiles the method again in the middle of a frame.
    /// </remarks>
    public static Vector3 Rotate(this Quaternion rotation, Vector3 vector)
    {
        var axis = new Vector3(rotation.X, rotation.Y, rotation.Z);
        return vector + 2 * Vector3.Cross(axis, Vector3.Cross(axis, vector) + rotation.W * vector);
    }

    /// <summary>
    /// Converts a rotation to Euler angles from -180 to 180 degrees. In gimbal lock, looking straight up or down, the
    /// roll is 0 and the yaw takes the whole turn.
    /// </summary>
    public static Vector3 ToDegrees(this Quaternion rotation)
    {
        var m = Matrix4x4.CreateFromQuaternion(rotation);
        bool isGimbalLocked = MathF.Abs(m.M32) >= 0.99999f;

        float pitch = MathF.Asin(Math.Clamp(-m.M32, -1, 1));
        float yaw = isGimbalLocked ? MathF.Atan2(-m.M13, m.M11) : MathF.Atan2(m.M31, m.M33);
        float roll = isGimbalLocked ? 0 : MathF.Atan2(m.M12, m.M22);
        return new Vector3(pitch, yaw, roll) / RadiansPerDegree;
    }
}
