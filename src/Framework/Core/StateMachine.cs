namespace Framework;

/// <summary>
/// One state of a <see cref="StateMachine"/>, with a callback for entering it and one for every update.
/// </summary>
public sealed class State(Action? start, Action? update = null)
{
    /// <summary>Chooses the state that follows this one when the state machine advances.</summary>
    public Func<State?>? Next { get; set; }

    /// <summary>Chooses the state that the state machine returns to when it steps back from this one.</summary>
    public Func<State?>? Previous { get; set; }

    public void Start() => start?.Invoke();
    public void Update() => update?.Invoke();
}

/// <summary>Base class of finite state machines. The owner calls <see cref="Update"/> once a frame.</summary>
public abstract class StateMachine
{
    public State? currentState { get; private set; }

    /// <summary>Puts the state machine into its initial state.</summary>
    public abstract void Start();

    public void Update() => currentState?.Update();

    /// <summary>Makes a state the machine's current one and runs that state's start callback.</summary>
    public void SetState(State? state)
    {
        currentState = state;
        state?.Start();
    }

    /// <summary>Moves the state machine to the current state's successor, or to no state if there is none.</summary>
    public void AdvanceState() => SetState(currentState?.Next?.Invoke());

    /// <summary>Moves the state machine to the current state's predecessor, or to no state if there is none.</summary>
    public void PreviousState() => SetState(currentState?.Previous?.Invoke());
}
