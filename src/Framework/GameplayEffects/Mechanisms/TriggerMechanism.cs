using Engine;

namespace Framework;

/// <summary>
/// Base class of the rules that decide when effects start, stop and are reset. Its owner hands it three callbacks; a
/// kind calls them through <see cref="StartEffects"/>, <see cref="StopEffects"/> and <see cref="ResetEffects"/>.
/// </summary>
public abstract class TriggerMechanism
{
    /// <summary>Whether <see cref="customDescription"/> replaces the kind's own text.</summary>
    public bool hasCustomDescription;

    [SwitchedBy(nameof(hasCustomDescription))] public LocalizedString customDescription = "";

    LocalizedString? defaultDescription;
    BaseReplacementPair[]? replacementPairs;
    Action? start, stop, reset;

    /// <summary>Whether the mechanism has been set going and not been ended since.</summary>
    public bool IsSetup { get; private set; }

    /// <summary>The gameplay effect that the mechanism runs for, or null if something else uses it.</summary>
    public GameplayEffect? source { get; set; }

    /// <summary>Returns when the mechanism fires, in the current language.</summary>
    public string GetDescription()
    {
        var text = hasCustomDescription ? customDescription : defaultDescription ??= InitDefaultDescription();
        return text.GetModifiedProperty(replacementPairs ??= InitPairs());
    }

    /// <summary>Sets the mechanism going. It may call <paramref name="start"/> before it returns.</summary>
    public void Setup(Action? start, Action? stop, Action? reset)
    {
        this.start = start;
        this.stop = stop;
        this.reset = reset;
        IsSetup = true;
        OnSetup();
    }

    /// <summary>Ends the mechanism, which may still stop its effects. Does nothing if it is not going.</summary>
    public void Dispose()
    {
        if (!IsSetup) return;

        IsSetup = false;
        OnDispose();
        start = stop = reset = null;
    }

    /// <summary>Returns the kind's own text, such as "While $while". Called once.</summary>
    protected abstract LocalizedString InitDefaultDescription();

    /// <summary>
    /// Returns what replaces the tokens in the kind's own or custom text. Called once, so a value that can change needs
    /// a <see cref="DynamicReplacementPair"/>.
    /// </summary>
    protected virtual BaseReplacementPair[] InitPairs() => [];

    /// <summary>Subscribes to whatever the kind waits for, or starts the effects at once.</summary>
    protected abstract void OnSetup();

    /// <summary>Unsubscribes, and stops the effects if the kind is one that does.</summary>
    protected abstract void OnDispose();

    protected void StartEffects() => start?.Invoke();
    protected void StopEffects() => stop?.Invoke();
    protected void ResetEffects() => reset?.Invoke();
}
