using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>Raises events by name, for clips and scripts that only know names.</summary>
/// <param name="events">The events. Of two with the same name, the first counts.</param>
public sealed class ModularEventCaller(params NamedEvent[] events) : Component
{
    readonly Dictionary<string, Action> eventDictionary = [];

    public void TriggerEvent(string eventName)
    {
        if (eventDictionary.TryGetValue(eventName, out var action)) action();
        else Log.Warning($"Event '{eventName}' not found. Ensure the event name is correct and exists in the list.");
    }

    protected override void OnCreated()
    {
        foreach (var (name, action) in events)
        {
            if (!eventDictionary.TryAdd(name, action))
                Log.Warning($"Duplicate event name '{name}' detected. Please ensure all event names are unique.");
        }
    }
}

/// <summary>An event that a <see cref="ModularEventCaller"/> raises by its name.</summary>
public sealed record NamedEvent(string eventName, Action action);

/// <summary>Raises one of two events with each call, as a condition decides at that moment.</summary>
public sealed class ConditionalEventCaller(Conditional conditional) : Component
{
    public event Action? ifTrue, ifFalse;

    public void Call() => (conditional.Evaluate() ? ifTrue : ifFalse).InvokeSafely(this);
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

/// <summary>Raises an event some seconds of game time after it was enabled.</summary>
public sealed class DoAfter(float delay) : Component
{
    public event Action? onElapsed;

    /// <summary>Starts to count anew, with a delay of its own.</summary>
    public void DoAfer(float seconds)
    {
        StopCounter();
        this.DoAfter(seconds, () => onElapsed.InvokeSafely(this));
    }

    /// <summary>Stops counting, so that the event is not raised.</summary>
    public void StopCounter() => StopCoroutines();

    protected override void OnEnabled() => DoAfer(delay);
}
