using Engine;

namespace Game;

/// <summary>
/// Moves a prop or a person along a path, once or to and fro. The <see cref="PathFollowerModule"/>s of the same object
/// adjust the movement, in their order. After the end of its path, the object sets out again when this is enabled anew.
/// </summary>
public sealed class GenericPathFollowerController : Component, IContentComponent
{
    public required WalkPath pathToFollow;
    public FollowBehaviour followBehaviour;

    /// <summary>The speed in metres a second, before the modules adjust it.</summary>
    public float speed = 1;

    readonly PathFollower follower = new();
    bool isGoingForwards = true;

    /// <summary>Raised in every frame that the prop spends at the end of its path, with <c>EventOnEnd</c>.</summary>
    public event Action? onEndOfPath;

    protected override void OnCreated()
    {
        // People look along their forward axis, while the front of a model is behind it.
        if (Object is not Person) follower.turn = Rotations.FromDegrees(0, 180, 0);
        follower.SetSpeed(speed);
        follower.SetPath(pathToFollow);
        Object.Add(follower);
    }

    protected override void OnEnabled()
    {
        if (followBehaviour != FollowBehaviour.Loop && follower.AtEndOfPath) follower.SetPath(pathToFollow);
    }

    protected override void OnStarted()
    {
        foreach (var module in Object.Components.OfType<PathFollowerModule>()) follower.AddModule(module);
    }

    protected override void OnUpdate()
    {
        if (followBehaviour == FollowBehaviour.Loop) WalkToAndFro();
        else WalkToEnd();
    }

    void WalkToEnd()
    {
        follower.UpdateDistanceTravelled();
        follower.FollowPath();
        if (!follower.AtEndOfPath) return;

        if (followBehaviour == FollowBehaviour.DestroyOnEnd) Object.Destroy();
        else onEndOfPath.InvokeSafely(this);
    }

    void WalkToAndFro()
    {
        if (follower.InTransition) return;

        if (isGoingForwards)
        {
            follower.UpdateDistanceTravelled();
            if (follower.AtEndOfPath) follower.Turn(180, Reverse);
            else follower.FollowPath();
        }
        else
        {
            follower.UpdateDistanceTravelledBackwards();
            if (follower.AtStartOfPath) follower.Turn(0, Reverse);
            else follower.FollowPathBackwards();
        }
    }

    void Reverse() => isGoingForwards = !isGoingForwards;
}

/// <summary>What a walking prop does at the end of its path.</summary>
public enum FollowBehaviour { DestroyOnEnd, Loop, EventOnEnd }
