using Engine;

namespace Game;

/// <summary>
/// A component that follows a condition or a toggle from its creation to its destruction, also while its object is
/// inactive. A condition's changes arrive at the end of the frame, a toggle's during the switch itself.
/// </summary>
public class GenericConditionListener(Conditional conditional) : Component
{
    /// <summary>Called with the condition's answer when the component is created and at every change.</summary>
    public Action<bool>? OnValueChanged { get; init; }

    protected override void OnCreated() => conditional.Setup(UpdateState);
    protected override void OnDestroyed() => conditional.Dispose();

    protected virtual void UpdateState(bool state) => OnValueChanged?.Invoke(state);
}
