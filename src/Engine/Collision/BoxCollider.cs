using System.Numerics;

namespace Engine;

public sealed class BoxCollider : Collider
{
    public Vector3 Size { get; set => SetShapeField(ref field, value); } = Vector3.One;

    public override Bounds LocalBounds => new(Centre - Size / 2, Centre + Size / 2);

    private protected override float RaycastLocal(Vector3 origin, Vector3 direction, out Vector3 normal)
    {
        float distance = LocalBounds.RayEntryDistance(origin, direction);
        var place = (origin + direction * distance - Centre) / Size;            // on the surface one part is half, the others are less
        var reach = Vector3.Abs(place);
        normal = reach.X >= reach.Y && reach.X >= reach.Z ? Vector3.UnitX * MathF.Sign(place.X)
            : reach.Y >= reach.Z ? Vector3.UnitY * MathF.Sign(place.Y)
            : Vector3.UnitZ * MathF.Sign(place.Z);
        return distance;
    }

    private protected override Vector3 ClosestPointLocal(Vector3 point) => Vector3.Clamp(point, Centre - Size / 2, Centre + Size / 2);
}
