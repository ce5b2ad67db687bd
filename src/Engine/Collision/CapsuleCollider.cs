using System.Numerics;

namespace Engine;

/// <summary>A capsule-shaped collider: a cylinder with a hemisphere at each end.</summary>
public sealed class CapsuleCollider : Collider, IContentComponent
{
    public float Radius { get; set => SetShapeField(ref field, value); } = 0.5f;

    /// <summary>The total length of the capsule, including both hemispheres.</summary>
    public float Height { get; set => SetShapeField(ref field, value); } = 2;

    /// <summary>The index of the local axis along which the capsule lies: 0 for x, 1 for y, 2 for z.</summary>
    public int Direction { get; set => SetShapeField(ref field, value); } = 1;

    /// <summary>The unit vector along the capsule's length, in local space.</summary>
    public Vector3 Axis => Direction switch { 0 => Vector3.UnitX, 1 => Vector3.UnitY, _ => Vector3.UnitZ };

    public override Bounds LocalBounds
    {
        get
        {
            var extent = Axis * HalfSegment + new Vector3(Radius);
            return new(Centre - extent, Centre + extent);
        }
    }

    /// <summary>
    /// Fits an upright capsule around the rigid meshes below the collider's object. Skinned meshes do not count, and
    /// without any other the capsule stays as it is.
    /// </summary>
    public void FitToObject(SceneObject root)
    {
        if (!Matrix4x4.Invert(root.LocalToWorld, out var worldToLocal)) return;

        var bounds = root.Children
            .SelectMany(static child => child.GetAll<MeshRenderer>())
            .Aggregate(Bounds.Empty, static (bounds, renderer) => bounds.Including(renderer.Bounds));
        if (bounds.IsEmpty) return;

        bounds = bounds.Transform(worldToLocal);
        Centre = bounds.Centre;
        Height = bounds.Size.Y;
        Radius = new Vector2(bounds.Size.X, bounds.Size.Z).Length() / 2;
    }

    /// <summary>The distance from the capsule's centre to the centre of either hemisphere.</summary>
    float HalfSegment => MathF.Max(Height / 2 - Radius, 0);

    protected override float RaycastLocal(Vector3 origin, Vector3 direction, out Vector3 normal)
    {
        origin -= Centre;
        float distance = Contains(origin) ? -1 : RaycastFromOutside(origin, direction);

        var point = origin + direction * distance;
        normal = point - ClosestPointOnSegment(point);
        return distance;
    }

    protected override Vector3 ClosestPointLocal(Vector3 point) =>
        SphereCollider.ClosestPointInSphere(point, Centre + ClosestPointOnSegment(point - Centre), Radius);

    // The methods below take points relative to the capsule's centre.
    float RaycastFromOutside(Vector3 origin, Vector3 direction)
    {
        var end = Axis * HalfSegment;
        float toTop = SphereCollider.RaycastSphere(origin - end, direction, Radius);
        float toBottom = SphereCollider.RaycastSphere(origin + end, direction, Radius);
        return NearestAhead(RaycastCylinder(origin, direction), NearestAhead(toTop, toBottom));

        static float NearestAhead(float a, float b)
        {
            if (a < 0) return b;
            return b < 0 ? a : MathF.Min(a, b);
        }
    }

    float RaycastCylinder(Vector3 origin, Vector3 direction)
    {
        // Projected along its axis, the cylinder is a circle.
        var projection = Vector3.One - Axis;
        if (direction * projection == default) return float.PositiveInfinity;

        float distance = SphereCollider.RaycastSphere(origin * projection, direction * projection, Radius);
        float alongAxis = Vector3.Dot(origin + direction * distance, Axis);
        return MathF.Abs(alongAxis) <= HalfSegment ? distance : float.PositiveInfinity;
    }

    bool Contains(Vector3 point) => (point - ClosestPointOnSegment(point)).LengthSquared() < Radius * Radius;

    Vector3 ClosestPointOnSegment(Vector3 point) =>
        Axis * Math.Clamp(Vector3.Dot(point, Axis), -HalfSegment, HalfSegment);
}
