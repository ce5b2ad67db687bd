using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>Moves a <see cref="DragableCamera"/> by dragging one finger. A second finger ends the drag.</summary>
public sealed class DragableCameraControllerTouch() : DragabeCameraControllerPointerBased(RealControllerType.Touch)
{
    /// <summary>
    /// The fraction of the window's height at its edge where no drag starts, which leaves it to the system's gestures.
    /// </summary>
    public float ySafeZoneBottom = 0.05f, ySafeZoneTop = 0.05f;

    // The touch that makes this the current device has begun before the first update.
    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (AcceptsInput) HandleDragState();
    }

    protected override Vector2 GetPointerPosition()
    {
        if (Touches.Count != 1) return previousPointerPosition;

        var position = Touches.Get(0).Position;
        var clamped = Vector2.Clamp(position, Vector2.Zero, Screen.Size);
        if (clamped.X != position.X) Log.Message("Touch outside of screen width detected!");
        if (clamped.Y != position.Y) Log.Message("Touch outside of screen height detected!");
        return clamped;
    }

    protected override void HandleDragState()
    {
        if (Touches.Count != 1)
        {
            StopDragging();
            return;
        }

        if (Touches.Get(0).Phase is not TouchPhase.Began) return;

        float height = GetPointerPosition().Y / Screen.Size.Y;
        if (height > ySafeZoneBottom && height < 1 - ySafeZoneTop) TryStartDragging();
    }
}
