using Engine;
using Framework;

namespace Game;

/// <summary>Lets the player move the credits with the wheel, by dragging, or with stick and keys.</summary>
sealed class CreditsHandScroller(AutoScrollingRect scroller) : Component, IScrollHandler, IDragHandler
{
    const float UnitsPerNotch = 120, UnitsPerSecond = 900;

    void IScrollHandler.OnScroll(PointerEvent e) => scroller.ScrollBy(-e.Delta.Y * UnitsPerNotch);

    void IDragHandler.OnDrag(PointerEvent e) => scroller.ScrollBy(e.Delta.Y / ((UIObject)Object).Canvas!.Scale);

    protected override void OnUpdate()
    {
        float axis = InputPlayer.Instance![InputActionIds.UIVertical].Axis;
        if (axis == 0 || !ModalStack.AcceptsInput(Object)) return;
        scroller.ScrollBy(-axis * UnitsPerSecond * Clock.UnscaledDelta);
    }
}
