using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// A component that shows an arrow's label at its object while that is in front of the camera. The label runs away
/// from the arrow, and changes sides when the camera moves past it.
/// </summary>
public sealed class LocationArrowTextAnchor : Component, IContentComponent
{
    public required SceneObject arrow;
    public required LocalizedText text;

    LocationArrowDisplay? _display;
    bool _showing, isLeft;

    /// <summary>Returns whether the anchor is further right than its arrow, as the main camera sees them.</summary>
    public bool IsPivotLeft() =>
        MainCamera.transform is not { } camera || Vector3.Dot(Object.Position - arrow.Position, camera.Right) > 0;

    protected override void OnLateUpdate()
    {
        if (!MainCamera.IsPointVisibleZOnly(Object.Position)) Hide();
        else if (!_showing || isLeft != IsPivotLeft()) Show();
    }

    protected override void OnDisabled() => Hide();

    void Show()
    {
        var position = new TransformViewportPositionProvider { transform = Object };
        _display ??= LocalBubblePool.Get(position, LocalDialogBubbleType.ArrowText) as LocationArrowDisplay;
        isLeft = IsPivotLeft();
        _display?.SetPivot(isLeft);
        _display?.Show(text, skipReveal: true);
        _showing = true;
    }

    void Hide()
    {
        if (_display is not null) LocalBubblePool.Return(_display);
        _display = null;
        _showing = false;
    }
}
