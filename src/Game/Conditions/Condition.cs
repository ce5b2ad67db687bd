namespace Game;

/// <summary>
/// Base class of yes/no questions about the game on a given day. Content writes one as
/// <c>{ "kind": "SeasonCondition", "season": "Autumn" }</c>, as <c>true</c>, or as a list that must all hold.
/// </summary>
public abstract class Condition : Formula
{
    /// <summary>Whether the condition's answer is negated.</summary>
    public bool Not;

    /// <summary>
    /// Whether the condition, with everything nested in it, reports changes to its holder. If false, the holder keeps
    /// the answer from its set-up until something else makes it evaluate again.
    /// </summary>
    public bool update = true;

    private protected sealed override bool ReportsChanges => update;

    public static implicit operator Condition(bool value) => new ConstantValue { value = value };
    public static implicit operator Condition(Condition[] all) => new AndCondition { _conditions = all };

    public static implicit operator Condition(ScriptableToggle toggle) =>
        new ScriptableToggleCondition { scriptableToggle = toggle };

    /// <summary>Returns whether the condition holds today, with its negation applied.</summary>
    public bool Evaluate() => Evaluate(Date.Today);

    /// <summary>
    /// Returns whether the condition holds on a date, with its negation applied. A kind that reads the run counts as
    /// false while no run is loaded.
    /// </summary>
    public bool Evaluate(Date date)
    {
        try
        {
            return EvaluateNonNegated(date) != Not;
        }
        catch (NoRunLoadedException)
        {
            return Not;
        }
    }

    /// <summary>Computes the answer of this kind of condition for a date, before negation.</summary>
    protected abstract bool EvaluateNonNegated(Date date);
}
