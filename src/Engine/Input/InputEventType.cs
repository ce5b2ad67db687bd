namespace Engine;

/// <summary>
/// What one can be told about an action, with the numbers that content stores. A short press ends where a long one
/// begins; a single press is known as such when no second one can follow any more.
/// </summary>
public enum InputEventType
{
    Update = 0,
    ButtonPressed, ButtonUnpressed, ButtonJustPressed, ButtonJustReleased,
    ButtonDoublePressed, ButtonJustDoublePressed,
    ButtonPressedForTime, ButtonJustPressedForTime, ButtonPressedForTimeJustReleased,
    ButtonShortPressed, ButtonJustShortPressed, ButtonShortPressJustReleased,
    ButtonLongPressed, ButtonJustLongPressed, ButtonLongPressJustReleased,
    ButtonRepeating,
    NegativeButtonPressed, NegativeButtonUnpressed, NegativeButtonJustPressed, NegativeButtonJustReleased,
    NegativeButtonDoublePressed, NegativeButtonJustDoublePressed,
    NegativeButtonPressedForTime, NegativeButtonJustPressedForTime, NegativeButtonPressedForTimeJustReleased,
    NegativeButtonShortPressed, NegativeButtonJustShortPressed, NegativeButtonShortPressJustReleased,
    NegativeButtonLongPressed, NegativeButtonJustLongPressed, NegativeButtonLongPressJustReleased,
    NegativeButtonRepeating,
    AxisActive, AxisInactive, AxisRawActive, AxisRawInactive, AxisActiveOrJustInactive, AxisRawActiveOrJustInactive,
    ButtonDoublePressJustReleased = 100, ButtonSinglePressed, ButtonJustSinglePressed, ButtonSinglePressJustReleased,
    NegativeButtonDoublePressJustReleased = 150, NegativeButtonSinglePressed, NegativeButtonJustSinglePressed, NegativeButtonSinglePressJustReleased,
}
