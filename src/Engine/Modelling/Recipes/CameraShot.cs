using System.Numerics;

namespace Engine;

/// <summary>A named camera view of a place: the camera's position, its target and its field of view.</summary>
/// <param name="FieldOfView">The vertical field of view, in degrees.</param>
public sealed record CameraShot(string Name, Vector3 From, Vector3 To, float FieldOfView)
{
    public Quaternion Rotation => Rotations.LookAlong(To - From);

    /// <summary>The distance in metres from the camera to the point that it looks at.</summary>
    public float Distance => Vector3.Distance(From, To);
}
