namespace Engine;

/// <summary>The kinds of input devices. Content stores these numbers, so they must not change.</summary>
public enum ControllerKind { Keyboard = 0, Mouse = 1, Joystick = 2, Touch = 20 }

/// <summary>
/// A set of input bindings for one kind of device that is enabled and disabled as a whole. A kind of device can have
/// several such sets (layouts), of which the game enables one.
/// </summary>
public sealed class ControllerMap(ControllerKind controller, int layout)
{
    public ControllerKind Controller => controller;
    public int Layout => layout;
    public bool Enabled { get; set; } = true;

    /// <summary>
    /// Whether this set of input bindings is in effect: enabled, and not blocked by an alert dialog or by typing.
    /// </summary>
    internal bool IsActive => Enabled && !Alert.IsOpen && !IsCapturedByTextField;

    bool IsCapturedByTextField => controller is ControllerKind.Keyboard && Keyboard.IsTyping;

    /// <summary>Returns the value of a key, button or axis. A tap shorter than a frame still reads as held.</summary>
    internal float Read(int element) => controller switch
    {
        ControllerKind.Keyboard => IsDown((Key)element) ? 1 : 0,
        ControllerKind.Mouse => IsDown((PointerButton)element) ? 1 : 0,
        ControllerKind.Touch => 0,              // gestures are only shown; the screens recognize them themselves
        _ => Gamepad.ReadStrongest((GamepadElement)element),
    };

    static bool IsDown(Key key) => Keyboard.IsHeld(key) || Keyboard.WentDown(key);
    static bool IsDown(PointerButton button) => Pointer.IsHeld(button) || Pointer.WentDown(button);
}
