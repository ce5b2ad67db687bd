using System.Numerics;

namespace Engine;

/// <summary>A box-shaped collider, aligned with the axes of its object.</summary>
public sealed class BoxCollider : Collider, IContentComponent
{
    public Vector3 Size { get; set => SetShapeField(ref field, value); } = Vector3.One;

    public override Bounds LocalBounds => new(Centre - Size / 2, Centre + Size / 2);

    protected override float RaycastLocal(Vector3 origin, Vector3 direction, out Vector3 normal)
    {
        float distance = LocalBounds.RayEntryDistance(origin, direction);
        bool isHit = float.IsFinite(distance);
        normal = isHit ? GetFaceNormal((origin + direction * distance - Centre) / Size) : default;
        return distance;
    }

    protected override Vector3 ClosestPointLocal(Vector3 point) =>
        Vector3.Clamp(point, Centre - Size / 2, Centre + Size / 2);

    /// <summary>Returns the normal of the face on which a point on a cube around the origin lies.</summary>
    static Vector3 GetFaceNormal(Vector3 point)
    {
        var magnitude = Vector3.Abs(point);
        if (magnitude.X >= magnitude.Y && magnitude.X >= magnitude.Z) return Vector3.UnitX * MathF.Sign(point.X);
        if (magnitude.Y >= magnitude.Z) return Vector3.UnitY * MathF.Sign(point.Y);
        return Vector3.UnitZ * MathF.Sign(point.Z);
    }
}
