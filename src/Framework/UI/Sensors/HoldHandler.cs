using Engine;

namespace Framework;

/// <summary>Raises a callback when the pointer has rested on its object for a set time, once per hover.</summary>
public sealed class HoldHandler : Component, IHoverHandler, IContentComponent
{
    public float requiredHoldTime = 5;                  // unscaled seconds
    public bool cancelInputOnHoldActivated = true;      // whether a completed hold deselects the object
    public Action? onHeld;

    double? hoverStartTime;

    public void StopHolding() => hoverStartTime = null;

    protected override void OnUpdate()
    {
        if (hoverStartTime is null || Clock.UnscaledTime - hoverStartTime < requiredHoldTime) return;

        StopHolding();
        onHeld.InvokeSafely(this);
        if (cancelInputOnHoldActivated && PointerEvents.Selected == Object) PointerEvents.Select(null);
    }

    protected override void OnDisabled() => StopHolding();

    void IHoverHandler.OnPointerEnter(PointerEvent e) => hoverStartTime = Clock.UnscaledTime;
    void IHoverHandler.OnPointerExit(PointerEvent e) => StopHolding();
}
