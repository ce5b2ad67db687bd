using Engine;

namespace Game;

/// <summary>
/// Something that happens in the game, as a piece of content: whoever it happens to calls <see cref="Invoke"/>, whoever
/// cares listens, and neither knows the other.
/// </summary>
public sealed class ScriptableEvent : Asset, IUpdatable
{
    public const string OC_OCCURED = "Occured";

    public bool logOccurrence;              // remember that it happened
    public bool onlyInvokeOncePerFrame;     // the second time at once is one too many

    Action? listeners, oneTimeListeners;
    long lastFrame = -1;

    public void Invoke()
    {
        if (onlyInvokeOncePerFrame && lastFrame == Clock.Frame) return;
        listeners.InvokeSafely(this);
        var once = oneTimeListeners;
        oneTimeListeners = null;
        once.InvokeSafely(this);
        if (logOccurrence) this.SetOccured(OC_OCCURED);
        lastFrame = Clock.Frame;
    }

    public void AddListener(Action? action) => listeners += action;
    public void RemoveListener(Action? action) => listeners -= action;

    /// <summary>Called the next time only.</summary>
    public void AddOneTimeListener(Action? action) => oneTimeListeners += action;
    public void RemoveOneTimeListener(Action? action) => oneTimeListeners -= action;

    /// <summary>For a routine: goes on after the event has happened.</summary>
    public IWait Await()
    {
        bool happened = false;
        AddOneTimeListener(() => happened = true);
        return new Until(() => happened);
    }

    void IUpdatable.Setup(Action changed) => AddListener(changed);
    void IUpdatable.Dispose(Action changed) => RemoveListener(changed);
}
