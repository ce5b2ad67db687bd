using Engine;

namespace Framework;

/// <summary>
/// A component that sets its on/off switch to the result of a condition whenever it is enabled. The switch does not
/// follow later changes.
/// </summary>
public sealed class ToggleSynchronizer : Component, IContentComponent
{
    public required Conditional condition;

    protected override void OnEnabled() => Object.Get<Toggle>()?.IsOn = condition.Evaluate();
}
