using Engine;

namespace Game;

/// <summary>
/// Knows whether the player is dragging the view about. Until that ends nothing under the pointer answers; then the thing does
/// on which it came to rest.
/// </summary>
public static class ViewDraggingInteractionManager
{
    const float RealDrag = 0.5f;            // less is a click with an unsteady hand
    const double Afterwards = 0.1;          // seconds

    static float dragDistance;
    static double lastDrag;

    public static bool IsDraggingView => dragDistance > RealDrag && Clock.UnscaledTime < lastDrag + Afterwards;

    public static void BeginDrag()
    {
        dragDistance = 0;
        PointerEvents.IsHoverSuspended = static () => IsDraggingView;
    }

    /// <param name="distance">How far the camera moved.</param>
    public static void Drag(float distance)
    {
        dragDistance += distance;
        lastDrag = Clock.UnscaledTime;
    }
}
