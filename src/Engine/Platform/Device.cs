using System.Globalization;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Engine;

/// <summary>System information, and services of the operating system: clipboard, screen saver and browser.</summary>
public static class Device
{
    const string IdPreference = "device_id";
    const string InvariantLanguage = "iv";

    static string clipboardWithoutWindow = "";

    public static string OperatingSystem => RuntimeInformation.OSDescription;
    public static string Model => $"{RuntimeInformation.OSArchitecture}, {Environment.ProcessorCount} cores";
    public static int MemoryMegabytes => SDL_GetSystemRAM();

    /// <summary>The English name of the system's language, such as "German". "English" if none is set.</summary>
    public static string Language
    {
        get
        {
            string code = CultureInfo.CurrentUICulture.TwoLetterISOLanguageName;
            return code == InvariantLanguage ? "English" : new CultureInfo(code).EnglishName;
        }
    }

    /// <summary>A random identifier of this installation, created on first use and kept in the preferences.</summary>
    public static string Id
    {
        get
        {
            string id = Preferences.Get(IdPreference, "");
            if (Guid.TryParseExact(id, "N", out _)) return id;

            id = Guid.NewGuid().ToString("N");
            Preferences.Set(IdPreference, id);
            return id;
        }
    }

    /// <summary>The text on the system clipboard. Without a window, a clipboard private to the process.</summary>
    public static string Clipboard
    {
        get => Window.IsOpen ? SDL_GetClipboardText() ?? "" : clipboardWithoutWindow;
        set
        {
            clipboardWithoutWindow = value;
            if (Window.IsOpen) SDL_SetClipboardText(value);
        }
    }

    /// <summary>Blocks or allows the screen saver and the display's sleep.</summary>
    public static void KeepAwake(bool isOn)
    {
        if (!Window.IsOpen) return;

        if (isOn) SDL_DisableScreenSaver();
        else SDL_EnableScreenSaver();
    }

    /// <summary>
    /// Opens an HTTP or HTTPS address in the player's browser and returns whether that worked. Other schemes are
    /// refused, because they could start a program.
    /// </summary>
    public static bool OpenUrl(string address)
    {
        if (Uri.TryCreate(address, UriKind.Absolute, out var url) && url.Scheme is "https" or "http")
            return SDL_OpenURL(url.AbsoluteUri);

        Log.Warning($"[Device] not a web address: {address}");
        return false;
    }
}
