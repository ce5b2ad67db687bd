using Engine;

namespace Game;

/// <summary>
/// A holder of a condition. Once set up, it caches the answer and notifies listeners when the answer changes; before
/// that, it evaluates on demand. Today's answer is false while no run is loaded.
/// </summary>
public sealed class Conditional : FormulaHolder, IBelongsToAsset, IUpdatable
{
    public Condition condition = true;

    /// <summary>Whether a reported change re-evaluates the condition at once, not at the end of the frame.</summary>
    public bool updateImmediately;

    bool currentState;

    /// <summary>Raised with the condition's answer at set-up and whenever the answer changes.</summary>
    public event Action<bool>? onValueChanged;

    /// <summary>The object that log messages name for the condition: its asset, or else its first listener.</summary>
    public object? Owner { get; set; }

    public bool IsSetup => WatchedFormula is not null;

    public static implicit operator Conditional(Condition condition) => new() { condition = condition };

    /// <summary>Wraps a toggle in a conditional whose listeners hear every switch during the switch itself.</summary>
    public static implicit operator Conditional(ScriptableToggle toggle) =>
        new() { condition = toggle, updateImmediately = true };

    /// <summary>Returns the condition's cached answer while set up, and a fresh answer for today otherwise.</summary>
    public bool Evaluate() => IsSetup ? currentState : EvaluateRecalculating();

    /// <summary>Evaluates the condition for today without reading or updating the cached answer.</summary>
    public bool EvaluateRecalculating() => GameState.IsSetup && EvaluateWithParameters(Date.Today);

    /// <summary>
    /// Evaluates the condition for any date, as calendars and forecasts need. An exception is logged and gives false.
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
    /// Starts watching the condition and calls the listener at once with the current answer. Does nothing if the
    /// conditional is already set up.
    /// </summary>
    public void Setup(Action<bool>? listener = null)
    {
        if (IsSetup) return;

        Owner ??= listener?.Target;
        Watch(condition);
        currentState = EvaluateRecalculating();

        onValueChanged += listener;
        UpdateCallbacks();
    }

    public override void Dispose()
    {
        if (!IsSetup) return;

        base.Dispose();
        onValueChanged = null;
    }

    /// <summary>Re-evaluates the condition now and notifies the listeners if the answer changed.</summary>
    public void UpdateCondition()
    {
        if (TryUpdateState()) UpdateCallbacks();
    }

    public override string ToString() =>
        Owner is null ? condition.GetType().Name : $"{condition.GetType().Name} of {Owner}";

    /// <summary>Returns a new conditional with the same condition and settings that is not set up.</summary>
    internal Conditional CopyForHolder() =>
        new() { condition = condition, updateImmediately = updateImmediately, Owner = Owner };

    protected override void OnSourceChanged()
    {
        if (updateImmediately) UpdateCondition();
        else SetDirty();
    }

    protected override bool Reevaluate()
    {
        bool previousState = currentState;
        currentState = EvaluateRecalculating();
        return currentState != previousState;
    }

    protected override void UpdateCallbacks() => onValueChanged.InvokeSafely(currentState, this);

    // A conditional in a field of a formula is set up and disposed with that formula.
    void IUpdatable.Setup(Action changed)
    {
        if (IsSetup) throw new InvalidOperationException($"{this} already has a holder");
        Setup(changed.IgnoreArgument);
    }

    void IUpdatable.Dispose(Action changed) => Dispose();
}
