using Engine;

namespace Game;

/// <summary>
/// Makes the cursor of the tooltip mode begin at the component's object, instead of where the focus is. Of several, the
/// one with the highest priority wins.
/// </summary>
public sealed class OverwriteTooltipModeSelection : Component
{
    public int priority;

    /// <summary>An optional condition without which the object is ignored.</summary>
    public Conditional? conditional;

    /// <summary>The tooltip at which the cursor begins. By default, the one on the same object.</summary>
    public Tooltip? tooltip { get => field ?? Object.Get<Tooltip>(); init; }

    /// <summary>Returns the priority, or -1 while there is nothing to read at the object.</summary>
    public int GetPriority()
    {
        bool isUsable = tooltip.Alive is { } target && TooltipControllerCursor.IsReachable(target);
        return isUsable && conditional?.Evaluate() != false ? priority : -1;
    }

    protected override void OnEnabled() => TooltipControllerCursor.AddToSelectionOverrides(this);
    protected override void OnDisabled() => TooltipControllerCursor.RemoveFromSelectionOverrides(this);
}
