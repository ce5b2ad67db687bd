using Engine;

namespace Game;

/// <summary>Keeps a capsule collider reaching from a character's feet up to the head, checking now and then.</summary>
public sealed class ColliderHeightAdjust(CapsuleCollider capsuleCollider, Animator animator) : Component
{
    const float Tolerance = 0.001f;             // metres

    /// <summary>The seconds between two measurements.</summary>
    public float updateInterval = 1;

    /// <summary>The bone up to which the capsule reaches.</summary>
    public string boneName = RigInfo.Head;

    /// <summary>How far the capsule reaches above the bone, in metres.</summary>
    public float headroom;

    float countdown;

    protected override void OnUpdate()
    {
        countdown -= Clock.Delta;
        if (countdown > 0) return;

        countdown += updateInterval;
        float height = animator.BoneToWorld(Skeleton.IndexOf(boneName)).Translation.Y - Object.Position.Y + headroom;
        if (MathF.Abs(capsuleCollider.Height - height) <= Tolerance) return;

        capsuleCollider.Centre = capsuleCollider.Centre with { Y = height / 2 };
        capsuleCollider.Height = height;
    }
}
