using System.Numerics;

namespace Engine;

/// <summary>A sphere-shaped collider.</summary>
public sealed class SphereCollider : Collider, IContentComponent
{
    public float Radius { get; set => SetShapeField(ref field, value); } = 0.5f;

    public override Bounds LocalBounds => new(Centre - new Vector3(Radius), Centre + new Vector3(Radius));

    /// <summary>
    /// Intersects a ray with a sphere around the origin. Returns the entry distance in multiples of the direction:
    /// infinite for a miss, negative if the entry lies behind the ray's origin.
    /// </summary>
    internal static float RaycastSphere(Vector3 origin, Vector3 direction, float radius)
    {
        float a = direction.LengthSquared();
        float halfB = Vector3.Dot(origin, direction);
        float c = origin.LengthSquared() - radius * radius;
        float discriminant = halfB * halfB - a * c;
        return discriminant < 0 ? float.PositiveInfinity : (-halfB - MathF.Sqrt(discriminant)) / a;
    }

    /// <summary>Returns the point of a solid sphere that is closest to a given point.</summary>
    internal static Vector3 ClosestPointInSphere(Vector3 point, Vector3 centre, float radius)
    {
        var offset = point - centre;
        float distance = offset.Length();
        return distance <= radius ? point : centre + offset * (radius / distance);
    }

    protected override float RaycastLocal(Vector3 origin, Vector3 direction, out Vector3 normal)
    {
        float distance = RaycastSphere(origin - Centre, direction, Radius);
        normal = origin + direction * distance - Centre;
        return distance;
    }

    protected override Vector3 ClosestPointLocal(Vector3 point) => ClosestPointInSphere(point, Centre, Radius);
}
