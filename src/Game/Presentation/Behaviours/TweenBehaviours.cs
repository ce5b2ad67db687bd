using System.Collections;
using System.Numerics;
using Engine;

namespace Game;

/// <summary>Plays named tweens of its object from the beginning whenever it is enabled.</summary>
public sealed class RestartAnimationOnEnable(params string[] UIAnimations) : Component
{
    protected override void OnEnabled()
    {
        foreach (string id in UIAnimations) Object.Get<TweenAnimation>()?.Get(id)?.Restart();
    }
}

/// <summary>
/// Puts a UI element back to where it began whenever it appears or disappears, and builds its tweens anew from there.
/// </summary>
public sealed class ResetAnimatedPosition(UIObject rect, params string[] anims) : Component
{
    readonly Vector2 rectStartPos = rect.Offset;

    protected override void OnEnabled()
    {
        rect.Offset = rectStartPos;
        foreach (string id in anims) rect.Get<TweenAnimation>()?.Rebuild(id);
    }

    protected override void OnDisabled() => rect.Offset = rectStartPos;
}

/// <summary>
/// Moves its object by a random distance along each of its axes, and lets the clips of its animator begin at a random
/// phase.
/// </summary>
public sealed class AnimationOffset : Component
{
    const float MaxCycleOffset = 0.2f;

    /// <summary>The range of the distances, in metres.</summary>
    public float minOffset = 1, maxOffset = 10;

    /// <summary>Moves the object from where it is now, so that the moves add up.</summary>
    public void RegenerateSeagulls()
    {
        var offset = new Vector3(PickDistance(), PickDistance(), PickDistance());
        Object.LocalPosition += Object.LocalRotation.Rotate(offset);
    }

    protected override void OnStarted()
    {
        Object.Get<Animator>()?.SetCycleOffset(Rng.Float(0, MaxCycleOffset));
        RegenerateSeagulls();
    }

    float PickDistance() => Rng.Float(minOffset, maxOffset);
}

/// <summary>
/// Lets birds in the background fly their path after a while, in a new formation. The end of the path can restart it.
/// </summary>
/// <param name="path">The name of the tween that moves the flock.</param>
public sealed class BackgroundSeagullController(string path) : Component
{
    const int MinPauseSeconds = 8, MaxPauseSeconds = 39;

    /// <summary>Puts the birds into another formation, and lets them wait and fly again.</summary>
    public void Restart()
    {
        StopCoroutines();
        StartCoroutine(Fly());
    }

    protected override void OnStarted() => Restart();

    IEnumerator Fly()
    {
        foreach (var bird in Object.GetAll<AnimationOffset>(activeOnly: true)) bird.RegenerateSeagulls();
        yield return new Seconds(Rng.Int(MinPauseSeconds, MaxPauseSeconds + 1));
        Object.Get<TweenAnimation>()?.Get(path)?.Restart();
    }
}

/// <summary>Lets a camera rig begin a scene, and steps back behind all others after some seconds.</summary>
public sealed class SetCameraPriorityOnStart(CameraRig vcam) : Component
{
    const int FirstPriority = 10, LaterPriority = -10;

    /// <summary>Seconds of real time until the other rigs take over.</summary>
    public float delay = 2;

    protected override void OnCreated() => vcam.Priority = FirstPriority;

    protected override void OnEnabled() => StartCoroutine(StepBack());

    IEnumerator StepBack()
    {
        yield return new RealSeconds(delay);
        vcam.Priority = LaterPriority;
    }
}
