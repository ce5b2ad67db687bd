namespace Engine;

/// <summary>The kinds of devices, with the numbers that content stores.</summary>
public enum ControllerKind { Keyboard = 0, Mouse = 1, Joystick = 2 }

/// <summary>
/// All bindings of one kind of device, as a set that can be switched off. A kind may have several such sets (layouts), of
/// which the game chooses one.
/// </summary>
public sealed class ControllerMap(ControllerKind controller, int layout)
{
    public ControllerKind Controller => controller;
    public int Layout => layout;
    public bool Enabled { get; set; } = true;

    /// <summary>Whoever writes into a text field, or answers an alert, does not steer the game meanwhile.</summary>
    internal bool IsActive => Enabled && !Alert.IsOpen && !(controller is ControllerKind.Keyboard && Keyboard.IsTyping);

    internal float Read(int element) => controller switch
    {
        ControllerKind.Keyboard => Keyboard.IsHeld((Key)element) || Keyboard.WentDown((Key)element) ? 1 : 0,
        ControllerKind.Mouse => Pointer.IsHeld((PointerButton)element) || Pointer.WentDown((PointerButton)element) ? 1 : 0,
        _ => Gamepad.ReadStrongest((GamepadElement)element),
    };
}
