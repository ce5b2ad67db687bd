/*
 * Each late update sorts the element's viewport rectangle into a place and invokes callbacks only
 * when that place has changed.
 */
using Engine;

namespace Game;

/// <summary>Tells when the <see cref="NavigatableElement"/> of its object comes onto the screen, and to which side it leaves.</summary>
public sealed class VisibilityChecker : Component
{
    enum Place { Unknown, Visible, Left, Right }

    public Action? onBecameVisible, onBecameInvisible, onLeftOfScreen, onRightOfScreen;

    Place place;

    public bool isVisible => place is Place.Visible;

    /// <summary>
    /// Unknown matches no result, so the first check after enabling always reports.
    /// </summary>
    protected override void OnEnabled() => place = Place.Unknown;

    protected override void OnLateUpdate()
    {
        var (before, area) = (place, Object.Get<NavigatableElement>()!.GetViewportRect());
        // Above or below the screen also counts as a side: centre X 0.3 gives Left, 0.5 Right.
        place = area.Overlaps(ViewportBounds.FullViewport) ? Place.Visible : area.Centre.X < 0.5f ? Place.Left : Place.Right;
        if (place == before) return;
        // Includes a first check off screen, but not a jump from one side to the other.
        if (!isVisible && before is Place.Unknown or Place.Visible) onBecameInvisible.InvokeSafely(this);
        (place switch { Place.Visible => onBecameVisible, Place.Left => onLeftOfScreen, _ => onRightOfScreen }).InvokeSafely(this);
    }
}
