using System.Numerics;
using Engine;

namespace Game;

/// <summary>A trigger volume that changes the speed of walkers who have a <see cref="BoostModule"/>.</summary>
public sealed class BoostArea : Component, IContentComponent
{
    const float InsideDistanceSquared = 1e-10f;
    const float FarFactor = 500;                // carries a point well past the edge of any zone

    /// <summary>The trigger volume, at whose edge the zone has no effect yet.</summary>
    public required Collider softZone;

    /// <summary>The factor on the walker's speed or, with <see cref="overrideSpeed"/>, the speed itself.</summary>
    public float speedModifier;

    public bool overrideSpeed;

    /// <summary>The inner volume in which the zone has its full effect. Without one, all of the zone has.</summary>
    public Collider? deadZone;

    /// <summary>Returns the speed that a walker has in this zone at a world position.</summary>
    public float Apply(float speed, Vector3 position)
    {
        float intensity = Math.Clamp(GetIntensity(position), 0, 1);
        return float.Lerp(speed, overrideSpeed ? speedModifier : speed * speedModifier, intensity);
    }

    /// <summary>Returns the speed zone's strength at a point: 1 in the dead zone, falling to 0 at the edge.</summary>
    public float GetIntensity(Vector3 point)
    {
        if (deadZone is null) return 1;

        var nearestInDeadZone = deadZone.ClosestPoint(point);
        if (Vector3.DistanceSquared(nearestInDeadZone, point) < InsideDistanceSquared) return 1;
        if (Vector3.DistanceSquared(softZone.ClosestPoint(point), point) >= InsideDistanceSquared) return 0;

        var edge = softZone.ClosestPoint(nearestInDeadZone + (point - nearestInDeadZone) * FarFactor);
        return 1 - Vector3.Distance(point, nearestInDeadZone) / Vector3.Distance(edge, nearestInDeadZone);
    }

    protected override void OnCreated()
    {
        softZone.OnTriggerEntered += walker => walker.Object.Get<BoostModule>()?.SetBoost(this);
        softZone.OnTriggerExited += walker => walker.Object.Get<BoostModule>()?.RemoveBoost(this);
    }
}
