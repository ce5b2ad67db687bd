using Engine;

namespace Game;

/// <summary>Moves the drag camera to its object, or to another one, when a gamepad selects the object.</summary>
public sealed class MoveCameraOnSelect : Component, ISelectHandler
{
    /// <summary>The object that the camera moves to in place of the selected one.</summary>
    public SceneObject? TransformOverride { get; set; }

    void ISelectHandler.OnSelect(PointerEvent? e)
    {
        if (ControllerManager.IsGamePad)
            DragableCamera.Instance?.SetTargetPosition((TransformOverride.Alive ?? Object).Position);
    }

    void ISelectHandler.OnDeselect(PointerEvent? e) { }
}
