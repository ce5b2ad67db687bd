namespace Game;

/// <summary>
/// A question about the game on some day, as content writes it: <c>{ "kind": "SeasonCondition", "season": "Autumn" }</c>,
/// <c>true</c>, or a list of conditions that must all hold.
/// </summary>
public abstract class Condition : Formula
{
    public bool Not;                // turns the answer round

    public static implicit operator Condition(bool value) => new ConstantValue { value = value };
    public static implicit operator Condition(Condition[] all) => new AndCondition { _conditions = all };
    public static implicit operator Condition(ScriptableToggle toggle) => new ScriptableToggleCondition { scriptableToggle = toggle };

    public bool Evaluate() => Evaluate(Date.Today);
    public bool Evaluate(Date date) => EvaluateNonNegated(date) != Not;

    protected abstract bool EvaluateNonNegated(Date date);
}
