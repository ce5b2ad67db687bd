using Engine;

namespace Framework;

/// <summary>
/// Base class of the objects that watch an expression (a condition or computed value) and cache its result.
/// Each subscribes to its own copy of the expression, so timers and other state are never shared. While no run
/// is loaded there may be nothing to subscribe to, and it polls once a frame instead.
/// </summary>
public abstract class FormulaHolder : DirtyTrackedValue
{
    Action? subscribedCallback;         // null while not subscribed

    /// <summary>
    /// This object's own copy of the condition or computed value that it watches, or null if there is none.
    /// </summary>
    protected Formula? WatchedFormula { get; private set; }

    /// <summary>
    /// Stops watching the condition or computed value for changes. No listener is called afterwards.
    /// </summary>
    public virtual void Dispose()
    {
        if (subscribedCallback is not null) ((IUpdatable)WatchedFormula!).Dispose(subscribedCallback);
        subscribedCallback = null;
        WatchedFormula = null;
    }

    /// <summary>
    /// Makes a private copy of a condition or computed value and starts watching the copy for changes.
    /// </summary>
    protected void Watch(Formula formula)
    {
        WatchedFormula = formula.CopyForHolder();
        SubscribeOrPoll();
    }

    /// <summary>
    /// Called when the watched condition or computed value reports that its result may have changed.
    /// </summary>
    protected virtual void OnSourceChanged() => SetDirty();

    /// <summary>
    /// Evaluates the watched condition or computed value, caches the result and returns whether it changed.
    /// </summary>
    protected abstract bool Reevaluate();

    protected sealed override bool TryUpdateState()
    {
        if (WatchedFormula is null) return false;

        SubscribeOrPoll();
        return Reevaluate();
    }

    void SubscribeOrPoll()
    {
        if (!GameState.IsSetup)
        {
            SetDirty();
        }
        else if (subscribedCallback is null)
        {
            Action callback = OnChangeReported;
            ((IUpdatable)WatchedFormula!).Setup(callback);
            subscribedCallback = callback;
        }
    }

    void OnChangeReported()
    {
        // A report during the subscription can be dropped: an evaluation follows anyway.
        if (subscribedCallback is not null) OnSourceChanged();
    }
}
