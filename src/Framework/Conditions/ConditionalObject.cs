using Engine;

namespace Framework;

/// <summary>
/// A component that keeps its scene object active exactly while a condition holds or a toggle is on, and can do the
/// same, or the opposite, for other objects.
/// </summary>
public sealed class ConditionalObject : GenericConditionListener, IContentComponent
{
    public ConditionalObject() : this(new()) { }

    public ConditionalObject(Conditional conditional) : base(conditional) => controlSelf = true;

    /// <summary>Other objects that are active exactly while the condition holds.</summary>
    public SceneObject[] showIf { get; init; } = [];

    /// <summary>Other objects that are active exactly while the condition does not hold.</summary>
    public SceneObject[] showIfNot { get; init; } = [];

    protected override void UpdateState(bool state)
    {
        foreach (var other in showIf) other.Alive?.Active = state;
        foreach (var other in showIfNot) other.Alive?.Active = !state;
        base.UpdateState(state);
    }
}
