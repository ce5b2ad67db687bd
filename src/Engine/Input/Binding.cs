namespace Engine;

/// <summary>Joins an action to a key, a button or a stick: <see cref="Element"/> is its number on that device.</summary>
public sealed class Binding(ControllerMap map, int element, bool isNegative = false)
{
    bool wasInForce = true;

    public ControllerMap Map => map;
    public int Element { get; set; } = element;

    /// <summary>What is printed there, in the player's own alphabet for keys.</summary>
    public string ElementName => map.Controller switch
    {
        ControllerKind.Keyboard => Keyboard.NameOf((Key)Element),
        ControllerKind.Mouse => ((PointerButton)Element).ToString(),
        _ => ((GamepadElement)Element).ToString(),
    };

    /// <param name="isOld">Becomes true when the element was held before its map came into force.</param>
    internal float Read(ref bool isOld)
    {
        bool wakesUp = !wasInForce;
        wasInForce = map.IsActive;
        if (!wasInForce) return 0;
        float value = map.Read(Element);
        isOld |= wakesUp && value != 0;
        return isNegative ? -value : value;
    }
}
