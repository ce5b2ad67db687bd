using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Gives the focus to the object of the 3D world that is nearest to the middle of the screen, while a gamepad is in
/// use. The player then chooses by moving the camera. With no object in reach, the focus stays where it is.
/// </summary>
public sealed class CameraSelector : JoystickController, IContentComponent
{
    static readonly Vector2 viewportMidPos = new(0.5f);

    /// <summary>
    /// The square of the distance from the middle of the screen within which an object is in reach. The screen is 1
    /// wide and 1 high, so that the default reaches whatever is in view.
    /// </summary>
    public float sqrSelectionDistance = 3;

    protected override void OnUpdate()
    {
        if (InputBlocker.IsGameBusy || !ModalStack.AcceptsInput(Object)) return;

        var current = NavigatableBase.currentElement.Alive;
        if (FindNearest(current) is not { } nearest || nearest == current) return;

        nearest.SetSelected();
        Log.Message($"{nearest.Object.Name} selected.");
    }

    /// <summary>Finds the object in reach that is nearest to the middle. Of equals, the focused one wins.</summary>
    NavigatableElement? FindNearest(NavigatableElement? current)
    {
        NavigatableElement? nearest = null;
        float nearestDistance = sqrSelectionDistance;
        for (int i = 0; i < NavigatableBase.CurrentlyAvailable.Count; i++)
        {
            if (NavigatableBase.CurrentlyAvailable[i] is not NavigatableElement3D { IsOnScreen: true } element) continue;
            if (!element.IsNavigatableInParent) continue;

            float distance = GetSquaredDistance(element.GetViewportRect());
            bool isNearer = distance < nearestDistance || distance == nearestDistance && element == current;
            if (!isNearer || distance >= sqrSelectionDistance) continue;

            nearest = element;
            nearestDistance = distance;
        }
        return nearest;
    }

    static float GetSquaredDistance(Rectangle rect)
    {
        var closest = Vector2.Clamp(viewportMidPos, rect.BottomLeft, rect.BottomLeft + rect.Size);
        return Vector2.DistanceSquared(viewportMidPos, closest);
    }
}
