using Engine;

namespace Game;

/// <summary>
/// Base class of the objects that watch a condition or dynamic value and cache its result. A holder subscribes to its
/// own copy of the formula, so timers and other state are never shared between holders. While no run is loaded there
/// may be nothing to subscribe to, and the holder polls once a frame instead.
/// </summary>
public abstract class FormulaHolder : DirtyTrackedValue
{
    Action? subscribedCallback;         // null while not subscribed

    /// <summary>The holder's own copy of the watched formula, or null while nothing is watched.</summary>
    protected Formula? WatchedFormula { get; private set; }

    /// <summary>Stops watching the formula. No listener is called afterwards.</summary>
    public virtual void Dispose()
    {
        if (subscribedCallback is not null) ((IUpdatable)WatchedFormula!).Dispose(subscribedCallback);
        subscribedCallback = null;
        WatchedFormula = null;
    }

    /// <summary>Starts watching a private copy of a formula.</summary>
    protected void Watch(Formula formula)
    {
        WatchedFormula = formula.CopyForHolder();
        SubscribeOrPoll();
    }

    /// <summary>Called when the watched formula reports that its result may have changed.</summary>
    protected virtual void OnSourceChanged() => SetDirty();

    /// <summary>Evaluates the watched formula, caches the result and returns whether the result changed.</summary>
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
