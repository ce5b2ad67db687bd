using System.Diagnostics;
using Engine;

namespace Framework;

/// <summary>
/// An asset that is a named event without arguments. Senders and listeners refer to the asset and need not know
/// each other. A listener that throws is logged and does not stop the others.
/// </summary>
public sealed class ScriptableEvent : Asset, IUpdatable, INewable<ScriptableEvent>
{
    public const string OC_OCCURED = "Occured";

    static readonly long startTimestamp = Stopwatch.GetTimestamp();

    /// <summary>Whether every firing of this event is recorded in the run's history.</summary>
    public bool logOccurrence;

    /// <summary>
    /// Whether the event ignores being fired again at practically the same real time as its last firing ended:
    /// within a millionth of the time since start-up. Frames are not counted.
    /// </summary>
    public bool onlyInvokeOncePerFrame;

    Action? listeners, oneTimeListeners;
    float lastInvocationTime = float.MinValue;

    /// <summary>
    /// The clock, in real seconds since start-up, with which events detect being fired twice at once. Only tests
    /// replace it.
    /// </summary>
    public static Func<float> GetRealTime { get; set; } =
        static () => (float)Stopwatch.GetElapsedTime(startTimestamp).TotalSeconds;

    public Action? onNewnessChanged { get; set; }

    /// <summary>Fires the event asset with a name, if the content has one.</summary>
    public static void TryInvoke(string name)
    {
        if (CMSManager.TryGetFirstByPath<ScriptableEvent>(name, out var found)) found.Invoke();
    }

    /// <summary>Fires several event assets in order.</summary>
    public static void InvokeAll(ScriptableEvent[] events)
    {
        foreach (var scriptableEvent in events) scriptableEvent.Invoke();
    }

    /// <summary>Marks the event as new, so that a badge bound to it shows until it next fires.</summary>
    public void AddToNew() => Newable<ScriptableEvent>.Instance.Add(this);

    public void MarkAsNotNew() => Newable<ScriptableEvent>.Instance.Remove(this);

    /// <summary>
    /// Fires the event: calls its permanent listeners, then calls and removes its one-time listeners.
    /// </summary>
    public void Invoke()
    {
        if (onlyInvokeOncePerFrame && GetRealTime().IsNearly(lastInvocationTime)) return;

        listeners.InvokeSafely(this);

        var dueListeners = oneTimeListeners;
        oneTimeListeners = null;
        dueListeners.InvokeSafely(this);

        // The first language is loaded before any run.
        if (logOccurrence && GameSave.Instance is not null) this.SetOccured(OC_OCCURED);
        lastInvocationTime = GetRealTime();
    }

    public void AddListener(Action? action) => listeners += action;
    public void RemoveListener(Action? action) => listeners -= action;

    /// <summary>Subscribes a callback to the event's next invocation only.</summary>
    public void AddOneTimeListener(Action? action) => oneTimeListeners += action;

    public void RemoveOneTimeListener(Action? action) => oneTimeListeners -= action;

    /// <summary>Returns a wait that suspends a coroutine until the event next fires.</summary>
    public IWait Await()
    {
        bool hasFired = false;
        AddOneTimeListener(() => hasFired = true);
        return new Until(() => hasFired);
    }

    void IUpdatable.Setup(Action changed) => AddListener(changed);
    void IUpdatable.Dispose(Action changed) => RemoveListener(changed);
}
