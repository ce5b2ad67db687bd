using Engine;
using Framework;
using static Engine.InputEventType;
using static Framework.InputActionIds;

namespace Game;

/// <summary>Steps through the filters of the furnishing screen with buttons of the gamepad or the keyboard.</summary>
/// <param name="layoutsToggle">The tab of the player's layouts, which one button opens and closes.</param>
public sealed class AttributeToggleManagerGPController(
    AttributeToggleManager attributeToggleManager, AttributeFilterToggle layoutsToggle)
    : DeviceSpecificController(RealControllerType.Joystick | RealControllerType.KeyboardAndMouse)
{
    protected override void OnEnabled()
    {
        var player = InputPlayer.Instance!;
        player[ScrollRight].Subscribe(ButtonRepeating, OnScrollRight);
        player[ScrollLeft].Subscribe(ButtonRepeating, OnScrollLeft);
        player[ToggleBookshop].Subscribe(ButtonJustPressed, OnToggleLayouts);
    }

    protected override void OnDisabled()
    {
        var player = InputPlayer.Instance!;
        player[ScrollRight].Unsubscribe(ButtonRepeating, OnScrollRight);
        player[ScrollLeft].Unsubscribe(ButtonRepeating, OnScrollLeft);
        player[ToggleBookshop].Unsubscribe(ButtonJustPressed, OnToggleLayouts);
    }

    void OnScrollRight(InputEvent e)
    {
        if (ModalStack.AcceptsInput(Object)) attributeToggleManager.ScrollRight();
    }

    void OnScrollLeft(InputEvent e)
    {
        if (ModalStack.AcceptsInput(Object)) attributeToggleManager.ScrollLeft();
    }

    void OnToggleLayouts(InputEvent e)
    {
        if (!layoutsToggle.Active || !ModalStack.AcceptsInput(Object)) return;

        if (layoutsToggle.IsOn()) UIManager.GetScreen<CustomizationUIManager>().ResetMask();
        else layoutsToggle.Navigatable.HandleSubmitInput(ignoreMouse: true);
    }
}
