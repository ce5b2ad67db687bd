using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The full-screen and windowed modes of the window. The numbers are stored in files.</summary>
public enum WindowMode { ExclusiveFullScreen = 0, FullScreenWindow = 1, MaximizedWindow = 2, Windowed = 3 }

/// <summary>A display mode: width and height in pixels, and the refresh rate in hertz.</summary>
public readonly record struct Resolution(int Width, int Height, float RefreshRate);

/// <summary>How the window is shown: on which monitor, in which mode and size, with vsync and a frame limit.</summary>
public static unsafe class Display
{
    const string LastModePreference = "window";
    const float DefaultRefreshRate = 60;
    const int TypicalBarsHeight = 80;           // of the task bar and a title bar, which full screen hides

    [OutlivesRestart("the window keeps it")] static int swapInterval = 1;
    [OutlivesRestart("the monitor stays the same")] static float refreshRate = DefaultRefreshRate;

    /// <summary>
    /// Raised when the window has moved to another monitor, the monitor's mode has changed, or monitors were connected
    /// or removed.
    /// </summary>
    public static event Action? OnChanged;

    /// <summary>The desktop resolution of the window's monitor. Without a window, the simulated window size.</summary>
    public static Resolution Current
    {
        get
        {
            var mode = Window.IsOpen ? SDL_GetDesktopDisplayMode(Id) : null;
            if (mode is null) return new((int)Window.Size.X, (int)Window.Size.Y, DefaultRefreshRate);
            return ToResolution(mode);
        }
    }

    /// <summary>The full-screen resolutions that the window's monitor supports, the largest first.</summary>
    public static IReadOnlyList<Resolution> SupportedResolutions
    {
        get
        {
            if (!Window.IsOpen) return [Current];

            int count;
            var modes = SDL_GetFullscreenDisplayModes(Id, &count);
            var resolutions = new List<Resolution>(count);
            for (int i = 0; i < count; i++) resolutions.Add(ToResolution(modes[i]));
            SDL_free((nint)modes);
            return resolutions;
        }
    }

    /// <summary>The largest size, in points, with which a window and its frame fit on the monitor.</summary>
    public static Vector2 LargestWindow
    {
        get
        {
            var desktop = Window.IsOpen ? SDL_GetDesktopDisplayMode(Id) : null;
            if (desktop is null) return Window.Size;

            bool isFullScreen = Mode is WindowMode.ExclusiveFullScreen or WindowMode.FullScreenWindow;
            return !isFullScreen && FindRoomForWindow() is { } room
                ? new(room.w, room.h)
                : new(desktop->w, desktop->h - TypicalBarsHeight);
        }
    }

    /// <summary>
    /// How many times larger than usual the player wants to see things on the window's monitor. The system enlarges
    /// windows itself on some platforms, and then this stays 1.
    /// </summary>
    public static float Scale => Window.IsOpen ? SDL_GetWindowDisplayScale(Window.Handle) / Window.PixelDensity : 1;

    public static WindowMode Mode
    {
        get
        {
            var flags = Window.IsOpen ? SDL_GetWindowFlags(Window.Handle) : 0;
            bool isFullScreen = flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN);
            bool isMaximized = flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED);
            if (!isFullScreen) return isMaximized ? WindowMode.MaximizedWindow : WindowMode.Windowed;

            bool isExclusive = SDL_GetWindowFullscreenMode(Window.Handle) is not null;
            return isExclusive ? WindowMode.ExclusiveFullScreen : WindowMode.FullScreenWindow;
        }
    }

    /// <summary>The vsync interval: how many monitor refreshes each frame is shown for. At least 1.</summary>
    public static int SwapInterval
    {
        get => swapInterval;
        set
        {
            swapInterval = Math.Max(value, 1);
            if (!Window.IsOpen) return;

            int interval = IsUncapped ? 0 : swapInterval;
            if (!SDL_GL_SetSwapInterval(interval)) SDL_GL_SetSwapInterval(1);
        }
    }

    /// <summary>
    /// Whether vsync and the frame limit are off, so that the duration of a frame shows how fast the computer can draw.
    /// </summary>
    public static bool IsUncapped
    {
        get;
        set
        {
            field = value;
            SwapInterval = swapInterval;
        }
    }

    /// <summary>The maximum number of frames per second, or -1 for the monitor's refresh rate.</summary>
    [field: OutlivesRestart("the window keeps it")]
    public static int FrameRateLimit { get; set; } = -1;

    /// <summary>
    /// The minimum duration of a frame in seconds. It is 5 % below the frame limit, so that vsync sets the pace where
    /// it works.
    /// </summary>
    internal static double MinFrameSeconds =>
        IsUncapped ? 0 : 0.95 / (FrameRateLimit > 0 ? FrameRateLimit : refreshRate);

    static SDL_DisplayID Id => SDL_GetDisplayForWindow(Window.Handle);

    /// <summary>
    /// Changes the window's mode, size and monitor, and remembers them for the next launch. The size only applies to the
    /// windowed mode, in points, and to the exclusive one, in pixels. A hidden window is left unchanged.
    /// </summary>
    public static void SetMode(int width, int height, WindowMode mode, int monitor)
    {
        if (!Window.IsOpen || SDL_GetWindowFlags(Window.Handle).HasFlag(SDL_WindowFlags.SDL_WINDOW_HIDDEN)) return;

        int oldWidth, oldHeight;
        SDL_GetWindowSize(Window.Handle, &oldWidth, &oldHeight);
        bool isSameWindow = (width, height, monitor) == (oldWidth, oldHeight, Monitors.Current);
        if (mode is WindowMode.Windowed && Mode == mode && isSameWindow) return;

        ApplyMode(width, height, mode, monitor);
        Preferences.Set(LastModePreference, $"{width} {height} {(int)mode} {monitor}");
    }

    /// <summary>
    /// Applies the window's last mode, size and monitor, which <see cref="SetMode"/> has stored. Before that, the window
    /// keeps the size with which it was opened, as far as the monitor has room for it.
    /// </summary>
    internal static void RestoreLastMode()
    {
        string[] words = Preferences.Get(LastModePreference, "").Split(' ');
        int[] numbers = Array.ConvertAll(words, static word => int.TryParse(word, out int number) ? number : 0);
        if (numbers is [var width, var height, var mode, var monitor] && Window.IsValidSize(width, height))
            ApplyMode(width, height, (WindowMode)mode, monitor);
        else
            ResizeAndCentre(Window.InitialSize.Width, Window.InitialSize.Height, Monitors.Current);
    }

    /// <summary>Reads the monitor's refresh rate again and raises <see cref="OnChanged"/>.</summary>
    internal static void Refresh()
    {
        if (Current.RefreshRate is > 0 and var rate) refreshRate = rate;
        OnChanged.InvokeSafely(nameof(Display));
    }

    static void ApplyMode(int width, int height, WindowMode mode, int monitor)
    {
        if (monitor != Monitors.Current) MoveTo(monitor);

        SDL_DisplayMode closest;
        bool isExclusive = mode is WindowMode.ExclusiveFullScreen
            && SDL_GetClosestFullscreenDisplayMode(Monitors.GetId(monitor), width, height, 0, true, &closest);
        SDL_SetWindowFullscreenMode(Window.Handle, isExclusive ? &closest : null);
        SDL_SetWindowFullscreen(Window.Handle, mode is WindowMode.ExclusiveFullScreen or WindowMode.FullScreenWindow);

        if (mode is WindowMode.MaximizedWindow) SDL_MaximizeWindow(Window.Handle);
        else if (mode is WindowMode.Windowed) ResizeAndCentre(width, height, monitor);
    }

    /// <summary>Moves the window to another monitor, where it becomes full-screen again if need be.</summary>
    static void MoveTo(int monitor)
    {
        SDL_SetWindowFullscreen(Window.Handle, false);
        SDL_RestoreWindow(Window.Handle);
        SDL_SyncWindow(Window.Handle);
        Centre(monitor);
        SDL_SyncWindow(Window.Handle);
    }

    /// <summary>
    /// Resizes and centres the window. It does not grow beyond the monitor: its edges would be out of reach, and a huge
    /// size from a damaged file would exhaust the graphics memory.
    /// </summary>
    static void ResizeAndCentre(int width, int height, int monitor)
    {
        SDL_RestoreWindow(Window.Handle);
        var largest = LargestWindow;
        width = Math.Min(width, (int)largest.X);
        height = Math.Min(height, (int)largest.Y);
        SDL_SetWindowSize(Window.Handle, width, height);

        if (FindRoomForWindow() is { } room)
            SDL_SetWindowPosition(Window.Handle, room.x + (room.w - width) / 2, room.y + (room.h - height) / 2);
        else
            Centre(monitor);
    }

    /// <summary>
    /// Returns the part of the monitor that the window can fill, in points. Its frame and the system's bars lie outside.
    /// Returns null if the system does not tell.
    /// </summary>
    static SDL_Rect? FindRoomForWindow()
    {
        // Wayland hides where its bars are: SDL then reports the whole monitor, and no frame.
        if (SDL_GetCurrentVideoDriver() == "wayland") return null;

        SDL_Rect room;
        if (!SDL_GetDisplayUsableBounds(Id, &room)) return null;

        int top, left, bottom, right;
        if (SDL_GetWindowBordersSize(Window.Handle, &top, &left, &bottom, &right))
        {
            room.x += left;
            room.y += top;
            room.w -= left + right;
            room.h -= top + bottom;
        }
        return room;
    }

    static void Centre(int monitor)
    {
        int position = (int)SDL_WINDOWPOS_CENTERED_DISPLAY(Monitors.GetId(monitor));
        SDL_SetWindowPosition(Window.Handle, position, position);
    }

    static Resolution ToResolution(SDL_DisplayMode* mode) => new(
        (int)MathF.Round(mode->w * mode->pixel_density),
        (int)MathF.Round(mode->h * mode->pixel_density),
        mode->refresh_rate);
}
