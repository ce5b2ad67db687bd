using Engine;

namespace Framework;

/// <summary>
/// Announces which timed gameplay effects run and which rest, and remembers the latest event of each until its time is
/// up. Gameplay effects are told apart by the hash of their name.
/// </summary>
public static class GameplayEffectActivationHandler
{
    static readonly List<GameplayEffectActivationEvent> currentEvents = new(12);
    static readonly Dictionary<int, Action<GameplayEffectActivationEvent>> listeners = [];

    /// <summary>Announces that a gameplay effect runs for some seconds from now on.</summary>
    public static void AnnounceActivated(this GameplayEffect effect, float duration) =>
        InvokeEvent(GameplayEffectActivationEvent.ActivationEvent(effect.EffectHash, duration));

    /// <summary>Announces that a gameplay effect has stopped, and rests for some seconds from now on.</summary>
    public static void AnnounceStopped(this GameplayEffect effect, float coolDown) =>
        InvokeEvent(GameplayEffectActivationEvent.StoppedEvent(effect.EffectHash, coolDown));

    /// <summary>Makes an event the current one of its gameplay effect, and tells the listeners of that.</summary>
    public static void InvokeEvent(GameplayEffectActivationEvent activation)
    {
        if (currentEvents.Count == 0) GameInitializerManaged.OnLateUpdate += ForgetExpired;
        currentEvents.RemoveAll(current => current.nameHash == activation.nameHash);
        currentEvents.Add(activation);

        if (listeners.TryGetValue(activation.nameHash, out var listener))
            listener.InvokeSafely(activation, nameof(GameplayEffectActivationHandler));
    }

    /// <summary>Subscribes a listener to the events of one gameplay effect.</summary>
    /// <param name="fireIfAvailable">Whether to call the listener at once if there is a current event.</param>
    public static void Subscribe(int hash, Action<GameplayEffectActivationEvent> listener, bool fireIfAvailable)
    {
        listeners[hash] = listeners.GetValueOrDefault(hash) + listener;
        if (fireIfAvailable && TryGetGameplayEffectActivationEvent(hash, out var current)) listener(current);
    }

    public static void UnSubscribe(int hash, Action<GameplayEffectActivationEvent> listener)
    {
        if (!listeners.TryGetValue(hash, out var subscribed)) return;

        if (subscribed - listener is { } remaining) listeners[hash] = remaining;
        else listeners.Remove(hash);
    }

    /// <summary>Finds the latest event of a gameplay effect, unless its time is up.</summary>
    public static bool TryGetGameplayEffectActivationEvent(int hash, out GameplayEffectActivationEvent found)
    {
        int index = currentEvents.FindIndex(current => current.nameHash == hash);
        found = index < 0 ? default : currentEvents[index];
        return index >= 0;
    }

    static void ForgetExpired()
    {
        currentEvents.RemoveAll(static current => current.GetRemainingTime() <= 0);
        if (currentEvents.Count == 0) GameInitializerManaged.OnLateUpdate -= ForgetExpired;
    }
}
