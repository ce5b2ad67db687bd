namespace Game;

/// <summary>One thing a <see cref="StateMachine"/> can be doing: what happens when it begins, and again and again after that.</summary>
public sealed class State(Action? start, Action? update = null)
{
    public Func<State?>? Next { get; set; }
    public Func<State?>? Previous { get; set; }

    public void Start() => start?.Invoke();
    public void Update() => update?.Invoke();
}

/// <summary>Is in one state at a time. Its owner calls <see cref="Update"/> once a frame.</summary>
public abstract class StateMachine
{
    public State? CurrentState { get; private set; }

    public abstract void Start();

    public void Update() => CurrentState?.Update();

    public void SetState(State? state)
    {
        CurrentState = state;
        state?.Start();
    }

    /// <summary>Where a state leads nowhere, the machine is in none.</summary>
    public void AdvanceState() => SetState(CurrentState?.Next?.Invoke());
    public void PreviousState() => SetState(CurrentState?.Previous?.Invoke());
}
