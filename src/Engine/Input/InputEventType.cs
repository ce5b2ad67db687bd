namespace Engine;

/// <summary>
/// The kinds of events that an input action can trigger. A short press ends where a long press begins, and a single
/// press is reported once it can no longer become a double press. Content stores these numbers.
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
    NegativeButtonDoublePressJustReleased = 150, NegativeButtonSinglePressed,
    NegativeButtonJustSinglePressed, NegativeButtonSinglePressJustReleased,
}
