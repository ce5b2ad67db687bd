using System.Numerics;

namespace Engine;

/// <summary>A rod with round ends.</summary>
public sealed class CapsuleCollider : Collider
{
    public float Radius { get; set => SetShapeField(ref field, value); } = 0.5f;

    /// <summary>Both ends included.</summary>
    public float Height { get; set => SetShapeField(ref field, value); } = 2;

    /// <summary>It lies along x (0), y (1) or z (2).</summary>
    public int Direction { get; set => SetShapeField(ref field, value); } = 1;

    public Vector3 Axis => Direction switch { 0 => Vector3.UnitX, 1 => Vector3.UnitY, _ => Vector3.UnitZ };

    public override Bounds LocalBounds
    {
        get
        {
            var half = Axis * HalfLine + new Vector3(Radius);
            return new(Centre - half, Centre + half);
        }
    }

    /// <summary>From the middle to the centre of either round end.</summary>
    float HalfLine => MathF.Max(Height / 2 - Radius, 0);

    private protected override float RaycastLocal(Vector3 origin, Vector3 direction, out Vector3 normal)
    {
        origin -= Centre;
        var end = Axis * HalfLine;
        float distance = IsInside(origin) ? -1 : Nearest(EnterSide(origin, direction), Nearest(
            SphereCollider.Enter(origin - end, direction, Radius), SphereCollider.Enter(origin + end, direction, Radius)));
        var point = origin + direction * distance;
        normal = point - OnLine(point);
        return distance;

        static float Nearest(float a, float b) => a < 0 ? b : b < 0 ? a : MathF.Min(a, b);
    }

    private protected override Vector3 ClosestPointLocal(Vector3 point) => SphereCollider.Closest(point, Centre + OnLine(point - Centre), Radius);

    /// <summary>The straight part: a circle, seen along the axis.</summary>
    float EnterSide(Vector3 origin, Vector3 direction)
    {
        var flat = Vector3.One - Axis;
        float distance = direction * flat == default ? float.PositiveInfinity : SphereCollider.Enter(origin * flat, direction * flat, Radius);
        return MathF.Abs(Vector3.Dot(origin + direction * distance, Axis)) <= HalfLine ? distance : float.PositiveInfinity;
    }

    bool IsInside(Vector3 point) => (point - OnLine(point)).LengthSquared() < Radius * Radius;
    Vector3 OnLine(Vector3 point) => Axis * Math.Clamp(Vector3.Dot(point, Axis), -HalfLine, HalfLine);
}
