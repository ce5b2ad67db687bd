using Engine;

namespace Game;

/// <summary>
/// The four corners that hold a photograph in an album: whatever has the focus lies between them. They travel there, and breathe.
/// With the mouse nobody needs them.
/// </summary>
public sealed class PhotoCorners : Image
{
    const float Travel = 0.11f, Breath = 3, BreathTime = 1.4f, SmallBelow = 100;

    public PhotoCorners()
    {
        (CatchesPointer, Alpha) = (false, 0);
        Add(new Follower(this));
    }

    void Frame(Rectangle place, float breath)
    {
        Picture = place.Width < SmallBelow ? "kit/focus-small" : "kit/focus";
        (Offset, Size, Alpha) = (place.Centre, place.Size + new System.Numerics.Vector2(2 * breath), 1);
    }

    sealed class Follower(PhotoCorners corners) : Component
    {
        NavigatableElement? followed;
        Rectangle start, last;
        float time;

        protected override void OnLateUpdate()
        {
            var element = ControllerManager.IsGamePad ? NavigatableBase.currentElement.Alive : null;
            if (element is not { showOutline: true, IsNavigatableInParent: true })
            {
                (corners.Alpha, followed) = (0, null);
                return;
            }
            if (element.JustSelected && followed is null) return;       // it may have no size yet
            var place = element.GetViewportRect().GetScreenSpaceRect(corners.Canvas!);
            if (followed != element) (time, start) = (0, followed is null ? place : last);
            followed = element;
            time += Clock.UnscaledDelta;
            float share = Eases.OutCubic(MathF.Min(time / Travel, 1));
            last = new(System.Numerics.Vector2.Lerp(start.Corner, place.Corner, share), System.Numerics.Vector2.Lerp(start.Size, place.Size, share));
            corners.Frame(last, Breath * (1 - MathF.Cos(time * MathF.Tau / BreathTime)) / 2);
        }
    }
}
