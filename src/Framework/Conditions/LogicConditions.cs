namespace Framework;

/// <summary>A condition with a fixed answer, which content writes as <c>true</c> or <c>false</c>.</summary>
public sealed class ConstantValue : Condition
{
    public bool value;

    protected override IEnumerable<IUpdatable> Sources => [];

    protected override bool EvaluateNonNegated(Date date) => value;
}

/// <summary>Base class of conditions that combine a list of child conditions. An empty list holds.</summary>
public abstract class CombinedCondition : Condition
{
    public Condition[] _conditions = [];

    protected override IEnumerable<IUpdatable> Sources => _conditions;
}

/// <summary>A condition that holds when all of its child conditions hold.</summary>
public sealed class AndCondition : CombinedCondition
{
    protected override bool EvaluateNonNegated(Date date)
    {
        foreach (var condition in _conditions)
        {
            if (!condition.Evaluate(date)) return false;
        }

        return true;
    }
}

/// <summary>A condition that holds when any of its child conditions holds, or when it has no children.</summary>
public sealed class OrCondition : CombinedCondition
{
    protected override bool EvaluateNonNegated(Date date)
    {
        foreach (var condition in _conditions)
        {
            if (condition.Evaluate(date)) return true;
        }

        return _conditions.Length == 0;
    }
}

/// <summary>A condition that compares two numbers, each a constant or computed from the game's state.</summary>
public sealed class DynamicFloatCondition : Condition
{
    public DynamicFloat a = 1, b = 1;
    public CompareType _comparison;

    // The report at set-up lets a surrounding ConditionTrueSinceSetup notice a comparison that already holds.
    protected override IEnumerable<IUpdatable> Sources => [a, b, ChangeSource.AtSetup];

    protected override bool EvaluateNonNegated(Date date) =>
        Comparisons.Compare(_comparison, a.GetPercentage(date), b.GetPercentage(date));
}

/// <summary>
/// A condition that latches: it turns true when an inner condition reports a change and is true, and stays true for as
/// long as it is watched. An inner condition that is true from the start is not noticed until it reports a change.
/// </summary>
public sealed class ConditionTrueSinceSetup : Condition
{
    public required Condition condition;

    bool hasOccured;

    protected override IEnumerable<IUpdatable> Sources => [condition.When(TryLatch)];

    protected override bool EvaluateNonNegated(Date date) => hasOccured;

    bool TryLatch()
    {
        if (hasOccured) return false;

        hasOccured = condition.Evaluate();
        return hasOccured;
    }
}

/// <summary>
/// A true/false condition computed by a C# delegate, for UI screens that depend on state which content files cannot
/// refer to.
/// </summary>
/// <param name="sources">The change sources after whose notifications the function is called again.</param>
public sealed class FuncCondition(Func<bool> evaluate, params IUpdatable[] sources) : Condition
{
    protected override IEnumerable<IUpdatable> Sources => sources;

    protected override bool EvaluateNonNegated(Date date) => evaluate();
}
