namespace Game;

/// <summary>Tells when its answer may have changed.</summary>
public interface IUpdatable
{
    /// <param name="changed">Called at every change of what the answer is made of.</param>
    void Setup(Action changed);

    /// <param name="changed">The same as at the set-up.</param>
    void Dispose(Action changed);
}

/// <summary>
/// A question about the game on some day, as content writes it: <c>{ "kind": "SeasonCondition", "seasons": ["Autumn"] }</c>,
/// <c>true</c>, or a list of conditions that must all hold.
/// </summary>
public abstract class Condition : IUpdatable
{
    public bool Not;                // turns the answer round

    public static implicit operator Condition(bool value) => new ConstantValue { value = value };
    public static implicit operator Condition(Condition[] all) => new AndCondition { _conditions = all };

    public bool Evaluate() => Evaluate(Date.Today);
    public bool Evaluate(Date date) => EvaluateNonNegated(date) != Not;

    protected abstract bool EvaluateNonNegated(Date date);

    public virtual void Setup(Action changed) { }
    public virtual void Dispose(Action changed) { }
}
