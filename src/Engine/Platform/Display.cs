using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>How the window lies on the screen, with the numbers that content stores.</summary>
public enum WindowMode { ExclusiveFullScreen = 0, FullScreenWindow = 1, MaximizedWindow = 2, Windowed = 3 }

/// <summary>A size of the screen in the system's points, and how many pictures it shows a second.</summary>
public readonly record struct Resolution(int Width, int Height, float RefreshRate);

/// <summary>The screen that the window is on, and how fast the game fills it.</summary>
public static unsafe class Display
{
    const string LastWindow = "window";         // among the preferences

    [OutlivesRestart("the window keeps it")] static int syncCount = 1;
    [OutlivesRestart("the screen stays the same")] static float refreshRate = 60;

    /// <summary>The screen is another one now, or shows another number of pictures a second.</summary>
    public static event Action? OnChanged;

    public static Resolution Current =>
        Window.IsOpen && SDL_GetDesktopDisplayMode(Id) is var mode && mode is not null ? Describe(mode) : new((int)Window.Size.X, (int)Window.Size.Y, 60);

    /// <summary>What the screen offers, the largest first.</summary>
    public static IReadOnlyList<Resolution> SupportedResolutions
    {
        get
        {
            if (!Window.IsOpen) return [Current];
            int count;
            var modes = SDL_GetFullscreenDisplayModes(Id, &count);
            var found = new List<Resolution>(count);
            for (int i = 0; i < count; i++) found.Add(Describe(modes[i]));
            SDL_free((nint)modes);
            return found;
        }
    }

    public static WindowMode Mode
    {
        get
        {
            var flags = Window.IsOpen ? SDL_GetWindowFlags(Window.Handle) : 0;
            if (flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN))
                return SDL_GetWindowFullscreenMode(Window.Handle) is null ? WindowMode.FullScreenWindow : WindowMode.ExclusiveFullScreen;
            return flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) ? WindowMode.MaximizedWindow : WindowMode.Windowed;
        }
    }

    /// <summary>Every picture stays for this many pictures of the screen, at least one.</summary>
    public static int SwapInterval
    {
        get => syncCount;
        set
        {
            syncCount = Math.Max(value, 1);
            if (Window.IsOpen && !SDL_GL_SetSwapInterval(syncCount)) SDL_GL_SetSwapInterval(1);
        }
    }

    /// <summary>The most pictures a second, or -1 for as many as the screen shows.</summary>
    [field: OutlivesRestart("the window keeps it")] public static int FrameRateLimit { get; set; } = -1;

    /// <summary>Seconds. A little less than asked for: the screen sets the beat, this only keeps the game from running ahead of it.</summary>
    internal static double MinFrameSeconds => 0.95 / (FrameRateLimit > 0 ? FrameRateLimit : refreshRate);

    /// <summary>
    /// The size counts for a plain window and for a screen that is taken over; the others fill what is there. A window that nobody
    /// sees stays as it is.
    /// </summary>
    public static void SetMode(int width, int height, WindowMode mode)
    {
        if (!Window.IsOpen || SDL_GetWindowFlags(Window.Handle).HasFlag(SDL_WindowFlags.SDL_WINDOW_HIDDEN)) return;
        int oldWidth, oldHeight;
        SDL_GetWindowSize(Window.Handle, &oldWidth, &oldHeight);
        if (mode is WindowMode.Windowed && Mode == mode && (width, height) == (oldWidth, oldHeight)) return;
        Change(width, height, mode);
        Preferences.Set(LastWindow, $"{width} {height} {(int)mode}");
    }

    /// <summary>As it was set last.</summary>
    internal static void RestoreLastMode()
    {
        int[] last = Array.ConvertAll(Preferences.Get(LastWindow, "").Split(' '), static number => int.TryParse(number, out int value) ? value : 0);
        if (last is [> 0 and var width, > 0 and var height, var mode]) Change(width, height, (WindowMode)mode);
    }

    internal static void Refresh()
    {
        if (Current.RefreshRate is > 0 and var rate) refreshRate = rate;
        OnChanged.InvokeSafely(nameof(Display));
    }

    static void Change(int width, int height, WindowMode mode)
    {
        SDL_DisplayMode closest;
        bool isExclusive = mode is WindowMode.ExclusiveFullScreen && SDL_GetClosestFullscreenDisplayMode(Id, width, height, 0, true, &closest);
        SDL_SetWindowFullscreenMode(Window.Handle, isExclusive ? &closest : null);
        SDL_SetWindowFullscreen(Window.Handle, mode is WindowMode.ExclusiveFullScreen or WindowMode.FullScreenWindow);
        if (mode is WindowMode.MaximizedWindow) SDL_MaximizeWindow(Window.Handle);
        if (mode is not WindowMode.Windowed) return;
        SDL_RestoreWindow(Window.Handle);
        SDL_SetWindowSize(Window.Handle, width, height);
        SDL_SetWindowPosition(Window.Handle, (int)SDL_WINDOWPOS_CENTERED, (int)SDL_WINDOWPOS_CENTERED);
    }

    static SDL_DisplayID Id => SDL_GetDisplayForWindow(Window.Handle);

    static Resolution Describe(SDL_DisplayMode* mode) => new(mode->w, mode->h, mode->refresh_rate);
}
