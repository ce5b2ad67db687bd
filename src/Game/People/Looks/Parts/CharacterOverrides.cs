using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>Makes the character who has this body part walk or browse with other animation clips.</summary>
public sealed class CharacterAnimationOverride : CharacterPart
{
    public ClipName? overrideWalkClip;
    public ClipName? overrideBrowseClip;

    public override void Init(CharacterVisualization visualization, BodyPartInstance part)
    {
        if (overrideWalkClip is { } walk) visualization.Character.SetWalkAnimation(walk.Clip);
        if (overrideBrowseClip is { } browse) visualization.Character.SetBrowseAnimation(browse.Clip);
    }
}

/// <summary>Replaces any animation clips of the character who has this body part.</summary>
public sealed class CharacterAnimatorOverride : CharacterPart
{
    /// <summary>The new clips, by those that they replace.</summary>
    public Dictionary<ClipName, ClipName> animatorOverrideController = [];

    public override void Init(CharacterVisualization visualization, BodyPartInstance part) =>
        visualization.Character.SetAnimator(animatorOverrideController);
}

/// <summary>
/// Makes a character roll instead of walk. The wheels turn on the bones of the toes, which no shoe uses. The whole body
/// tilts with the floor, the feet ignore it, and a visitor neither ducks nor leans into a slope.
/// </summary>
public sealed class WheelchairVisitorOverride : CharacterPart
{
    /// <summary>The sound of the wheels, which is heard instead of steps, or null for steps.</summary>
    public AudioEffect? sound;

    RollingBone[] wheels = [];

    public override void Init(CharacterVisualization visualization, BodyPartInstance part)
    {
        var animator = visualization.Body.Animator;
        wheels = [new(animator, "toeL"), new(animator, "toeR")];
        if (Object.GetInParents<PathFollower>() is not { } follower) return;

        var walker = follower.Object;
        Component[] gaits =
        [
            .. walker.GetAll<FootIK>(),
            .. walker.GetAll<DuckOnCollision>(),
            .. walker.GetAll<SetAnimationLayerOnSlope>(),
        ];
        foreach (var gait in gaits) gait.Enabled = false;
        if (sound is not null) walker.Add(new FootStepSource(sound));

        var tilt = new TiltBasedOnFloorModule();
        walker.Add(tilt);
        follower.AddModule(tilt);
    }

    protected override void OnLateUpdate()
    {
        foreach (var wheel in wheels) wheel.Roll();
    }

    /// <summary>A bone that turns a wheel as far as it rolls, also when the character turns on the spot.</summary>
    sealed class RollingBone(Animator animator, string boneName)
    {
        const float Radius = 0.27f;             // metres

        readonly int bone = Skeleton.IndexOf(boneName);
        Vector3 hub;
        float angle;                            // radians

        public void Roll()
        {
            var lastHub = hub;
            hub = animator.BoneToWorld(bone).Translation;
            float distance = Vector3.Dot(hub - lastHub, animator.Object.Forward);
            if (distance == 0) return;

            angle = (angle + distance / Radius) % MathF.Tau;
            animator.SetBoneRotation(bone, Quaternion.CreateFromAxisAngle(Vector3.UnitX, angle));
        }
    }
}
