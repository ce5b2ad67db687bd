using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// Base class of the components that keep a UI element at a point on screen, every frame after the cameras have moved.
/// The element's parent must fill the canvas.
/// </summary>
public abstract class ViewportPositionFollowerBase : Component
{
    /// <summary>Supplies the point to follow. Without a valid one the element stays where it is.</summary>
    public IViewportPositionProvider? PositionProvider { get; set; }

    protected bool HasValidProvider => PositionProvider?.IsValid() == true;

    /// <summary>Moves the UI element to the followed point now. A point off the screen is not clamped.</summary>
    public void SetPosition()
    {
        if (!HasValidProvider || Object.GetInParents<Canvas>() is not { } canvas) return;

        var fromCentre = PositionProvider!.GetPosition().AsVector2() - new Vector2(0.5f);
        Object.LocalPosition = new(fromCentre * canvas.Rectangle.Size, 0);
    }

    protected override void OnEnabled() => Frame.OnCamerasMoved += UpdateAfterCameraUpdate;
    protected override void OnDisabled() => Frame.OnCamerasMoved -= UpdateAfterCameraUpdate;

    protected virtual void UpdateAfterCameraUpdate() => SetPosition();
}
