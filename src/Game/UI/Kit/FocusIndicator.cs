using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The four corners that hold a photograph in an album: what buttons and keys act upon lies between them. They travel along with the
/// focus, and breathe. With the mouse nobody needs them.
/// </summary>
public sealed class FocusIndicator : Image
{
    const float TravelTime = 0.11f, Breath = 3, BreathTime = 1.4f, LeastWidth = 100, LeastHeight = 60;         // smaller things have smaller corners

    NavigatableElement? held;
    Rectangle start, last;
    float time;

    public FocusIndicator()
    {
        (IsHitTarget, Alpha) = (false, 0);
        Add(new Follower(this));
    }

    protected override void DrawAllStates(UIBatcher painter)
    {
        painter.Draw("kit/focus", Rectangle, Colour.White);
        painter.Draw("kit/focus-small", Rectangle, Colour.White);
    }

    void Follow()
    {
        var element = ControllerManager.IsUsingPointer ? null : NavigatableBase.currentElement.Alive;
        if (element is { showOutline: true, IsNavigatableInParent: true }) Hold(element);
        else if (held is not null) (held, Alpha) = (null, 0);
    }

    void Hold(NavigatableElement element)
    {
        if (held is null && element.JustSelected) return;           // it may have come this very moment, and have no size yet
        var (share, sheet) = (element.GetViewportRect(), new Vector2(Canvas!.Width, Canvas.Height));
        var place = new Rectangle((share.BottomLeft - new Vector2(0.5f)) * sheet, share.Size * sheet);
        if (held != element) (start, time) = (held is null ? place : last, 0);
        held = element;
        time += Clock.UnscaledDelta;
        last = Rectangle.Lerp(start, place, Easing.OutCubic(MathF.Min(time / TravelTime, 1)));
        float breath = Breath * (1 - MathF.Cos(time * MathF.Tau / BreathTime)) / 2;
        Picture = place.Width < LeastWidth || place.Height < LeastHeight ? "kit/focus-small" : "kit/focus";
        (Offset, Size, Alpha) = (last.Centre, last.Size + new Vector2(2 * breath), 1);
    }

    sealed class Follower(FocusIndicator corners) : Component
    {
        protected override void OnLateUpdate() => corners.Follow();
    }
}
