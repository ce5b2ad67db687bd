using System.Diagnostics.CodeAnalysis;

namespace Framework;

/// <summary>
/// Base class of yes/no questions about the game on a given day. Content writes one as
/// <c>{ "kind": "SeasonCondition", "season": "Autumn" }</c>, as <c>true</c>, or as a list that must all hold.
/// </summary>
public abstract class Condition : Formula
{
    /// <summary>Whether the true/false result of this condition is inverted.</summary>
    public bool Not;

    /// <summary>
    /// Whether this condition, with everything nested in it, reports changes to the object that watches it.
    /// If false, that object keeps its first result until something else makes it evaluate again.
    /// </summary>
    public bool update = true;

    private protected override bool ReportsChanges => update;

    public static implicit operator Condition(bool value) => new ConstantValue { value = value };
    public static implicit operator Condition(Condition[] all) => new AndCondition { _conditions = all };

    public static implicit operator Condition(ScriptableToggle toggle) =>
        new ScriptableToggleCondition { scriptableToggle = toggle };

    /// <summary>
    /// Returns whether this condition is true today, inverted if its Not flag is set.
    /// </summary>
    public bool Evaluate() => Evaluate(Date.Today);

    /// <summary>
    /// Returns whether this condition is true on a date, inverted if its Not flag is set. A
    /// condition that reads the run's state counts as false, before inversion, while none is loaded.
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
    /// Returns the first condition of a kind among this one and those that it combines, or null. The kinds that only
    /// refer to a condition, or ask one about another day, are not searched.
    /// </summary>
    public T? Find<T>() where T : Condition => FindAll<T>().FirstOrDefault();

    /// <summary>Finds the first condition of a kind, as <see cref="Find"/> does.</summary>
    public bool TryFind<T>([NotNullWhen(true)] out T? result) where T : Condition =>
        (result = Find<T>()) is not null;

    /// <summary>
    /// Returns all conditions of a kind among this one and those that it combines, each before its own parts.
    /// </summary>
    public IEnumerable<T> FindAll<T>() where T : Condition
    {
        IEnumerable<T> inParts = this is CombinedCondition combined
            ? combined._conditions.SelectMany(static part => part.FindAll<T>())
            : [];
        return this is T match ? inParts.Prepend(match) : inParts;
    }

    /// <summary>
    /// Computes whether this condition is true on a date, before its Not flag is applied.
    /// </summary>
    protected abstract bool EvaluateNonNegated(Date date);
}
