using Engine;

namespace Game;

/// <summary>A condition with a name, asked from many places: <see cref="ScriptableCondition"/> refers to it.</summary>
public sealed class ScriptableConditionContainer : Asset, ISetupableAtom, IUpdatable
{
    public Condition condition = false;

    Conditional? conditional;

    event Action? onValueChanged;

    /// <summary>False until it is set up.</summary>
    public bool isTrue => conditional is not null && conditional.Evaluate();

    public bool EvaluateNonNegated(Date date) => date.IsToday ? isTrue : conditional is not null && conditional.EvaluateWithParameters(date);

    public void Setup()
    {
        conditional?.Dispose();
        conditional = new() { condition = condition, updateImmediately = true, Owner = this };
        conditional.Setup(_ => onValueChanged.InvokeSafely(this));
    }

    void IUpdatable.Setup(Action changed) => onValueChanged += changed;
    void IUpdatable.Dispose(Action changed) => onValueChanged -= changed;
}

/// <summary>Asks a condition that has a name of its own.</summary>
public sealed class ScriptableCondition : Condition
{
    [NoCycles] public required ScriptableConditionContainer conditionContainer;

    protected override IEnumerable<IUpdatable> Sources => [conditionContainer];
    protected override bool EvaluateNonNegated(Date date) => conditionContainer.EvaluateNonNegated(date);
}
