using System.Numerics;

namespace Engine;

/// <summary>A named position and heading in a place, in world space, at which the game puts an object.</summary>
public sealed record Marker(Vector3 Position, Quaternion Rotation);
