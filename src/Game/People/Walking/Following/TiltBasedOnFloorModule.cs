using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>A movement module that pitches a walker with the slope of the floor, as a wheelchair does.</summary>
public sealed class TiltBasedOnFloorModule : PathFollowerModule, IContentComponent
{
    const float MinLength = 0.00001f;

    /// <summary>Where the floor is probed, in metres in front of the walker.</summary>
    public float backwardsOffset = -0.1f, forwardOffset = 0.3f;

    public override Quaternion AdjustRotation(Quaternion rotation)
    {
        var forward = rotation.Rotate(Vector3.UnitZ).FlattenY();
        forward = forward.Length() > MinLength ? Vector3.Normalize(forward) : default;

        if (!FloorRaycaster.Raycast(Object, forward * forwardOffset, out var front)) return rotation;
        if (!FloorRaycaster.Raycast(Object, forward * backwardsOffset, out var back)) return rotation;
        return Rotations.LookAlong(front - back);
    }
}
