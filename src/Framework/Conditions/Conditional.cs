using Engine;

namespace Framework;

/// <summary>
/// Watches a true/false condition on the game's state. Once set up, it caches the result and notifies listeners when
/// the result changes; before that, it evaluates on demand. Today's result is false while no run is loaded.
/// </summary>
public sealed class Conditional : FormulaHolder, IBelongsToAsset, IUpdatable
{
    public Condition condition = true;

    /// <summary>
    /// Whether a change in the game's state re-evaluates the watched condition at once, not at the end of the frame.
    /// </summary>
    public bool updateImmediately;

    bool currentState;
    bool? announcedState;           // the result that the listeners were last called with

    /// <summary>
    /// Raised with the watched condition's true/false result after every evaluation, whether or not it changed. The
    /// listeners stay when watching ends.
    /// </summary>
    public event Action<bool>? onEvaluated;

    /// <summary>
    /// Raised with the watched condition's true/false result when watching starts and whenever the result changes.
    /// </summary>
    public event Action<bool>? onValueChanged;

    /// <summary>
    /// The object that log messages name as the owner of a condition: its asset, or else its first listener.
    /// </summary>
    public object? Owner { get; set; }

    public bool IsSetup => WatchedFormula is not null;

    public static implicit operator Conditional(Condition condition) => new() { condition = condition };

    /// <summary>
    /// Converts a toggle asset to a watched condition whose listeners are notified as soon as the toggle
    /// switches, not at the end of the frame.
    /// </summary>
    public static implicit operator Conditional(ScriptableToggle toggle) =>
        new() { condition = toggle, updateImmediately = true };

    /// <summary>
    /// Returns whether the condition is true: the cached result while it is being watched, otherwise a fresh
    /// result for today.
    /// </summary>
    public bool Evaluate() => IsSetup ? currentState : EvaluateRecalculating();

    /// <summary>
    /// Evaluates the condition for today, without reading or updating the cached result.
    /// </summary>
    public bool EvaluateRecalculating() => GameState.IsSetup && EvaluateWithParameters(Date.Today);

    /// <summary>
    /// Evaluates the condition for any date, as calendars and forecasts need. An exception is logged
    /// and gives false.
    /// </summary>
    public bool EvaluateWithParameters(Date date)
    {
        try
        {
            return ((Condition?)WatchedFormula ?? condition).Evaluate(date);
        }
        catch (Exception error)
        {
            Log.Exception(this, error);
            return false;
        }
    }

    /// <summary>
    /// Starts watching the condition and calls the listener at once with its current result. Does nothing if
    /// it is already being watched.
    /// </summary>
    public void Setup(Action<bool>? listener = null)
    {
        if (IsSetup) return;

        Owner ??= listener?.Target;
        Watch(condition);
        currentState = EvaluateRecalculating();
        announcedState = null;

        onValueChanged += listener;
        UpdateCallbacks();
    }

    public override void Dispose()
    {
        if (!IsSetup) return;

        base.Dispose();
        onValueChanged = null;
    }

    /// <summary>
    /// Re-evaluates the watched condition now and notifies the listeners if its result changed.
    /// </summary>
    public void UpdateCondition()
    {
        if (TryUpdateState()) UpdateCallbacks();
    }

    public override string ToString() =>
        Owner is null ? condition.GetType().Name : $"{condition.GetType().Name} of {Owner}";

    /// <summary>
    /// Returns a copy of this condition watcher with the same condition and settings, which is not yet watching.
    /// </summary>
    public Conditional CopyForHolder() =>
        new() { condition = condition, updateImmediately = updateImmediately, Owner = Owner };

    protected override void OnSourceChanged()
    {
        if (updateImmediately) UpdateCondition();
        else SetDirty();
    }

    protected override bool Reevaluate()
    {
        currentState = EvaluateRecalculating();
        return currentState != announcedState || onEvaluated is not null;
    }

    protected override void UpdateCallbacks()
    {
        onEvaluated.InvokeSafely(currentState, this);

        // Another condition's listener may have refreshed this one again since it changed.
        if (currentState == announcedState) return;
        announcedState = currentState;
        onValueChanged.InvokeSafely(currentState, this);
    }

    // A conditional in a field of a formula is set up and disposed with that formula.
    void IUpdatable.Setup(Action changed)
    {
        if (IsSetup) throw new InvalidOperationException($"{this} already has a holder");
        Setup(changed.IgnoreArgument);
    }

    void IUpdatable.Dispose(Action changed) => Dispose();
}
