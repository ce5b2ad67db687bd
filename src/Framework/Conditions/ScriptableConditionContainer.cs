using Engine;

namespace Framework;

/// <summary>
/// An asset that gives a condition a name, so that other content can share it through
/// <see cref="ScriptableCondition"/>. Only the asset evaluates the condition, so everything that refers to it gets the
/// same result.
/// </summary>
public sealed class ScriptableConditionContainer : Asset, ISetupableAtom, IUpdatable
{
    public Condition condition = false;

    Conditional? conditional;

    event Action? onValueChanged;

    /// <summary>
    /// Whether this asset's condition is true today. False until the asset is set up.
    /// </summary>
    public bool isTrue => conditional is not null && conditional.Evaluate();

    /// <summary>
    /// Returns whether this asset's condition is true on a date. False until the asset is set up.
    /// </summary>
    public bool EvaluateNonNegated(Date date)
    {
        if (conditional is null) return false;
        return date.IsToday ? conditional.Evaluate() : conditional.EvaluateWithParameters(date);
    }

    public void Setup()
    {
        conditional?.Dispose();
        conditional = new() { condition = condition, updateImmediately = true, Owner = this };
        conditional.Setup(_ => onValueChanged.InvokeSafely(this));
    }

    void IUpdatable.Setup(Action changed) => onValueChanged += changed;
    void IUpdatable.Dispose(Action changed) => onValueChanged -= changed;
}
