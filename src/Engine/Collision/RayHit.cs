using System.Numerics;

namespace Engine;

/// <summary>The result of a ray cast: the collider hit, and the hit's world position, normal and distance.</summary>
public readonly record struct RayHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);
