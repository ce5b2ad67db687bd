namespace Engine;

/// <summary>The content asset that defines all input actions, their default bindings and the press timings.</summary>
public sealed class InputMap : Asset
{
    public float longPressTime = 1;             // seconds after which a held button counts as a long press
    public float repeatTime = 0.2f;             // seconds between the repeat events of a held button
    public ActionDefinition[] actions = [];

    /// <summary>The content entry for one input action, with its bindings for each kind of device.</summary>
    public sealed class ActionDefinition
    {
        public int id;
        public string name = "", category = "";
        public string? description;
        public BoundElement<Key>[] keyboard = [];
        public BoundElement<PointerButton>[] mouse = [];
        public BoundElement<PointerButton>[] idleMouse = [];        // mouse bindings while another device is in use
        public BoundElement<GamepadElement>[] gamepad = [];
        public BoundElement<TouchGesture>[] touch = [];             // only for showing it in texts
    }

    /// <summary>
    /// A key, button or axis as the input map file names it in a binding: "D", or "-A" for the negative direction.
    /// </summary>
    public readonly record struct BoundElement<T>(int Element, bool IsNegative) where T : struct, Enum
    {
        public static implicit operator BoundElement<T>(string text)
        {
            if (Enum.TryParse<T>(text.TrimStart('-'), out var element))
                return new((int)(object)element, text.StartsWith('-'));

            string suggestion = Spelling.Suggest(text, Enum.GetNames<T>());
            throw new FormatException($"there is no {typeof(T).Name} '{text}'{suggestion}");
        }
    }
}
