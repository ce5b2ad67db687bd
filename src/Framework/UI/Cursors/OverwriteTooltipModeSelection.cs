using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// Makes the cursor of the tooltip mode begin at the component's object, instead of where the focus is. Of several, the
/// one with the highest priority wins.
/// </summary>
public sealed class OverwriteTooltipModeSelection : Component, IContentComponent
{
    public int priority;

    /// <summary>An optional condition without which the object is ignored.</summary>
    public Conditional? conditional;

    /// <summary>The tooltip at which the cursor begins. By default, the one on the same object.</summary>
    public Tooltip? tooltip { get => field ?? Object.Get<Tooltip>(); init; }

    /// <summary>An optional object at which the cursor begins instead, whether it has a tooltip or not.</summary>
    public SceneObject? overrideTransform;

    /// <summary>Returns the priority, or -1 while there is nothing to read at the object.</summary>
    public int GetPriority()
    {
        bool isUsable = overrideTransform.Exists()
            || tooltip.Alive is { } target && TooltipControllerCursor.IsReachable(target);
        return isUsable && conditional?.Evaluate() != false ? priority : -1;
    }

    /// <summary>Returns where the cursor begins, from (0, 0) at the bottom left of the screen to (1, 1).</summary>
    public Vector2 GetPosition() => overrideTransform.Alive switch
    {
        null => tooltip!.GetViewportRect().Centre,
        UIObject element => element.GetViewportBounds().Centre,
        var target => MainCamera.camera!.ToViewport(target.Position).AsVector2(),
    };

    protected override void OnEnabled() => TooltipControllerCursor.AddToSelectionOverrides(this);
    protected override void OnDisabled() => TooltipControllerCursor.RemoveFromSelectionOverrides(this);
}
