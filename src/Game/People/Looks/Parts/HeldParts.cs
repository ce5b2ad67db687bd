using System.Numerics;
using Engine;

namespace Game;

/// <summary>Hangs a body part with a rigid model on a bone. The part's object follows the bone too.</summary>
public sealed class ConstraintCharacterPart : CharacterPart, IValidatable
{
    /// <summary>The full name of the bone, such as "rig:RightHand", in any case.</summary>
    public required string boneName;

    string? Bone => Skeleton.Names.FirstOrDefault(name => name.Equals(boneName, StringComparison.OrdinalIgnoreCase));

    public override void Init(CharacterVisualization visualization, BodyPartInstance part)
    {
        part.Bone = Bone;
        Object.Add(new BoneAttachment(part.Bone!));
    }

    void IValidatable.Validate()
    {
        if (Bone is null)
            throw new ContentError($"there is no bone called '{boneName}'{Spelling.Suggest(boneName, Skeleton.Names)}");
    }
}

/// <summary>Base class of the body parts that a character grips, with hands placed by inverse kinematics.</summary>
public abstract class GrippedBodyPart : CharacterPart
{
    /// <summary>Where the left hand grips, relative to the part's object, or null to leave that hand alone.</summary>
    public Vector3? leftHand;

    /// <summary>Where the right hand grips, relative to the part's object, or null to leave that hand alone.</summary>
    public Vector3? rightHand;

    public float leftHandIkWeight = 1;
    public float rightHandIKWeight = 1;

    BodyPartIK? leftHandIK, rightHandIK;

    public override void Init(CharacterVisualization visualization, BodyPartInstance part)
    {
        var limbs = visualization.Character.BodyPartIks;
        leftHandIK = Bind(FindLimb(limbs, static ik => ik.limb == Limb.LeftHand), leftHand);
        rightHandIK = Bind(FindLimb(limbs, static ik => ik.limb == Limb.RightHand), rightHand);
    }

    /// <summary>Picks the component that moves a hand, in case the character has several for it.</summary>
    protected abstract BodyPartIK? FindLimb(List<BodyPartIK> limbs, Predicate<BodyPartIK> isWanted);

    protected void ApplyHandWeights()
    {
        leftHandIK?.SetWeight(leftHandIkWeight);
        rightHandIK?.SetWeight(rightHandIKWeight);
    }

    BodyPartIK? Bind(BodyPartIK? hand, Vector3? grip)
    {
        if (hand is null || grip is not { } position) return null;

        hand.SetTargetImmediate(Object.Add(new SceneObject($"{hand.limb}") { LocalPosition = position }));
        return hand;
    }
}

/// <summary>Puts a character's hands on a body part, such as the handle of a pram.</summary>
public sealed class HandIKBodyPart : GrippedBodyPart
{
    /// <summary>
    /// Whether the part sets the weights of the hands in every frame. Otherwise it only gives targets.
    /// </summary>
    public bool applyWeightsOnUpdate;

    protected override BodyPartIK? FindLimb(List<BodyPartIK> limbs, Predicate<BodyPartIK> isWanted) =>
        limbs.FindLast(isWanted);

    protected override void OnLateUpdate()
    {
        if (applyWeightsOnUpdate) ApplyHandWeights();
    }
}
