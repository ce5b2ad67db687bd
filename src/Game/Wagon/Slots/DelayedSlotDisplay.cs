using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Brings the items in some slots into view one after another when an event fires, as when the shop opens, and takes
/// them away in the same way.
/// </summary>
public sealed class DelayedSlotDisplay : Component
{
    /// <summary>The event that brings the items into view.</summary>
    public required ScriptableEvent activationEvent;

    /// <summary>The event that takes the items away, if any.</summary>
    public ScriptableEvent? deactivationEvent;

    /// <summary>
    /// The displays of the slots, in the order in which they appear. Their objects begin inactive, or else all active if
    /// the items are in view from the beginning.
    /// </summary>
    public required IReadOnlyList<SlotDisplay> _slotDisplays;

    /// <summary>
    /// Seconds of game time from one item to the next. Read once, when the component is first enabled.
    /// </summary>
    public float delayPerSpawn = 0.05f;

    /// <summary>On while all items are in view.</summary>
    public ScriptableToggle? itemsEnabled;

    float? pauseSeconds;

    protected override void OnEnabled()
    {
        pauseSeconds ??= delayPerSpawn;
        activationEvent.AddListener(ActivateGroupAsync);
        deactivationEvent?.AddListener(DeactivateGroupAsync);
        if (_slotDisplays.All(static display => display.Object.Active)) itemsEnabled?.SetState(true);
    }

    protected override void OnDisabled()
    {
        activationEvent.RemoveListener(ActivateGroupAsync);
        deactivationEvent?.RemoveListener(DeactivateGroupAsync);
        itemsEnabled?.SetState(false);
    }

    void ActivateGroupAsync() => StartCoroutine(ActivateGroup());
    void DeactivateGroupAsync() => StartCoroutine(DeactivateGroup());

    IEnumerator ActivateGroup()
    {
        foreach (var display in _slotDisplays)
        {
            display.Object.Active = true;
            if (display.slotReference.isFree) continue;

            display.PlayLocationEffects();
            yield return new Seconds(pauseSeconds!.Value);
        }

        yield return null;
        itemsEnabled?.SetState(true);
    }

    IEnumerator DeactivateGroup()
    {
        foreach (var display in _slotDisplays)
        {
            if (display.slotReference.isFree) continue;

            display.DestroyVisualization();
            yield return new Seconds(pauseSeconds!.Value);
        }

        itemsEnabled?.SetState(false);
    }
}
