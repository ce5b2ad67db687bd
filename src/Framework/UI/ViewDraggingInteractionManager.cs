using Engine;

namespace Framework;

/// <summary>
/// Tracks whether the player is dragging the camera. During a drag, clicks are ignored and pointer enter events are
/// postponed.
/// </summary>
public static class ViewDraggingInteractionManager
{
    const float MinDragDistance = 0.5f;     // a shorter drag counts as a click with an unsteady hand
    const double GraceSeconds = 0.1;        // how long a drag counts after its last movement

    static float dragDistance;
    static double lastDragTime;

    public static bool IsDraggingView =>
        dragDistance > MinDragDistance && Clock.UnscaledTime < lastDragTime + GraceSeconds;

    /// <summary>Whether the last camera drag was made with a finger, which hovers nothing once it is lifted.</summary>
    public static bool wasTouch { get; private set; }

    public static void BeginDrag(bool isTouch = false)
    {
        dragDistance = 0;
        wasTouch = isTouch;
        PointerEvents.DropsSuspendedHover = wasTouch;
        PointerEvents.IsHoverSuspended = static () => IsDraggingView;
    }

    /// <summary>Adds to the distance that the player has dragged the camera, which tells a drag from a click.</summary>
    public static void Drag(float distance)
    {
        dragDistance += distance;
        lastDragTime = Clock.UnscaledTime;
    }
}
