using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Pins a character's hand or foot to a target by inverse kinematics, and can move it there smoothly.
/// </summary>
public sealed class BodyPartIK : Component, IContentComponent
{
    public Limb limb;

    /// <summary>The object that the limb follows. Without one, the limb stays where it was last put.</summary>
    public SceneObject? target;

    /// <summary>How firmly the limb is pinned: from 0, which leaves it to the animation, to 1.</summary>
    public float weight;

    /// <summary>The speed of smooth moves in metres a second.</summary>
    public float transitionSpeed = 10;

    Vector3 currentPosition;
    Quaternion currentRotation = Quaternion.Identity;
    Tween? currentTransition;

    /// <summary>The animator of the limb's body; by default, the one at or below the object.</summary>
    public Animator? animator
    {
        get;
        set
        {
            field?.OnIKPass -= OnAnimatorIK;
            field = value;
            field?.OnIKPass += OnAnimatorIK;
        }
    }

    public bool isTransitioning => currentTransition is { IsDone: false };

    public void SetWeight(float newWeight) => weight = newWeight;
    public void SetTargetImmediate(SceneObject? newTarget) => target = newTarget;
    public void SetTargetSmooth(SceneObject newTarget) => TransitionTo(newTarget);
    public void SetTargetSmooth(Vector3 position) => TransitionTo(position);

    /// <summary>Moves the limb to where a target is now, and follows the target from then on.</summary>
    /// <param name="speed">In metres a second; negative for <see cref="transitionSpeed"/>.</param>
    public void TransitionTo(SceneObject newTarget, float speed = -1) => Move(newTarget.Position, speed, newTarget);

    /// <summary>Moves the limb to a world position, where it then stays.</summary>
    /// <param name="speed">In metres a second; negative for <see cref="transitionSpeed"/>.</param>
    public void TransitionTo(Vector3 position, float speed = -1) => Move(position, speed, null);

    protected override void OnCreated() => animator ??= Object.GetInChildren<Animator>();
    protected override void OnDestroyed() => animator = null;

    void Move(Vector3 destination, float speed, SceneObject? nextTarget)
    {
        var start = currentPosition;
        float seconds = Vector3.Distance(start, destination) / (speed < 0 ? transitionSpeed : speed);

        currentTransition?.Stop();
        currentTransition = Tween.Run(
            this,
            seconds,
            progress => currentPosition = Vector3.Lerp(start, destination, progress),
            usesScaledTime: true,
            done: () => target = nextTarget);
    }

    void OnAnimatorIK(InverseKinematics ik)
    {
        if (!IsRunning) return;

        if (!isTransitioning && target.Exists())
        {
            currentPosition = target.Position;
            currentRotation = target.Rotation;
        }

        // At weight 0 the goal is left to whoever else may have set it.
        if (weight > 0) ik[limb] = new(currentPosition, currentRotation, weight);
    }
}
