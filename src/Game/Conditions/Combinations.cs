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

    public override void Setup(Action changed)
    {
        foreach (var condition in _conditions) condition.Setup(changed);
    }

    public override void Dispose(Action changed)
    {
        foreach (var condition in _conditions) condition.Dispose(changed);
    }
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
