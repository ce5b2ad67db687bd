namespace Framework;

/// <summary>
/// Base class of the happenings that a mechanism can wait for, such as a sale. A kind subscribes to its event in
/// <see cref="InternalSetup"/> and calls <see cref="Invoke"/> for each occasion that passes its filter.
/// </summary>
public abstract class TriggerCondition
{
    Action? callbacks;
    bool isSetup;

    /// <summary>Returns the happening in the current language, as a phrase that completes "When …".</summary>
    public abstract string GetDescription();

    /// <summary>Begins to call some callbacks, in order, at each happening. Does nothing if it is set up.</summary>
    public void Setup(params ReadOnlySpan<Action> listeners)
    {
        if (isSetup) return;

        isSetup = true;
        foreach (var listener in listeners) callbacks += listener;
        InternalSetup();
    }

    /// <summary>Stops listening. Called from a callback, it lets the remaining callbacks of that firing run.</summary>
    public void Dispose()
    {
        if (!isSetup) return;

        isSetup = false;
        InternalDisposing();
        callbacks = null;
    }

    protected abstract void InternalSetup();
    protected abstract void InternalDisposing();

    protected void Invoke() => callbacks?.Invoke();
}
