using System.ComponentModel.DataAnnotations;
using Engine;

namespace Game;

/// <summary>Offers motions of its object as named tweens, which follow game time.</summary>
public sealed class MotionTweens : TweenAnimation, IContentComponent
{
    /// <summary>The motions by their names. Each is relative to where the object was when it first appeared.</summary>
    public required Dictionary<string, MotionTween> motions;

    RestPose? rest;

    protected override void OnCreated()
    {
        foreach (var (id, motion) in motions) Factories[id] = () => Create(motion);
    }

    protected override void OnEnabled()
    {
        rest ??= new(Object);                   // before a tap or anything else moves it

        foreach (var (id, motion) in motions)
        {
            if (motion.playWhenEnabled) Restart(id);
        }
    }

    Tween Create(MotionTween tween)
    {
        var pose = rest ??= new(Object);        // calls can come before it has appeared
        return new(this, tween.seconds, progress => pose.Move(tween.motion, progress))
        {
            Ease = Easing.Linear,
            Delay = tween.delay,
            Loops = tween.loops ? Tween.Forever : 1,
            UsesScaledTime = true,
            OnStart = tween.onStart,
            OnDone = tween.onDone,
        };
    }
}

/// <summary>One motion that a <see cref="MotionTweens"/> offers.</summary>
public sealed class MotionTween
{
    public required PieceMotion motion;
    [Range(0.01, double.MaxValue)] public float seconds = 1;

    /// <summary>Seconds before the motion begins.</summary>
    public float delay;

    /// <summary>Whether the motion begins anew at its end, until it is stopped.</summary>
    public bool loops;

    /// <summary>Whether the motion plays from its beginning whenever the object appears.</summary>
    public bool playWhenEnabled;

    public Action? onStart, onDone;
}
