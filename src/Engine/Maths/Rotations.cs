using System.Numerics;

namespace Engine;

/// <summary>Rotations for people: degrees about x (down), y (to the right) and z (against the clock), applied as z, x, y.</summary>
public static class Rotations
{
    const float ToRadians = MathF.PI / 180;

    public static Quaternion FromDegrees(float x, float y, float z) => Quaternion.CreateFromYawPitchRoll(y * ToRadians, x * ToRadians, z * ToRadians);
    public static Quaternion FromDegrees(Vector3 angles) => FromDegrees(angles.X, angles.Y, angles.Z);

    /// <summary>Looks along the direction, with the head up.</summary>
    public static Quaternion LookAlong(Vector3 direction) =>
        FromDegrees(-MathF.Atan2(direction.Y, new Vector2(direction.X, direction.Z).Length()) / ToRadians, MathF.Atan2(direction.X, direction.Z) / ToRadians, 0);

    /// <summary>Each from -180 to 180. Looking straight up or down, all of the turn is counted about y.</summary>
    public static Vector3 ToDegrees(this Quaternion rotation)
    {
        var m = Matrix4x4.CreateFromQuaternion(rotation);
        bool isUpright = MathF.Abs(m.M32) < 0.99999f;
        float x = MathF.Asin(Math.Clamp(-m.M32, -1, 1));
        float y = isUpright ? MathF.Atan2(m.M31, m.M33) : MathF.Atan2(-m.M13, m.M11);
        float z = isUpright ? MathF.Atan2(m.M12, m.M22) : 0;
        return new Vector3(x, y, z) / ToRadians;
    }
}
