using System.Numerics;

namespace Engine;

/// <summary>A blob shadow: a soft dark ellipse on the ground under an object.</summary>
/// <param name="Radius">The ellipse's radii along its own x and z axes, in metres.</param>
/// <param name="Yaw">Rotation about the vertical axis in radians, clockwise seen from above.</param>
public readonly record struct BlobShadow(Vector3 Position, Vector2 Radius, float Yaw);
