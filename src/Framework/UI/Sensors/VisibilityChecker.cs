using Engine;

namespace Framework;

/// <summary>
/// Raises callbacks when its object's focusable element enters the screen, or leaves it to the left or right.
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
        var element = Object.Get<NavigatableElement>()!;
        if (element.IsOnScreen) return Region.Visible;
        return element.GetViewportRect().Centre.X < 0.5f ? Region.Left : Region.Right;
    }

    /// <summary>Where an object is relative to the screen: on it, or off it to one side.</summary>
    enum Region { Unknown, Visible, Left, Right }
}
