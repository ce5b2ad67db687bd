using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>Raises events by name, also when a clip of the animator on its object calls the name.</summary>
public sealed class ModularEventCaller : Component, IContentComponent
{
    /// <summary>The events. Of two with the same name, the first counts.</summary>
    public required NamedEvent[] events;

    /// <summary>The animator whose clips raise events, or null for none.</summary>
    public Animator? animator;

    readonly Dictionary<string, Action> eventDictionary = [];

    public void TriggerEvent([NameOf<NamedEvent>(nameof(NamedEvent.eventName))] string eventName)
    {
        if (eventDictionary.TryGetValue(eventName, out var action)) action();
        else Log.Warning($"Event '{eventName}' not found. Ensure the event name is correct and exists in the list.");
    }

    protected override void OnCreated()
    {
        foreach (var named in events)
        {
            if (!eventDictionary.TryAdd(named.eventName, named.action))
            {
                Log.Warning(
                    $"Duplicate event name '{named.eventName}' detected. Please ensure all event names are unique.");
            }
        }
    }

    protected override void OnEnabled() => animator?.OnClipEvent += OnClipEvent;
    protected override void OnDisabled() => animator?.OnClipEvent -= OnClipEvent;

    // Clips call many names, such as "step", that others wait for.
    void OnClipEvent(string name) => eventDictionary.GetValueOrDefault(name)?.Invoke();
}

/// <summary>An event that a <see cref="ModularEventCaller"/> raises by its name.</summary>
public sealed class NamedEvent
{
    public required string eventName;
    public required Action action;
}

/// <summary>Raises one of two events with each call, as a condition decides at that moment.</summary>
public sealed class ConditionalEventCaller : Component, IContentComponent
{
    public Conditional conditional = new();

    public event Action? ifTrue, ifFalse;

    public void Call() => (conditional.Evaluate() ? ifTrue : ifFalse).InvokeSafely(this);
}

/// <summary>Raises one event for some calls, and another for the call after them.</summary>
public sealed class ThresholdActionInvoker : Component, IContentComponent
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
public sealed class AnimationToggle : Component, IContentComponent
{
    /// <summary>What starts each animation. A null only uses up its turn.</summary>
    public required Action?[] animations;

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
public sealed class RandomDelayEvent : Component, IContentComponent
{
    public float minDelay = 1, maxDelay = 5;

    public event Action? onRandomDelayComplete;

    public void TriggerEventWithRandomDelay() => StartCoroutine(Wait());

    IEnumerator Wait()
    {
        yield return new Seconds(Rng.PresentationSource.NextFloat(minDelay, maxDelay));
        onRandomDelayComplete.InvokeSafely(this);
    }
}

/// <summary>Raises an event some seconds of game time after it was enabled.</summary>
public sealed class DoAfter : Component, IContentComponent
{
    /// <summary>Seconds from the moment of enabling.</summary>
    public required float delay;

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
