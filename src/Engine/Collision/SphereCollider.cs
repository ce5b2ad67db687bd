using System.Numerics;

namespace Engine;

public sealed class SphereCollider : Collider
{
    public float Radius { get; set => SetShapeField(ref field, value); } = 0.5f;

    public override Bounds LocalBounds => new(Centre - new Vector3(Radius), Centre + new Vector3(Radius));

    private protected override float RaycastLocal(Vector3 origin, Vector3 direction, out Vector3 normal)
    {
        float distance = Enter(origin - Centre, direction, Radius);
        normal = origin + direction * distance - Centre;
        return distance;
    }

    private protected override Vector3 ClosestPointLocal(Vector3 point) => Closest(point, Centre, Radius);

    /// <summary>For a sphere about the origin.</summary>
    internal static float Enter(Vector3 origin, Vector3 direction, float radius)
    {
        float a = direction.LengthSquared(), b = Vector3.Dot(origin, direction), c = origin.LengthSquared() - radius * radius;
        float root = b * b - a * c;
        return root < 0 ? float.PositiveInfinity : (-b - MathF.Sqrt(root)) / a;
    }

    internal static Vector3 Closest(Vector3 point, Vector3 centre, float radius)
    {
        var way = point - centre;
        float length = way.Length();
        return length <= radius ? point : centre + way * (radius / length);
    }
}
