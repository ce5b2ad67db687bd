using Engine;

namespace Game;

/// <summary>
/// A component that listens to a game-state condition or an on/off toggle for the component's whole life, also while
/// its object is inactive. A condition's changes arrive at the end of the frame, a toggle's at once.
/// </summary>
public class GenericConditionListener(Conditional conditional) : Component
{
    /// <summary>
    /// Called with the watched condition's true/false result when the component is created and at every change.
    /// </summary>
    public Action<bool>? OnValueChanged { get; init; }

    protected Conditional Conditional => conditional;

    protected override void OnCreated() => conditional.Setup(UpdateState);
    protected override void OnDestroyed() => conditional.Dispose();

    protected virtual void UpdateState(bool state) => OnValueChanged?.Invoke(state);
}
