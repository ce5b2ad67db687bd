using System.Numerics;

namespace Engine;

/// <param name="Direction">Of length 1, so that distances along the ray are metres.</param>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 PointAt(float distance) => Origin + Direction * distance;
}
