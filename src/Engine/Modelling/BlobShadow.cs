using System.Numerics;

namespace Engine;

/// <summary>
/// The shadow that an object casts on the ground around it: a soft dark ellipse or, where the graphics driver can draw
/// it, the soft shadow of a box of about the object's size.
/// </summary>
/// <param name="Radius">The ellipse's radii along its own x and z axes, in metres.</param>
/// <param name="Yaw">Rotation about the vertical axis in radians, clockwise seen from above.</param>
/// <param name="Height">The height of the object in metres.</param>
public readonly record struct BlobShadow(Vector3 Position, Vector2 Radius, float Yaw, float Height = 0);
