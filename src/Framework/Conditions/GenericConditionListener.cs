using Engine;

namespace Framework;

/// <summary>
/// A component that listens to a condition or a toggle for the component's whole life, also while its object is
/// inactive. A condition's changes arrive at the end of the frame, a toggle's at once.
/// </summary>
public class GenericConditionListener(Conditional conditional) : Component
{
    public Conditional conditional = conditional;

    /// <summary>Whether the component's own object is active exactly while the condition holds.</summary>
    public bool controlSelf { get; init; }

    /// <summary>
    /// Called if the watched condition holds: when the component is created, and whenever the condition comes true.
    /// </summary>
    public Action? onOn { get; init; }

    /// <summary>
    /// Called if the watched condition does not hold: when the component is created, and whenever it stops holding.
    /// </summary>
    public Action? onOff { get; init; }

    /// <summary>
    /// Called with the watched condition's true/false result when the component is created and at every change.
    /// </summary>
    public Action<bool>? onValueChanged { get; init; }

    /// <summary>Applies the condition's present result again, as at a change.</summary>
    public void EvaluateAndApply() => UpdateState(conditional.Evaluate());

    protected override void OnCreated() => conditional.Setup(UpdateState);
    protected override void OnDestroyed() => conditional.Dispose();

    /// <summary>Shows or hides the component's own object.</summary>
    protected virtual void Show(bool isShown) => Object.Active = isShown;

    protected virtual void UpdateState(bool state)
    {
        if (controlSelf) Show(state);
        (state ? onOn : onOff)?.Invoke();
        onValueChanged?.Invoke(state);
    }
}
