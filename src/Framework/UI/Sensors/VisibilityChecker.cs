using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// Raises callbacks when its object, in a scene or on a screen, comes into view, or leaves it to the left or right.
/// </summary>
public sealed class VisibilityChecker : Component, IContentComponent
{
    public Action? onBecameVisible, onBecameInvisible, onLeftOfScreen, onRightOfScreen;

    Region region;

    public bool isVisible => region is Region.Visible;

    protected override void OnEnabled() => region = Region.Unknown;

    protected override void OnLateUpdate()
    {
        var previous = region;
        region = FindRegion();
        if (region == previous) return;

        bool wasOffScreen = previous is Region.Left or Region.Right;
        if (!isVisible && !wasOffScreen) onBecameInvisible.InvokeSafely(this);

        var onEntered = region switch
        {
            Region.Visible => onBecameVisible,
            Region.Left => onLeftOfScreen,
            _ => onRightOfScreen,
        };
        onEntered.InvokeSafely(this);
    }

    Region FindRegion()
    {
        if (Object is UIObject element)
        {
            var rectangle = element.GetViewportBounds();
            if (rectangle.Overlaps(ViewportBounds.FullViewport)) return Region.Visible;
            return rectangle.Centre.X < 0.5f ? Region.Left : Region.Right;
        }

        if (MainCamera.camera is not { } camera) return region;

        var bounds = Object.GetInChildren<Renderer>()?.Bounds ?? new(Object.Position, Object.Position);
        if (camera.Frustum.Intersects(bounds)) return Region.Visible;

        var fromCamera = bounds.Centre - camera.Object.Position;
        return Vector3.Dot(fromCamera, camera.Object.Right) < 0 ? Region.Left : Region.Right;
    }

    /// <summary>Where an object is relative to the screen: on it, or off it to one side.</summary>
    enum Region { Unknown, Visible, Left, Right }
}
