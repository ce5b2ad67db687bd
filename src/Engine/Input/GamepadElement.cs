namespace Engine;

/// <summary>
/// The axes and buttons of a gamepad, named by position: South is the bottom face button. Stick axes are positive
/// upwards and to the right.
/// </summary>
public enum GamepadElement
{
    // Axes and buttons are each in the order of SDL's enums.
    LeftStickX, LeftStickY, RightStickX, RightStickY, LeftTrigger, RightTrigger,
    South, East, West, North, Back, Guide, Start, LeftStickButton, RightStickButton, LeftShoulder, RightShoulder,
    DPadUp, DPadDown, DPadLeft, DPadRight,

    // These respond to movement in any direction.
    LeftStick, RightStick, DPad,
}
