namespace Engine;

/// <summary>All actions and what drives them, as content describes it.</summary>
public sealed class InputMap : Asset
{
    public float longPressTime = 1;             // seconds
    public float repeatTime = 0.2f;             // seconds between two events of a button that repeats while it is held
    public ActionDefinition[] actions = [];

    public sealed class ActionDefinition
    {
        public int id;
        public string name = "", category = "";
        public string? description;
        public BoundElement<Key>[] keyboard = [];
        public BoundElement<PointerButton>[] mouse = [];
        public BoundElement<PointerButton>[] idleMouse = [];        // while another device is in use
        public BoundElement<GamepadElement>[] gamepad = [];
    }

    /// <summary>A part of a device by its number, written as "D", or as "-A" where it drives the action the other way.</summary>
    public readonly record struct BoundElement<T>(int Element, bool IsNegative) where T : struct, Enum
    {
        public static implicit operator BoundElement<T>(string text) =>
            Enum.TryParse<T>(text.TrimStart('-'), out var element) ? new((int)(object)element, text.StartsWith('-'))
            : throw new FormatException($"there is no {typeof(T).Name} '{text}'{Spelling.Suggest(text, Enum.GetNames<T>())}");
    }
}
