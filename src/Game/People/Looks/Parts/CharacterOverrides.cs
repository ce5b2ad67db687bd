using Engine;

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
    /// <summary>The new clips, by the names of the clips that they replace.</summary>
    public Dictionary<string, ClipName> animatorOverrideController = [];

    public override void Init(CharacterVisualization visualization, BodyPartInstance part) =>
        visualization.Character.SetAnimator(animatorOverrideController);
}

/// <summary>
/// Makes a visitor roll instead of walk: the whole body tilts with the floor, the feet ignore it, and the visitor
/// neither ducks nor leans into a slope.
/// </summary>
public sealed class WheelchairVisitorOverride : CharacterPart
{
    public override void Init(CharacterVisualization visualization, BodyPartInstance part)
    {
        if (Object.GetInParents<PathFollower>() is not { } follower) return;

        var walker = follower.Object;
        Component[] gaits =
        [
            .. walker.GetAll<FootIK>(),
            .. walker.GetAll<DuckOnCollision>(),
            .. walker.GetAll<SetAnimationLayerOnSlope>(),
        ];
        foreach (var gait in gaits) gait.Enabled = false;

        var tilt = new TiltBasedOnFloorModule();
        walker.Add(tilt);
        follower.AddModule(tilt);
    }
}
