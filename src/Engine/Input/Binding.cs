namespace Engine;

/// <summary>An input binding: connects an input action to one key, button or stick axis of a device.</summary>
/// <param name="isNegative">True if the element drives the action's axis in the negative direction.</param>
public sealed class Binding(ControllerMap map, int element, bool isNegative = false)
{
    bool wasMapActive = true;

    public ControllerMap Map => map;

    /// <summary>Whether the key, button or stick drives the action's axis in the negative direction.</summary>
    public bool IsNegative => isNegative;

    /// <summary>
    /// The key, mouse button, or gamepad button or axis of an input binding, as the number of its enum value.
    /// </summary>
    public int Element { get; set; } = element;

    /// <summary>The display name of the bound key or button. Keys are named by the player's keyboard layout.</summary>
    public string ElementName => map.Controller switch
    {
        ControllerKind.Keyboard => Keyboard.NameOf((Key)Element),
        ControllerKind.Mouse => ((PointerButton)Element).ToString(),
        ControllerKind.Touch => ((TouchGesture)Element).ToString(),
        _ => ((GamepadElement)Element).ToString(),
    };

    /// <summary>
    /// Returns the value of the bound key, button or axis, from -1 to 1, or 0 while its set of input bindings is
    /// inactive.
    /// </summary>
    /// <param name="isStalePress">Set to true if the element is already held as the map becomes active.</param>
    internal float Read(ref bool isStalePress)
    {
        bool isMapActive = map.IsActive;
        bool hasJustActivated = isMapActive && !wasMapActive;
        wasMapActive = isMapActive;
        if (!isMapActive) return 0;

        float value = map.Read(Element);
        if (hasJustActivated && value != 0) isStalePress = true;
        return isNegative ? -value : value;
    }
}
