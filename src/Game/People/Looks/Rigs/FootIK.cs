using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>Base class of the components that put a person's feet on the floor by inverse kinematics.</summary>
public abstract class FootIK(Person body) : Component
{
    const float RayStartHeight = 1;             // metres above the foot
    const float RayLength = 10;

    public float offsetY = 0.1f;

    /// <summary>The mask of the layers on which a foot can stand.</summary>
    public uint layerMask = FloorRaycaster.FloorLayerMask;

    protected Person Body => body;

    protected override void OnEnabled() => body.Animator.OnIKPass += OnAnimatorIK;
    protected override void OnDisabled() => body.Animator.OnIKPass -= OnAnimatorIK;

    /// <summary>Sets the goals of both feet. Called after the animation has posed the body.</summary>
    protected abstract void OnAnimatorIK(InverseKinematics ik);

    protected bool TryFindFloor(Vector3 foot, out RayHit hit)
    {
        var ray = new Ray(foot + Vector3.UnitY * RayStartHeight, -Vector3.UnitY);
        return CollisionWorld.Raycast(ray, out hit, RayLength, layerMask);
    }

    /// <summary>
    /// Returns the rotation of a foot that lies flat on the floor and points the way the person faces.
    /// </summary>
    protected Quaternion AlignWithFloor(RayHit hit) => Rotations.FromTo(Vector3.UnitY, hit.Normal) * Object.Rotation;

    /// <summary>Converts a world position to the space of the person's unscaled root object.</summary>
    protected Vector3 ToLocal(Vector3 position) =>
        Quaternion.Inverse(Object.Rotation).Rotate(position - Object.Position);
}
