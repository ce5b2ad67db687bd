using Engine;

namespace Game;

/// <summary>Tells when the pointer has stayed on its object for long, once each time that it comes.</summary>
public sealed class HoldHandler : Component, IHoverHandler
{
    public float requiredHoldTime = 5;                  // real seconds
    public bool cancelInputOnHoldActivated = true;      // the object is no longer selected then
    public Action? onHeld;

    double? since;

    public void StopHolding() => since = null;

    protected override void OnUpdate()
    {
        if (since is null || Clock.UnscaledTime - since < requiredHoldTime) return;
        StopHolding();
        onHeld.InvokeSafely(this);
        if (cancelInputOnHoldActivated && PointerEvents.Selected == Object) PointerEvents.Select(null);
    }

    protected override void OnDisabled() => StopHolding();

    void IHoverHandler.OnPointerEnter(PointerEvent e) => since = Clock.UnscaledTime;
    void IHoverHandler.OnPointerExit(PointerEvent e) => StopHolding();
}
