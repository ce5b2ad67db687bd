using Engine;

namespace Framework;

/// <summary>A component that plays one of several named frame-by-frame animations on a UI image.</summary>
public sealed class SpriteAnimator(Image image) : Component
{
    public bool playFirstAnimationOnStart;
    public SpriteAnimation[] _spriteAnimations = [];

    /// <summary>The component to refresh when the picture changes, or null if all of the image can be hit.</summary>
    public SetAlphaHitThreshold? _alphaHitThreshold;

    /// <summary>The animation that is playing or was played last, or null.</summary>
    public Tween? currentAnimation { get; private set; }

    /// <summary>Plays the animation with a name, after finishing the current one.</summary>
    public void Play(string name)
    {
        Stop();
        currentAnimation = GetAnimation(name)?.Play(image, _alphaHitThreshold) ?? currentAnimation;
    }

    /// <summary>Plays the animation with a name backwards, after finishing the current one.</summary>
    public void PlayBackwards(string name)
    {
        Stop();
        currentAnimation = GetAnimation(name)?.PlayBackwards(image, _alphaHitThreshold) ?? currentAnimation;
    }

    /// <summary>Holds the current animation at the picture that it shows.</summary>
    public void Pause() => currentAnimation?.Stop();

    /// <summary>Jumps to the end of the current animation.</summary>
    public void Stop()
    {
        if (currentAnimation is { IsDone: false }) currentAnimation.Finish();
    }

    /// <summary>Stops, and shows the first picture of the last animation that has any.</summary>
    public void ResetAnimation()
    {
        Stop();
        foreach (var animation in _spriteAnimations) animation.ResetAnimation(image, _alphaHitThreshold);
    }

    /// <summary>Returns the last animation with a name. An unknown name is logged.</summary>
    public SpriteAnimation? GetAnimation(string name)
    {
        var animation = Array.FindLast(_spriteAnimations, candidate => candidate.name == name);
        if (animation is null) Log.Message($"{name}, is not an animation on {Object.Name}");
        return animation;
    }

    protected override void OnStarted()
    {
        if (playFirstAnimationOnStart && _spriteAnimations is [var first, ..])
            currentAnimation = first.Play(image, _alphaHitThreshold);
    }

    protected override void OnDisabled()
    {
        if (image.Exists()) ResetAnimation();
    }
}
