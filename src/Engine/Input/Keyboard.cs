using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Which keys are down, and what is being typed.</summary>
public static class Keyboard
{
    static readonly HashSet<Key> held = [], down = [], up = [], repeating = [];

    /// <summary>Letters as the player's own keyboard writes them, while <see cref="StartTyping"/> is in force.</summary>
    public static event Action<string>? OnText;

    public static bool IsHeld(Key key) => held.Contains(key);
    public static bool WentDown(Key key) => down.Contains(key);
    public static bool WentUp(Key key) => up.Contains(key);

    /// <summary>Went down just now, or is held so long that the system repeats it: what moves a text cursor.</summary>
    public static bool WentDownOrRepeats(Key key) => repeating.Contains(key);

    public static bool AnyWentDown => down.Count > 0;

    public static bool IsShiftHeld => IsHeld(Key.LeftShift) || IsHeld(Key.RightShift);

    /// <summary>On a Mac the command key does as well.</summary>
    public static bool IsControlHeld =>
        IsHeld(Key.LeftControl) || IsHeld(Key.RightControl) || OperatingSystem.IsMacOS() && (IsHeld(Key.LeftSystem) || IsHeld(Key.RightSystem));

    /// <summary>A text field has the keyboard: keys drive no actions meanwhile.</summary>
    public static bool IsTyping { get; private set; }

    public static void StartTyping() => Window.SetTextInput(IsTyping = true);
    public static void StopTyping() => Window.SetTextInput(IsTyping = false);

    /// <summary>What the key writes or does on the player's own keyboard: "Z" may lie where others have "Y".</summary>
    public static string NameOf(Key key) =>
        SDL_GetKeyName(SDL_GetKeyFromScancode((SDL_Scancode)key, SDL_Keymod.SDL_KMOD_NONE, false)) is { Length: > 0 } name ? name : key.ToString();

    internal static void BeginFrame()
    {
        down.Clear();
        up.Clear();
        repeating.Clear();
    }

    internal static void HandleKey(Key key, bool isDown, bool isRepeat)
    {
        if (!isDown)
        {
            held.Remove(key);
            up.Add(key);
            return;
        }
        held.Add(key);
        repeating.Add(key);
        if (isRepeat) return;
        down.Add(key);
        LastController.Record(ControllerKind.Keyboard);
    }

    internal static void HandleText(string text) => OnText.InvokeSafely(text, nameof(Keyboard));
}
