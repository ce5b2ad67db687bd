using System.Numerics;

namespace Engine;

/// <summary>
/// A snapshot of what a perspective camera sees: its pose, lens and resolution. Usable on any thread, and for views
/// that no camera has taken yet.
/// </summary>
/// <param name="HalfViewSize">Half the width and height of the view in metres, at a distance of one metre.</param>
/// <param name="PixelSize">The size of the image in pixels.</param>
public readonly record struct Viewpoint(Vector3 Position, Quaternion Rotation, Vector2 HalfViewSize, Vector2 PixelSize)
{
    /// <summary>Returns the ray through a viewport position, from (0, 0) at the bottom left to (1, 1).</summary>
    public Ray GetRay(Vector2 viewportPosition)
    {
        var direction = new Vector3((viewportPosition * 2 - Vector2.One) * HalfViewSize, 1);
        return new(Position, Vector3.Normalize(Rotation.Rotate(direction)));
    }

    /// <summary>
    /// Projects a world position to viewport coordinates. The result's z is the depth in metres, which is negative
    /// behind the viewpoint.
    /// </summary>
    public Vector3 ToViewport(Vector3 worldPosition)
    {
        var local = Quaternion.Conjugate(Rotation).Rotate(worldPosition - Position);
        return new(local.AsVector2() / (HalfViewSize * local.Z * 2) + new Vector2(0.5f), local.Z);
    }
}
