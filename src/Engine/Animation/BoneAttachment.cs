using System.Numerics;

namespace Engine;

/// <summary>
/// A component that makes its object follow a bone of the nearest animator on it or its parents, such as a bag on a
/// character's back or a speech bubble over the head.
/// </summary>
public sealed class BoneAttachment(string boneName) : Component
{
    readonly int bone = Skeleton.IndexOf(boneName);
    Animator? animator;

    /// <summary>The position of the attached object relative to the bone's joint, in the bone's local space.</summary>
    public Vector3 Offset { get; set; }

    protected override void OnEnabled()
    {
        for (var owner = Object; animator is null && owner is not null; owner = owner.Parent)
            animator = owner.Get<Animator>();
        if (animator is null) return;

        animator.Attach(this);
        if (animator.IsRunning) Follow();
    }

    protected override void OnDisabled()
    {
        animator?.Detach(this);
        animator = null;
    }

    /// <summary>Moves the attached object to its bone's current position and rotation.</summary>
    internal void Follow()
    {
        var boneToWorld = animator!.BoneToWorld(bone);
        Object.Position = Vector3.Transform(Offset, boneToWorld);
        if (Matrix4x4.Decompose(boneToWorld, out _, out var rotation, out _)) Object.Rotation = rotation;
    }
}
