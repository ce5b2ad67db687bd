using Engine;
using Framework;

namespace Game;

/// <summary>
/// Moves the live drag camera, if there is one, to its object or to another one when the gamepad or the keyboard gives
/// the object the focus.
/// </summary>
public sealed class MoveCameraOnSelect : Component, ISelectHandler, IContentComponent
{
    /// <summary>
    /// The name of the object that the camera moves to in place of the selected one. It is looked up each time, because
    /// a screen outlasts the places.
    /// </summary>
    public SceneReference? TransformOverride;

    void ISelectHandler.OnSelect(PointerEvent? e)
    {
        if (ControllerManager.IsUsingPointer || DragableCamera.Instance is not { } camera) return;

        var target = TransformOverride is null ? Object : World.Find(TransformOverride.Name);
        if (target is not null) camera.SetTargetPosition(target.Position);
    }

    void ISelectHandler.OnDeselect(PointerEvent? e) { }
}
