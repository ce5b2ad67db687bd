using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The raw state of the keyboard in the current frame, and its text input.</summary>
public static class Keyboard
{
    static readonly HashSet<Key> held = [];

    // The keys that had an event in this frame.
    static readonly HashSet<Key> pressed = [], pressedOrRepeated = [];

    /// <summary>Raised with the characters that the player types while text input is on.</summary>
    public static event Action<string>? OnText;

    /// <summary>Whether any key was pressed in this frame.</summary>
    public static bool AnyWentDown => pressed.Count > 0;

    public static bool IsShiftHeld => IsHeld(Key.LeftShift) || IsHeld(Key.RightShift);

    /// <summary>Whether a Control key is held, or a Command key on macOS.</summary>
    public static bool IsControlHeld => IsHeld(Key.LeftControl) || IsHeld(Key.RightControl) || IsCommandHeld;

    /// <summary>Whether text input is on. While it is, keys do not drive input actions.</summary>
    public static bool IsTyping { get; private set; }

    static bool IsCommandHeld => OperatingSystem.IsMacOS() && (IsHeld(Key.LeftSystem) || IsHeld(Key.RightSystem));

    public static bool IsHeld(Key key) => held.Contains(key);

    /// <summary>Returns whether a key was pressed in this frame.</summary>
    public static bool WentDown(Key key) => pressed.Contains(key);

    /// <summary>Returns whether a key was pressed, or auto-repeated by the system, in this frame.</summary>
    public static bool WentDownOrRepeats(Key key) => pressedOrRepeated.Contains(key);

    /// <summary>Turns text input on: typed characters are reported, and keys stop driving input actions.</summary>
    public static void StartTyping() => SetTyping(true);

    public static void StopTyping() => SetTyping(false);

    /// <summary>Returns a key's name in the player's keyboard layout: Key.Y is "Z" on a German keyboard.</summary>
    public static string NameOf(Key key)
    {
        var keycode = SDL_GetKeyFromScancode((SDL_Scancode)key, SDL_Keymod.SDL_KMOD_NONE, false);
        return SDL_GetKeyName(keycode) is { Length: > 0 } name ? name : key.ToString();
    }

    internal static void BeginFrame()
    {
        pressed.Clear();
        pressedOrRepeated.Clear();
    }

    internal static void HandleKey(Key key, bool isDown, bool isRepeat)
    {
        if (!isDown)
        {
            held.Remove(key);
            return;
        }

        // Whoever wants another window mode that way must not press what has the focus.
        if (key is Key.Enter && IsHeld(Key.LeftAlt)) return;

        held.Add(key);
        pressedOrRepeated.Add(key);
        if (isRepeat) return;

        pressed.Add(key);
        LastController.Record(ControllerKind.Keyboard);
    }

    internal static void HandleText(string text) => OnText.InvokeSafely(text, nameof(Keyboard));

    static void SetTyping(bool isTyping)
    {
        IsTyping = isTyping;
        Window.SetTextInput(isTyping);
    }
}
