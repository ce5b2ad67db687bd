using Engine;

namespace Framework;

/// <summary>
/// An asset that is a toggle, such as "the menu is open". Its listeners are called during the switch. The
/// state is not saved: every toggle is off when a run is loaded.
/// </summary>
public sealed class ScriptableToggle : Asset, IUpdatable
{
    public const string OC_TRUE = "True", OC_WHILE_TRUE = "While True", OC_False = "False";

    /// <summary>Mutually exclusive toggles, which are switched off whenever this toggle is switched on.</summary>
    public ScriptableToggle[] notToggles = [];

    /// <summary>Toggles that keep this toggle from being switched on while any of them is on.</summary>
    public ScriptableToggle[] blockingToggles = [];

    /// <summary>
    /// Whether every switch of this toggle is recorded in the run's history.
    /// </summary>
    public bool logOccurrence;

    /// <summary>Whether every switch of the toggle is written to the log.</summary>
    public bool log;

    /// <summary>Raised with the new state at every switch of the toggle, before its other events.</summary>
    public event Action<bool>? OnStateChanged;

    public event Action? onStateChangedNoParameter;

    /// <summary>Raised when the toggle is switched on, after the events for any change of state.</summary>
    public event Action? onOn;

    /// <summary>Raised when the toggle is switched off, after the events for any change of state.</summary>
    public event Action? onOff;

    public bool on { get; private set; }

    /// <summary>Whether the toggle cannot be switched on because one of its blocking toggles is on.</summary>
    public bool IsBlocked => Combine(blockingToggles, CombinationType.Or);

    /// <summary>Returns whether all, at least one or none of a group of toggles are on.</summary>
    public static bool Combine(ScriptableToggle[] toggles, CombinationType type) => type switch
    {
        CombinationType.And => Array.TrueForAll(toggles, static toggle => toggle.on),
        CombinationType.Or => Array.Exists(toggles, static toggle => toggle.on),
        CombinationType.None => Array.TrueForAll(toggles, static toggle => !toggle.on),
        _ => false,
    };

    /// <summary>Adds a listener for every switch of the toggle and calls it at once with the current state.</summary>
    public void SubscribeAndFire(Action<bool> action)
    {
        OnStateChanged += action;
        action(on);
    }

    public void ToggleState() => SetState(!on);

    /// <summary>
    /// Switches the toggle on or off and calls its listeners. Does nothing if the toggle is already in that state, or
    /// if it is to be switched on while blocked.
    /// </summary>
    public void SetState(bool newState)
    {
        if (newState == on || (newState && IsBlocked)) return;

        on = newState;
        OnStateChanged.InvokeSafely(newState, this);
        onStateChangedNoParameter.InvokeSafely(this);
        (newState ? onOn : onOff).InvokeSafely(this);
        if (logOccurrence) RecordOccurrences(newState);

        // A listener may have switched the toggle off again.
        if (on)
        {
            foreach (var other in notToggles) other.SetState(false);
        }

        if (log) Log.Message($"[Toggle][{on}]{name}");
    }

    void IUpdatable.Setup(Action changed) => onStateChangedNoParameter += changed;
    void IUpdatable.Dispose(Action changed) => onStateChangedNoParameter -= changed;

    void RecordOccurrences(bool newState)
    {
        this.SetOccured(newState ? OC_TRUE : OC_False);

        // "While True" must not be saved, because the toggle is off after loading.
        if (on) this.SetOccuredNonPersistent(OC_WHILE_TRUE);
        else this.ResetOccured(OC_WHILE_TRUE);
    }
}
