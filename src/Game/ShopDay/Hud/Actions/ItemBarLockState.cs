using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of the components that decide whether the bar of running effects takes input. They decide when they are
/// enabled, and again after each of some events.
/// </summary>
public abstract class BaseItemBarLockStateManager : Component
{
    public ScriptableEvent[] updateEvents { get; init; } = [];
    public Action? onInteractable { get; set; }
    public Action? onNotInteractable { get; set; }

    /// <summary>Returns whether the bar is to take input now.</summary>
    public abstract bool IsActive();

    /// <summary>Calls the callback for the bar's present state, changed or not.</summary>
    public void AdjustState() => (IsActive() ? onInteractable : onNotInteractable)?.Invoke();

    protected override void OnEnabled()
    {
        foreach (var updateEvent in updateEvents) updateEvent.AddListener(AdjustState);
        AdjustState();
    }

    protected override void OnDisabled()
    {
        foreach (var updateEvent in updateEvents) updateEvent.RemoveListener(AdjustState);
    }
}

/// <summary>A component that locks the bar of running effects while any of some toggles is on.</summary>
public sealed class ActiveItemBarManager : BaseItemBarLockStateManager, IContentComponent
{
    public ScriptableToggle[] notToggles = [];

    public override bool IsActive() => ScriptableToggle.Combine(notToggles, CombinationType.None);
}
