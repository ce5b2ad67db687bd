using System.Numerics;

namespace Engine;

/// <summary>Keeps its object on a bone of the figure that it is part of: a bag on the back, a bubble over the head.</summary>
public sealed class BoneAttachment(string bone) : Component
{
    readonly int bone = Skeleton.IndexOf(bone);
    Animator? animator;

    /// <summary>From the joint, in the directions of the bone.</summary>
    public Vector3 Offset { get; set; }

    protected override void OnEnabled()
    {
        for (var it = Object; animator is null && it is not null; it = it.Parent) animator = it.Get<Animator>();
        animator?.Attach(this);
    }

    protected override void OnDisabled()
    {
        animator?.Detach(this);
        animator = null;
    }

    internal void Follow()
    {
        var place = animator!.BoneToWorld(bone);
        Object.Position = Vector3.Transform(Offset, place);
        if (Matrix4x4.Decompose(place, out _, out var turn, out _)) Object.Rotation = turn;
    }
}
