using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using Silk.NET.OpenGL;
using SkiaSharp;
using static SDL.SDL3;

namespace Engine;

/// <summary>The game's one window with its OpenGL context. Tests do without: then only its size is remembered here.</summary>
public static unsafe class Window
{
    const int LeastWidth = 320, LeastHeight = 180;

    [OutlivesRestart("the window stays open")] static SDL_Window* window;
    [OutlivesRestart("the window stays open")] static SDL_GLContextState* context;
    [OutlivesRestart("the window stays open")] static bool isAwaited;

    /// <summary>The player, or the system, wants the program to end.</summary>
    public static event Action? OnCloseRequested;

    /// <summary>The player turned to the game, or away from it.</summary>
    public static event Action<bool>? OnFocusChanged;

    public static bool IsOpen => window is not null;

    /// <summary>The size of what is drawn, in pixels.</summary>
    [field: OutlivesRestart("the window stays open")] public static Vector2 Size { get; internal set; } = new(1920, 1080);

    /// <summary>Pixels a point: the system measures windows and the mouse in points.</summary>
    [field: OutlivesRestart("the window stays open")] public static float PixelDensity { get; private set; } = 1;

    [field: OutlivesRestart("the window stays open")] public static bool HasFocus { get; private set; } = true;

    /// <summary>Whether the game goes on while the player does something else.</summary>
    public static bool RunsInBackground { get; set; } = true;

    internal static SDL_Window* Handle => window;
    internal static bool IsSuspended => !HasFocus && !RunsInBackground;

    /// <param name="hidden">For tests and pictures: draws as usual, nobody sees it, and no display is needed.</param>
    public static void Open(string title, int width, int height, bool hidden = false)
    {
        bool hasVideo = SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        if (!hasVideo && hidden) hasVideo = SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen") && SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO);
        if (!hasVideo) throw new StartError($"{title} needs a display, and found none ({SDL_GetError()}).");
        if (SDL_GetCurrentVideoDriver() == "x11") XSetErrorHandler(&Forgive);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
            | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        window = SDL_CreateWindow(title, width, height, flags);
        if (window is null) throw NoDriver();
        SDL_SetWindowMinimumSize(window, LeastWidth, LeastHeight);
        bool isModern = CreateContext(4, 3);
        if (!isModern && !CreateContext(3, 3)) throw NoDriver();
        if (!isModern) Log.Message("[Window] no OpenGL 4.3: drawing with 3.3");
        Gpu.Initialize(GL.GetApi(name => SDL_GL_GetProcAddress(name)), isModern);
        RefreshSize();
        Display.Refresh();
        Display.SwapInterval = 1;
        isAwaited = !hidden;

        StartError NoDriver() => new($"{title} needs a graphics driver with OpenGL 3.3 or later ({SDL_GetError()}).");
    }

    /// <summary>Only one thread can draw: the one that opened the window, until it lets go and another takes over.</summary>
    public static void ReleaseContext() => SDL_GL_MakeCurrent(window, null);
    public static void MakeContextCurrent() => SDL_GL_MakeCurrent(window, context);

    /// <summary>What the system shows for the game in its lists of programs.</summary>
    public static void SetIcon(Picture drawing)
    {
        if (!IsOpen) return;
        var surface = CreateSurface(drawing, new(64, 64));
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }

    internal static void Present()
    {
        if (isAwaited) Appear();
        SDL_GL_SwapWindow(window);
    }

    internal static void RequestClose() => OnCloseRequested.InvokeSafely(nameof(Window));

    internal static void RefreshSize()
    {
        int width, height;
        if (!SDL_GetWindowSizeInPixels(window, &width, &height)) return;
        Size = new(width, height);
        PixelDensity = SDL_GetWindowPixelDensity(window);
    }

    internal static void SetFocus(bool hasFocus)
    {
        HasFocus = hasFocus;
        OnFocusChanged.InvokeSafely(hasFocus, nameof(Window));
    }

    internal static void SetTextInput(bool isOn)
    {
        if (!IsOpen) return;
        if (isOn) SDL_StartTextInput(window); else SDL_StopTextInput(window);
    }

    /// <summary>For the system, which wants colours that are not multiplied by their opacity.</summary>
    internal static SDL_Surface* CreateSurface(Picture drawing, Vector2 size)
    {
        using var picture = RasterImage.Rasterize(new(drawing, (int)size.X, (int)size.Y)).Pixels!;
        var surface = SDL_CreateSurface(picture.Width, picture.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888);
        using var pixels = picture.PeekPixels();
        pixels.ReadPixels(new(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul), surface->pixels, surface->pitch);
        return surface;
    }

    /// <summary>Only with the first picture, and as the player left it: a window that is empty, or jumps, looks broken.</summary>
    static void Appear()
    {
        isAwaited = false;
        Display.RestoreLastMode();
        SDL_ShowWindow(window);
    }

    static bool CreateContext(int major, int minor)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, major);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, minor);
        context = SDL_GL_CreateContext(window);
        return context is not null;
    }

    [DllImport("libX11.so.6")]
    static extern nint XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, nint, int> handler);

    /// <summary>Where the graphics driver is broken, X would end the program without a word that the player understands.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int Forgive(nint display, nint error) => 0;
}
