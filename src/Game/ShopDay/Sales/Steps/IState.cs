namespace Game;

/// <summary>
/// A state of a state machine that keeps no data of its own. Everything that changes is in the context, so one state
/// object can serve any number of machines at once.
/// </summary>
public interface IState<in T>
{
    /// <summary>Called when the state has become the context's current one.</summary>
    void StartState(T context) { }

    /// <summary>Called each time the context's owner advances its current state.</summary>
    void UpdateState(T context) { }
}
