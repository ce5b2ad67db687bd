namespace Engine;

/// <summary>The parts of a gamepad, by their place: "South" is the lowest of the four round buttons. Sticks point up and right.</summary>
public enum GamepadElement
{
    LeftStickX, LeftStickY, RightStickX, RightStickY, LeftTrigger, RightTrigger,
    South, East, West, North, Back, Guide, Start, LeftStickButton, RightStickButton, LeftShoulder, RightShoulder,
    DPadUp, DPadDown, DPadLeft, DPadRight,
    LeftStick, RightStick, DPad,                // moved in any direction
}
