namespace Game;

/// <summary>
/// A movement module that tells a character's animator how fast the walk cycle must play. It changes no speed, and
/// belongs after the modules that do.
/// </summary>
public sealed class AnimatorSpeedModule(AnimatedCharacter character, PathFollower follower) : PathFollowerModule
{
    public const string WalkSpeedParameter = "walkSpeed";

    const float MinChange = 0.05f;
    const float MinBaseSpeed = 0.01f;

    float baseWalkSpeed = 1;
    float lastPlayBackSpeed = float.NegativeInfinity;

    /// <summary>Sets the follower's speed, and makes that the speed at which the walk cycle plays normally.</summary>
    public void Speed(float value)
    {
        baseWalkSpeed = value <= 0 ? MinBaseSpeed : value;
        follower.SetSpeed(baseWalkSpeed);
    }

    public override float AdjustSpeed(float speed)
    {
        float playback = speed / baseWalkSpeed;

        // However gently the walker stops, the legs must hear of it.
        bool hasStopped = playback == 0 && lastPlayBackSpeed != 0;
        bool hasChanged = hasStopped || MathF.Abs(playback - lastPlayBackSpeed) > MinChange;
        if (!hasChanged || character.animator is not { } animator) return speed;

        animator.Set(WalkSpeedParameter, playback);
        lastPlayBackSpeed = playback;
        return speed;
    }
}
