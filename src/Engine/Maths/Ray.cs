using System.Numerics;

namespace Engine;

/// <summary>A ray in 3D space. Its direction must be normalized, so that distances along it are metres.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 PointAt(float distance) => Origin + Direction * distance;
}
