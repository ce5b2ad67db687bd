using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>Places its object, such as the anchor of a bubble, at a bone of the character that carries it.</summary>
public sealed class SetToBonePositionOnEnable : Component
{
    const float DelaySeconds = 0.2f;            // unscaled; by then the character has its rig and pose

    static readonly Vector3 fallbackPosition = new(0, 2, 0);

    /// <summary>Whether the object is placed once, shortly after this component is enabled.</summary>
    public bool onEnable = true;

    /// <summary>Whether the object only takes the bone's height, and so does not sway with the character.</summary>
    public bool onlyUseHeight = true;

    /// <summary>Whether the object is placed in every frame.</summary>
    public bool onUpdate;

    public Vector3 headOffset = new(0, 0.05f, 0);
    public string boneNameToAnchorTo = RigInfo.HeadTop;

    SceneObject? bone;

    /// <summary>Places the object at the bone now. Does nothing if the character has no such bone.</summary>
    public void SetToBone()
    {
        bone ??= Object.GetInParents<BoneProvider>()?.GetBone(boneNameToAnchorTo);
        if (bone is not null) SetToTransform(bone);
    }

    /// <summary>Places the object at a target plus the offset, or 2 m above its parent if the target is gone.</summary>
    public void SetToTransform(SceneObject? target)
    {
        if (!target.Exists())
        {
            Log.Warning($"Did not find {boneNameToAnchorTo}.");
            Object.LocalPosition = fallbackPosition;
            return;
        }

        Object.Position = target.Position + headOffset;
        if (onlyUseHeight) Object.LocalPosition = headOffset with { Y = Object.LocalPosition.Y };
    }

    protected override void OnEnabled()
    {
        if (onEnable && !onUpdate) this.DoAfterRealtime(DelaySeconds, SetToBone);
    }

    protected override void OnLateUpdate()
    {
        if (onUpdate) SetToBone();
    }
}
