using Engine;
using Framework;

namespace Game;

/// <summary>
/// Moves the live drag camera, if there is one, to its object or to another one when the gamepad or the keyboard gives
/// the object the focus.
/// </summary>
public sealed class MoveCameraOnSelect : Component, ISelectHandler, IContentComponent
{
    /// <summary>The object that the camera moves to in place of the selected one.</summary>
    public SceneObject? TransformOverride { get; set; }

    void ISelectHandler.OnSelect(PointerEvent? e)
    {
        if (!ControllerManager.IsUsingPointer)
            DragableCamera.Instance?.SetTargetPosition((TransformOverride.Alive ?? Object).Position);
    }

    void ISelectHandler.OnDeselect(PointerEvent? e) { }
}
