using Engine;

namespace Game;

/// <summary>Walks a prop along a path, once or to and fro. Needs a <see cref="PathFollower"/> on its object.</summary>
public sealed class GenericPathFollowerController : Component
{
    public WalkPath? pathToFollow;
    public FollowBehaviour followBehaviour;

    PathFollower? follower;
    bool isGoingForwards = true;

    /// <summary>Raised in every frame that the prop spends at the end of its path, with <c>EventOnEnd</c>.</summary>
    public event Action? onEndOfPath;

    protected override void OnStarted()
    {
        if (pathToFollow is null) return;

        follower = Object.Get<PathFollower>()!;
        follower.SetPath(pathToFollow);
    }

    protected override void OnUpdate()
    {
        if (follower is null) return;

        if (followBehaviour == FollowBehaviour.Loop) WalkToAndFro(follower);
        else WalkToEnd(follower);
    }

    void WalkToEnd(PathFollower walker)
    {
        walker.UpdateDistanceTravelled();
        walker.FollowPath();
        if (!walker.AtEndOfPath) return;

        if (followBehaviour == FollowBehaviour.DestroyOnEnd) Object.Destroy();
        else onEndOfPath.InvokeSafely(this);
    }

    void WalkToAndFro(PathFollower walker)
    {
        if (walker.InTransition) return;

        if (isGoingForwards)
        {
            walker.UpdateDistanceTravelled();
            if (walker.AtEndOfPath) walker.Turn(180, Reverse);
            else walker.FollowPath();
        }
        else
        {
            walker.UpdateDistanceTravelledBackwards();
            if (walker.AtStartOfPath) walker.Turn(0, Reverse);
            else walker.FollowPathBackwards();
        }
    }

    void Reverse() => isGoingForwards = !isGoingForwards;
}

/// <summary>What a walking prop does at the end of its path.</summary>
public enum FollowBehaviour { DestroyOnEnd, Loop, EventOnEnd }
