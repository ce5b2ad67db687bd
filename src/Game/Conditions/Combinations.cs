namespace Game;

public sealed class ConstantValue : Condition
{
    public bool value;

    protected override bool EvaluateNonNegated(Date date) => value;
}

/// <summary>Others, joined to one answer. Without any the answer is yes.</summary>
public abstract class CombinedCondition : Condition
{
    public Condition[] _conditions = [];

    protected override IEnumerable<IUpdatable> Sources => _conditions;
}

public sealed class AndCondition : CombinedCondition
{
    protected override bool EvaluateNonNegated(Date date)
    {
        foreach (var condition in _conditions)
            if (!condition.Evaluate(date)) return false;
        return true;
    }
}

public sealed class OrCondition : CombinedCondition
{
    protected override bool EvaluateNonNegated(Date date)
    {
        foreach (var condition in _conditions)
            if (condition.Evaluate(date)) return true;
        return _conditions.Length == 0;
    }
}

/// <summary>Compares two values.</summary>
public sealed class DynamicFloatCondition : Condition
{
    public DynamicFloat a = 1, b = 1;
    public CompareType _comparison;

    protected override IEnumerable<IUpdatable> Sources => [a, b];
    protected override bool EvaluateNonNegated(Date date) => Comparisons.Compare(_comparison, a.GetPercentage(date), b.GetPercentage(date));
}

/// <summary>For screens, which know what no content file can name.</summary>
/// <param name="sources">Those after whose changes the answer is asked for again.</param>
public sealed class FuncCondition(Func<bool> answer, params IUpdatable[] sources) : Condition
{
    protected override IEnumerable<IUpdatable> Sources => sources;
    protected override bool EvaluateNonNegated(Date date) => answer();
}
