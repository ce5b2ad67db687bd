using System.Collections;
using Engine;

namespace Game;

/// <summary>Raises events by name, for clips and scripts that only know names.</summary>
public sealed class ModularEventCaller : Component
{
    readonly Dictionary<string, Action> eventDictionary = [];

    /// <summary>Adds an event. Of two with the same name, the first counts.</summary>
    public void Add(string eventName, Action action)
    {
        if (!eventDictionary.TryAdd(eventName, action))
            Log.Warning($"Duplicate event name '{eventName}' detected. Please ensure all event names are unique.");
    }

    public void TriggerEvent(string eventName)
    {
        if (eventDictionary.TryGetValue(eventName, out var action)) action();
        else Log.Warning($"Event '{eventName}' not found. Ensure the event name is correct and exists in the list.");
    }
}

/// <summary>Raises an event some random seconds of game time after each call.</summary>
public sealed class RandomDelayEvent : Component
{
    public float minDelay = 1, maxDelay = 5;

    public event Action? onRandomDelayComplete;

    public void TriggerEventWithRandomDelay() => StartCoroutine(Wait());

    IEnumerator Wait()
    {
        yield return new Seconds(Rng.Float(minDelay, maxDelay));
        onRandomDelayComplete.InvokeSafely(this);
    }
}

/// <summary>Raises one event for some calls, and another for the call after them.</summary>
public sealed class ThresholdActionInvoker : Component
{
    /// <summary>How many calls raise <see cref="baseAction"/> before one raises the other event.</summary>
    public int actionThreshold = 3;

    /// <summary>Whether further calls do nothing once <see cref="incrementedAction"/> was raised.</summary>
    public bool callIncrementedActionOnce;

    int actionCounter;
    bool incrementedActionCalled;

    public event Action? baseAction, incrementedAction;

    public void CallAction()
    {
        if (callIncrementedActionOnce && incrementedActionCalled) return;

        if (actionCounter < actionThreshold)
        {
            actionCounter++;
            baseAction.InvokeSafely(this);
            return;
        }

        actionCounter = 0;
        incrementedActionCalled = true;
        incrementedAction.InvokeSafely(this);
    }

    public void ResetActions()
    {
        actionCounter = 0;
        incrementedActionCalled = false;
    }
}

/// <summary>Raises events when its object is enabled and disabled.</summary>
public sealed class EnableDisableListener : Component
{
    public event Action? onEnable, onDisable;

    protected override void OnEnabled() => onEnable.InvokeSafely(this);
    protected override void OnDisabled() => onDisable.InvokeSafely(this);
}

/// <summary>Plays one of several animations with each call, in turn.</summary>
public sealed class AnimationToggle(params Action?[] animations) : Component
{
    int _current;

    public void PlayAnimation()
    {
        if (animations.Length == 0) return;

        var animation = animations[_current];
        _current = (_current + 1) % animations.Length;
        animation?.Invoke();
    }

    public void ResetAnimations() => _current = 0;
}

/// <summary>Reports the visitors who walk into and out of a trigger volume.</summary>
public sealed class VisitorEntryEventReceiver(Collider volume) : Component
{
    int visitorCount;

    public event Action? onVisitorEnter, onVisitorExit, onFirstVisitorEnter, onLastVisitorExit;

    protected override void OnCreated()
    {
        volume.OnTriggerEntered += CountEntry;
        volume.OnTriggerExited += CountExit;
    }

    void CountEntry(Collider other)
    {
        if (other.Object.Get<Visitor>() is null) return;

        visitorCount++;
        onVisitorEnter.InvokeSafely(this);
        if (visitorCount == 1) onFirstVisitorEnter.InvokeSafely(this);
    }

    void CountExit(Collider other)
    {
        if (other.Object.Get<Visitor>() is null) return;

        visitorCount--;
        onVisitorExit.InvokeSafely(this);
        if (visitorCount == 0) onLastVisitorExit.InvokeSafely(this);
    }
}

/// <summary>Shows as many of some objects as a challenge has progressed.</summary>
public sealed class SeashellCollectionManager(Challenge challenge, params SceneObject[] seashells) : Component
{
    protected override void OnEnabled()
    {
        challenge.onValueUpdated += UpdateShells;
        UpdateShells();
    }

    protected override void OnDisabled() => challenge.onValueUpdated -= UpdateShells;

    void UpdateShells()
    {
        float progress = challenge.GetProgressAbsolute();
        foreach (var (i, seashell) in seashells.Index()) seashell.Active = progress > i;
    }
}
