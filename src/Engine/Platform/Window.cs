using System.Numerics;
using SDL;
using Silk.NET.OpenGL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// The game's only window and its OpenGL context. The game also runs without opening it, as in most tests; the class
/// then only holds a simulated size.
/// </summary>
public static unsafe class Window
{
    const int MinWidth = 320, MinHeight = 180;
    const int MaxSide = 16_384;                 // the largest texture of most graphics cards
    const int IconSize = 64;
    const string StaysOpen = "the window stays open";

    [OutlivesRestart(StaysOpen)] static SDL_Window* window;
    [OutlivesRestart(StaysOpen)] static SDL_GLContextState* context;
    [OutlivesRestart(StaysOpen)] static bool showsWithNextFrame;

    /// <summary>Raised when the player or the operating system asks the game to end.</summary>
    public static event Action? OnCloseRequested;

    /// <summary>
    /// Raised when another program has destroyed the window, or the system's compositor has ended, so nothing can be shown
    /// any more.
    /// </summary>
    public static event Action? OnDestroyed;

    /// <summary>Raised with true when the window gains the input focus, and with false when it loses it.</summary>
    public static event Action<bool>? OnFocusChanged;

    public static bool IsOpen => window is not null;

    /// <summary>The size of the window's drawable area, in pixels.</summary>
    [field: OutlivesRestart(StaysOpen)]
    public static Vector2 Size { get; internal set; } = new(1920, 1080);

    /// <summary>
    /// The part of the window that no camera notch and no rounded corner covers, in pixels from the bottom left.
    /// </summary>
    [field: OutlivesRestart(StaysOpen)]
    public static Rectangle SafeArea { get; internal set; } = new(default, Size);

    /// <summary>Pixels per point, the unit in which the system measures windows and mouse positions.</summary>
    [field: OutlivesRestart(StaysOpen)]
    public static float PixelDensity { get; private set; } = 1;

    [field: OutlivesRestart(StaysOpen)]
    public static bool HasFocus { get; private set; } = true;

    /// <summary>Whether frames keep running while the window does not have the focus.</summary>
    public static bool RunsInBackground { get; set; } = true;

    /// <summary>The size with which the window was opened, in points.</summary>
    [field: OutlivesRestart(StaysOpen)]
    internal static (int Width, int Height) InitialSize { get; private set; }

    /// <summary>
    /// Whether the window is gone, see <see cref="OnDestroyed"/>. Drawing must stop then: a driver can take the missing
    /// window for a huge one and spend gigabytes on its buffers.
    /// </summary>
    [field: OutlivesRestart("a restart opens no new window")]
    internal static bool IsDestroyed { get; private set; }

    internal static SDL_Window* Handle => window;
    internal static bool IsSuspended => !HasFocus && !RunsInBackground;

    /// <summary>Creates the window with an OpenGL 4.3 context, or 3.3. It appears with the first frame.</summary>
    /// <param name="hidden">True renders as usual but never shows the window, and needs no display.</param>
    /// <exception cref="StartError">There is no display or no suitable graphics driver.</exception>
    public static void Open(string title, int width, int height, bool hidden = false)
    {
        NativeHeap.UseHugePages();
        if (!InitializeVideo(allowOffscreen: hidden))
            throw new StartError("Error_No_Display", SDL_GetError() ?? "");
        X11.InstallHandlers();

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
            | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        window = SDL_CreateWindow(title, width, height, flags);
        if (window is null) throw NoDriver();
        SDL_SetWindowMinimumSize(window, MinWidth, MinHeight);
        InitialSize = (width, height);
        Wayland.Watch();

        bool isModern = CreateContext(4, 3);
        if (!isModern && !CreateContext(3, 3)) throw NoDriver();
        if (!isModern) Log.Message("[Window] OpenGL 4.3 is unavailable; using 3.3");
        Gpu.Initialize(GL.GetApi(name => SDL_GL_GetProcAddress(name)), isModern);

        RefreshSize();
        Display.Refresh();
        Display.SwapInterval = 1;
        showsWithNextFrame = !hidden;

        static StartError NoDriver() => new("Error_No_OpenGL", SDL_GetError() ?? "");
    }

    /// <summary>
    /// Closes the window before the process ends. Without this, a monitor would keep the resolution of exclusive full
    /// screen.
    /// </summary>
    public static void Close()
    {
        if (!IsOpen || IsDestroyed) return;

        SDL_DestroyWindow(window);
        window = null;
    }

    /// <summary>Returns whether a width and height, in points, are a possible size for the window.</summary>
    public static bool IsValidSize(float width, float height) =>
        width is >= MinWidth and <= MaxSide && height is >= MinHeight and <= MaxSide;

    /// <summary>Detaches the OpenGL context from the calling thread, so that another thread can use it.</summary>
    public static void ReleaseContext() => SDL_GL_MakeCurrent(window, null);

    /// <summary>Binds the OpenGL context to the calling thread. The previous thread must have released it.</summary>
    public static void MakeContextCurrent() => SDL_GL_MakeCurrent(window, context);

    /// <summary>Sets the window's icon for the title bar and the task bar.</summary>
    public static void SetIcon(Picture picture)
    {
        if (!IsOpen) return;

        var surface = CreateSurface(picture, new(IconSize));
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }

    /// <summary>Swaps the window's buffers to show the finished frame.</summary>
    internal static void Present()
    {
        if (showsWithNextFrame)
        {
            // Showing the window only now, in its last mode, avoids an empty window that changes its size.
            showsWithNextFrame = false;
            Display.RestoreLastMode();
            SDL_ShowWindow(window);
        }

        if (Wayland.HasEnded) HandleDestroyed();
        else SDL_GL_SwapWindow(window);
    }

    internal static void RequestClose() => OnCloseRequested.InvokeSafely(nameof(Window));

    internal static void HandleDestroyed()
    {
        IsDestroyed = true;
        OnDestroyed.InvokeSafely(nameof(Window));
    }

    internal static void RefreshSize()
    {
        int width, height;
        if (!SDL_GetWindowSizeInPixels(window, &width, &height)) return;

        Size = new(width, height);
        PixelDensity = SDL_GetWindowPixelDensity(window);
        SafeArea = FindSafeArea();
    }

    internal static void SetFocus(bool hasFocus)
    {
        HasFocus = hasFocus;
        OnFocusChanged.InvokeSafely(hasFocus, nameof(Window));
    }

    internal static void SetTextInput(bool isOn)
    {
        if (!IsOpen) return;

        if (isOn) SDL_StartTextInput(window);
        else SDL_StopTextInput(window);
    }

    /// <summary>Rasterizes a picture into an SDL surface with straight alpha. The caller destroys it.</summary>
    internal static SDL_Surface* CreateSurface(Picture picture, Vector2 size)
    {
        using var bitmap = RasterImage.Rasterize(new(picture, (int)size.X, (int)size.Y)).Pixels!;
        using var pixels = bitmap.PeekPixels();

        var surface = SDL_CreateSurface(bitmap.Width, bitmap.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888);
        var format = new SKImageInfo(bitmap.Width, bitmap.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        pixels.ReadPixels(format, surface->pixels, surface->pitch);
        return surface;
    }

    static Rectangle FindSafeArea()
    {
        SDL_Rect area;
        int width, height;
        if (!SDL_GetWindowSafeArea(window, &area) || !SDL_GetWindowSize(window, &width, &height))
            return new(default, Size);

        // The margins are converted, not the sides, so that rounding adds none where there is none.
        var bottomLeft = new Vector2(area.x, height - area.y - area.h) * PixelDensity;
        var topRight = Size - new Vector2(width - area.x - area.w, area.y) * PixelDensity;
        return Rectangle.FromCorners(bottomLeft, topRight);
    }

    static bool InitializeVideo(bool allowOffscreen)
    {
        if (SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) return true;

        return allowOffscreen
            && SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen")
            && SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    static bool CreateContext(int major, int minor)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, major);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, minor);
        context = SDL_GL_CreateContext(window);
        return context is not null;
    }
}
