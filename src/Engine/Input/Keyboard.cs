using System.Collections;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Which keys are down, and what is being typed.</summary>
public static class Keyboard
{
    const int KeyCount = 512;
    static readonly BitArray held = new(KeyCount), down = new(KeyCount), up = new(KeyCount), repeating = new(KeyCount);
    static bool hasNews;

    /// <summary>Letters as the player's own keyboard writes them, while <see cref="StartTyping"/> is in force.</summary>
    public static event Action<string>? OnText;

    public static bool IsHeld(Key key) => held[(int)key];
    public static bool WentDown(Key key) => down[(int)key];
    public static bool WentUp(Key key) => up[(int)key];

    /// <summary>Went down just now, or is held so long that the system repeats it: what moves a text cursor.</summary>
    public static bool WentDownOrRepeats(Key key) => repeating[(int)key];

    public static bool AnyWentDown => down.HasAnySet();

    public static bool IsShiftHeld => IsHeld(Key.LeftShift) || IsHeld(Key.RightShift);
    public static bool IsControlHeld => IsHeld(Key.LeftControl) || IsHeld(Key.RightControl);

    /// <summary>A text field has the keyboard: keys drive no actions meanwhile.</summary>
    public static bool IsTyping { get; private set; }

    public static void StartTyping() => Window.SetTyping(IsTyping = true);
    public static void StopTyping() => Window.SetTyping(IsTyping = false);

    /// <summary>What the key writes or does on the player's own keyboard: "Z" may lie where others have "Y".</summary>
    public static string NameOf(Key key) =>
        SDL_GetKeyName(SDL_GetKeyFromScancode((SDL_Scancode)key, SDL_Keymod.SDL_KMOD_NONE, false)) is { Length: > 0 } name ? name : key.ToString();

    internal static void BeginFrame()
    {
        if (!hasNews) return;
        hasNews = false;
        down.SetAll(false);
        up.SetAll(false);
        repeating.SetAll(false);
    }

    internal static void Press(Key key, bool isDown, bool isRepeat)
    {
        hasNews = true;
        held[(int)key] = isDown;
        if (isDown) repeating[(int)key] = true;
        if (isRepeat) return;
        (isDown ? down : up)[(int)key] = true;
        if (isDown) LastController.Is(ControllerKind.Keyboard);
    }

    internal static void Type(string text) => OnText?.Invoke(text);
}
