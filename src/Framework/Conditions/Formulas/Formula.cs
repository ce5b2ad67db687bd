using Engine;

namespace Framework;

/// <summary>
/// Base class of the expression trees that content writes to query the game: conditions, dynamic numbers and dynamic
/// colours. A new kind declares public fields for content to fill, lists its <see cref="Sources"/> and computes its
/// result. It may keep state in private fields, because every <see cref="FormulaHolder"/> works on a copy of its own.
/// It may read the run without checking for one: while none is loaded, its result is false, 0 or black.
/// </summary>
public abstract class Formula : IUpdatable, IBelongsToAsset
{
    IUpdatable[]? subscribedSources;

    /// <summary>
    /// The asset in which this expression (a condition or computed value) is written, for log messages.
    /// </summary>
    public object? Owner { get; set; }

    /// <summary>
    /// The inputs whose changes can change the result of this expression (a condition or computed value);
    /// empty if the result is fixed or its changes are never reported. Leaving out a field that is an
    /// <see cref="IUpdatable"/> throws at set-up, unless the field is marked with <see cref="NotASourceAttribute"/>.
    /// Read once for each watcher, and only while a run is loaded.
    /// </summary>
    protected abstract IEnumerable<IUpdatable> Sources { get; }

    /// <summary>
    /// Whether this expression (a condition or computed value) subscribes to changes of its inputs when
    /// something starts to watch it.
    /// </summary>
    private protected virtual bool ReportsChanges => true;

    public override string ToString() => Owner is null ? GetType().Name : $"{GetType().Name} of {Owner}";

    /// <summary>
    /// Returns a deep copy of this expression tree (a condition or computed value). The assets that it
    /// refers to are shared.
    /// </summary>
    public Formula CopyForHolder()
    {
        var copy = (Formula)MemberwiseClone();
        FormulaFields.ReplaceWithCopies(copy);
        return copy;
    }

    /// <summary>
    /// Called when something starts to watch this expression (a condition or computed value), before it
    /// subscribes to changes of its inputs.
    /// </summary>
    protected virtual void OnSetup() { }

    void IUpdatable.Setup(Action changed)
    {
        if (!ReportsChanges) return;
        if (subscribedSources is not null) throw new InvalidOperationException($"{this} already has a holder");

        IUpdatable[] sources = [.. Sources];
        FormulaFields.CheckAllAreListed(this, sources);
        subscribedSources = sources;

        OnSetup();
        foreach (var source in sources) source.Setup(changed);
    }

    void IUpdatable.Dispose(Action changed)
    {
        foreach (var source in subscribedSources ?? []) source.Dispose(changed);
        subscribedSources = null;
    }
}
