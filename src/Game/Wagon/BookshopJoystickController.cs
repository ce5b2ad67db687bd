using Engine;
using Framework;
using static Engine.InputEventType;

namespace Game;

/// <summary>Lets the cancel button of a gamepad send the camera back to the shop, while a condition holds.</summary>
public sealed class BookshopJoystickController(
    Conditional conditional, ScriptableEvent requestMoveCameraToBookshopEvent) : JoystickController
{
    long _enableFrame;

    protected override void OnEnabled()
    {
        InputPlayer.Instance![InputActionIds.UICancel].Subscribe(ButtonJustPressed, MoveCamera);
        conditional.Setup(OnConditionalChanged);
    }

    protected override void OnDisabled()
    {
        InputPlayer.Instance![InputActionIds.UICancel].Unsubscribe(ButtonJustPressed, MoveCamera);
        conditional.Dispose();
    }

    void OnConditionalChanged(bool holds)
    {
        if (holds) _enableFrame = Clock.Frame;
    }

    void MoveCamera(InputEvent e)
    {
        // The press that closed a screen, and so made the condition true, must not also move the camera.
        bool isAllowed = conditional.Evaluate() && Clock.Frame != _enableFrame && ModalStack.AcceptsInput(Object);
        if (isAllowed) requestMoveCameraToBookshopEvent.Invoke();
    }
}
