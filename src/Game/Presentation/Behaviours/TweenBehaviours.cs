using System.Collections;
using System.Numerics;
using Engine;

namespace Game;

/// <summary>Plays named tweens of its object from the beginning whenever it is enabled.</summary>
public sealed class RestartAnimationOnEnable : Component, IContentComponent
{
    public required TweenAnimation tweens;

    /// <summary>The names of the tweens.</summary>
    [TweenName] public required string[] UIAnimations;

    protected override void OnEnabled()
    {
        foreach (string id in UIAnimations) tweens.Restart(id);
    }
}

/// <summary>
/// Puts a UI element back to where it began whenever it appears or disappears, and plays its tweens anew from there.
/// </summary>
[AttachesTo(typeof(UIObject))]
public sealed class ResetAnimatedPosition : Component, IContentComponent
{
    /// <summary>The names of the tweens.</summary>
    [TweenName] public required string[] anims;

    Vector2 rectStartPos;

    UIObject Rect => (UIObject)Object;

    protected override void OnCreated() => rectStartPos = Rect.Offset;

    protected override void OnEnabled()
    {
        Rect.Offset = rectStartPos;
        foreach (var tweens in Rect.Components.OfType<TweenAnimation>())
        {
            foreach (string id in anims) tweens.Rebuild(id)?.Play();
        }
    }

    protected override void OnDisabled() => Rect.Offset = rectStartPos;
}

/// <summary>
/// Moves its object by a random distance along each of its axes, and lets the clips of its animator begin at a random
/// phase.
/// </summary>
public sealed class AnimationOffset : Component, IContentComponent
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
        Object.Get<Animator>()?.SetCycleOffset(Rng.PresentationSource.NextFloat(0, MaxCycleOffset));
        RegenerateSeagulls();
    }

    float PickDistance() => Rng.PresentationSource.NextFloat(minOffset, maxOffset);
}

/// <summary>
/// Lets birds in the background fly their path after a while, in a new formation. The end of the path can restart it.
/// </summary>
public sealed class BackgroundSeagullController : Component, IContentComponent
{
    const int MinPauseSeconds = 8, MaxPauseSeconds = 39;

    public required TweenAnimation tweens;

    /// <summary>The name of the tween that moves the flock.</summary>
    [TweenName] public required string path;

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
        yield return new Seconds(Rng.PresentationSource.Next(MinPauseSeconds, MaxPauseSeconds + 1));
        tweens.Restart(path);
    }
}

/// <summary>Lets a camera rig begin a scene, and steps back behind all others after some seconds.</summary>
public sealed class SetCameraPriorityOnStart : Component, IContentComponent
{
    const int FirstPriority = 10, LaterPriority = -10;

    public required CameraRig vcam;

    /// <summary>Seconds of real time until the other rigs take over.</summary>
    public float delay = 2;

    protected override void OnEnabled() => StartCoroutine(StepBack());

    // Not before, because a cutscene camera on the same object takes its rig back when it is enabled.
    protected override void OnStarted() => vcam.Priority = FirstPriority;

    IEnumerator StepBack()
    {
        yield return new RealSeconds(delay);
        vcam.Priority = LaterPriority;
    }
}
