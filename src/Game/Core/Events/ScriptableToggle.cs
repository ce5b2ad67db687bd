using Engine;

namespace Game;

/// <summary>Something about the game that is on or off, as a piece of content. Every run starts with all of them off.</summary>
public sealed class ScriptableToggle : Asset, IUpdatable
{
    public const string OC_TRUE = "True", OC_WHILE_TRUE = "While True", OC_False = "False";

    public ScriptableToggle[] notToggles = [];          // go off when this one goes on
    public ScriptableToggle[] blockingToggles = [];     // while any of them is on, this one stays off
    public bool logOccurrence, log;

    public event Action<bool>? OnStateChanged;
    public event Action? onStateChangedNoParameter;

    public bool on { get; private set; }
    public bool IsBlocked => blockingToggles.Any(static toggle => toggle.on);

    public void ToggleState() => SetState(!on);

    public void SetState(bool newState)
    {
        if (newState == on || newState && IsBlocked) return;
        on = newState;
        OnStateChanged.InvokeSafely(newState, this);
        onStateChangedNoParameter.InvokeSafely(this);
        if (logOccurrence) Remember(newState);
        if (on)                                         // a listener may have thought otherwise
            foreach (var other in notToggles) other.SetState(false);
        if (log) Log.Message($"[Toggle][{on}]{name}");
    }

    void IUpdatable.Setup(Action changed) => onStateChangedNoParameter += changed;
    void IUpdatable.Dispose(Action changed) => onStateChangedNoParameter -= changed;

    void Remember(bool state)
    {
        this.SetOccured(state ? OC_TRUE : OC_False);
        if (on) this.SetOccuredNonPersistent(OC_WHILE_TRUE); else this.ResetOccured(OC_WHILE_TRUE);     // saves do not know the toggle either
    }
}
