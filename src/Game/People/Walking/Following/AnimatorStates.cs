using Engine;

namespace Game;

/// <summary>Raises events when a layer of an animator enters or leaves a state.</summary>
public sealed class StateReciever(AnimationLayer layer, params StateReciever.Callback[] callbacks) : Component
{
    public enum State { Entry, Exit }

    protected override void OnEnabled() => layer.OnStateChanged += OnStateChanged;
    protected override void OnDisabled() => layer.OnStateChanged -= OnStateChanged;

    void OnStateChanged(string previous, string next)
    {
        foreach (var callback in callbacks) callback.InvokeIfMatch(previous, State.Exit);
        foreach (var callback in callbacks) callback.InvokeIfMatch(next, State.Entry);
    }

    /// <summary>What to do when a state of a name is entered or left.</summary>
    public sealed record Callback(string Name, State State, Action Event)
    {
        public void InvokeIfMatch(string name, State state)
        {
            if ((name, state) == (Name, State)) Event();
        }
    }
}

/// <summary>Sets a walker's speed for its clips: the faster they play, the faster it walks.</summary>
public sealed class SetSpeedBasedOnAnimation(PathFollower _follower, Animator? _animator) : Component
{
    public void Speed(float value) => _follower.SetSpeed(value * (_animator?.Speed ?? 1));
}
