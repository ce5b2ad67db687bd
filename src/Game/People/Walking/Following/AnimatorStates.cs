using Engine;

namespace Game;

/// <summary>Raises events when clips of an animator begin and end, on any of its layers.</summary>
public sealed class StateReciever : Component, IContentComponent
{
    public enum State { Entry, Exit }

    public required Animator animator;
    public required Callback[] callbacks;

    protected override void OnEnabled()
    {
        foreach (var layer in animator.Layers) layer.OnStateChanged += OnStateChanged;
    }

    protected override void OnDisabled()
    {
        foreach (var layer in animator.Layers) layer.OnStateChanged -= OnStateChanged;
    }

    void OnStateChanged(string previous, string next)
    {
        foreach (var callback in callbacks) callback.InvokeIfMatch(previous, State.Exit);
        foreach (var callback in callbacks) callback.InvokeIfMatch(next, State.Entry);
    }

    /// <summary>What to do when the clip of a name begins or ends.</summary>
    public sealed class Callback
    {
        public required ClipName _tag;
        public State state;
        public required Action _event;

        public void InvokeIfMatch(string name, State changed)
        {
            if ((name, changed) == (_tag.Clip.Name, state)) _event();
        }
    }
}

/// <summary>Sets a walker's speed for its clips: the faster they play, the faster it walks.</summary>
public sealed class SetSpeedBasedOnAnimation : Component, IContentComponent
{
    public PathFollower? _follower;
    public Animator? _animator;

    public void Speed(float value)
    {
        _follower ??= Object.Get<PathFollower>();
        _follower?.SetSpeed(value * (_animator?.Speed ?? 1));
    }
}
