using System.Globalization;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Engine;

/// <summary>The machine the game runs on, and the few things the game may ask of it.</summary>
public static class Device
{
    static string copied = "";

    public static string OperatingSystem => RuntimeInformation.OSDescription;
    public static string Model => $"{RuntimeInformation.OSArchitecture}, {Environment.ProcessorCount} cores";
    public static int MemoryMegabytes => SDL_GetSystemRAM();

    /// <summary>The language the player's system speaks, by its English name: "German".</summary>
    public static string Language => CultureInfo.CurrentUICulture.TwoLetterISOLanguageName is not "iv" and var language
        ? new CultureInfo(language).EnglishName : "English";        // some systems speak none

    /// <summary>The same on every start, and says nothing about the player.</summary>
    public static string Id
    {
        get
        {
            string id = Preferences.Get("device_id", "");
            if (Guid.TryParseExact(id, "N", out _)) return id;
            id = Guid.NewGuid().ToString("N");
            Preferences.Set("device_id", id);
            return id;
        }
    }

    /// <summary>The text that the player copied last, here or elsewhere.</summary>
    public static string Clipboard
    {
        get => Window.IsOpen ? SDL_GetClipboardText() ?? "" : copied;
        set
        {
            copied = value;
            if (Window.IsOpen) SDL_SetClipboardText(value);
        }
    }

    /// <summary>Whether the screen stays on while nobody touches anything.</summary>
    public static void KeepAwake(bool isOn)
    {
        if (!Window.IsOpen) return;
        if (isOn) SDL_DisableScreenSaver(); else SDL_EnableScreenSaver();
    }

    /// <summary>Shows a page in the player's browser. Anything but a web address is refused: it could start a program.</summary>
    public static bool OpenUrl(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var page) && page.Scheme is "https" or "http") return SDL_OpenURL(page.AbsoluteUri);
        Log.Warning($"[Device] not a web address: {address}");
        return false;
    }
}
