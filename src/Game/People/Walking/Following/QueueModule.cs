using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A movement module that slows a walker down behind another who faces the same way. It looks only straight ahead;
/// where paths cross or merge, use a <see cref="RightOfWayModule"/>.
/// </summary>
public sealed class QueueModule : PathFollowerModule, IContentComponent
{
    /// <summary>The layers of the colliders that the walker looks out for, one bit for each.</summary>
    public uint layerMask = CollisionWorld.AllLayers;

    /// <summary>How far ahead the walker looks, in metres.</summary>
    public float raycastDistance = 1;

    /// <summary>The factor on the walker's speed, by the distance in metres to the person ahead.</summary>
    public required Curve speedOverDistanceCurve;

    QueueModule? personAhead;
    Vector3 heading;

    /// <summary>Returns the dot product of a direction with the one in which the walker goes.</summary>
    public float DotProduct(Vector3 direction) => Vector3.Dot(direction, heading);

    public override float AdjustSpeed(float speed)
    {
        if (!personAhead.Exists()) return speed;

        float alignment = Math.Clamp(personAhead.DotProduct(heading), 0, 1);
        float distance = Vector3.Distance(Object.Position, personAhead.Object.Position);
        return speed * (1 - alignment * (1 - speedOverDistanceCurve.Evaluate(distance)));
    }

    public override Quaternion AdjustRotation(Quaternion rotation)
    {
        heading = rotation.Rotate(Vector3.UnitZ);
        return rotation;
    }

    protected override void OnEnabled() => heading = Object.Forward;

    protected override void OnFixedUpdate()
    {
        var ray = new Ray(Object.Position + Vector3.UnitY, heading);
        bool hasHit = CollisionWorld.Raycast(ray, out var hit, raycastDistance, layerMask);
        personAhead = hasHit && hit.Collider.Object != Object ? hit.Collider.Object.Get<QueueModule>() : null;
    }
}
