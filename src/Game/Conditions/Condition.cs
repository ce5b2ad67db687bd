namespace Game;

/// <summary>
/// Base class of yes/no questions about the game on a given day. Content writes one as
/// <c>{ "kind": "SeasonCondition", "season": "Autumn" }</c>, as <c>true</c>, or as a list that must all hold.
/// </summary>
public abstract class Condition : Formula
{
    /// <summary>Whether the true/false result of this game-state condition is inverted.</summary>
    public bool Not;

    /// <summary>
    /// Whether this game-state condition, with everything nested in it, reports changes to the object that watches it.
    /// If false, that object keeps its first result until something else makes it evaluate again.
    /// </summary>
    public bool update = true;

    private protected sealed override bool ReportsChanges => update;

    public static implicit operator Condition(bool value) => new ConstantValue { value = value };
    public static implicit operator Condition(Condition[] all) => new AndCondition { _conditions = all };

    public static implicit operator Condition(ScriptableToggle toggle) =>
        new ScriptableToggleCondition { scriptableToggle = toggle };

    /// <summary>
    /// Returns whether this game-state condition is true on the current in-game day, inverted if its Not flag is set.
    /// </summary>
    public bool Evaluate() => Evaluate(Date.Today);

    /// <summary>
    /// Returns whether this game-state condition is true on an in-game date, inverted if its Not flag is set. A
    /// condition that reads the playthrough's state counts as false, before inversion, while none is loaded.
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

    /// <summary>
    /// Computes whether this game-state condition is true on an in-game date, before its Not flag is applied.
    /// </summary>
    protected abstract bool EvaluateNonNegated(Date date);
}
