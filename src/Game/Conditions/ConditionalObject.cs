namespace Game;

/// <summary>A component that keeps its scene object active exactly while a condition holds or a toggle is on.</summary>
public sealed class ConditionalObject(Conditional conditional) : GenericConditionListener(conditional)
{
    /// <summary>Activates or deactivates the scene object again, as the condition says now.</summary>
    public void EvaluateAndApply() => UpdateState(Conditional.Evaluate());

    protected override void UpdateState(bool state)
    {
        Object.Active = state;
        base.UpdateState(state);
    }
}
