using System.Numerics;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The game's one window with its OpenGL context.</summary>
public static unsafe class Window
{
    [OutlivesRestart("the window stays open")] static SDL_Window* window;

    /// <summary>The player, or the system, wants the program to end.</summary>
    public static event Action? OnCloseRequested;

    public static bool IsOpen => window is not null;

    /// <summary>The size of what is drawn, in pixels.</summary>
    public static Vector2 Size
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(window, &width, &height);
            return new(width, height);
        }
    }

    /// <summary>Pixels a point: mouse positions come in points.</summary>
    public static float PixelDensity => SDL_GetWindowPixelDensity(window);

    /// <param name="hidden">For tests and pictures: draws as usual, nobody sees it.</param>
    public static void Open(string title, int width, int height, bool hidden = false)
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new StartError($"{title} needs a display, and found none ({SDL_GetError()}).");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        var flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_RESIZABLE;
        if (hidden) flags |= SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        window = SDL_CreateWindow(title, width, height, flags);
        if (window is null) throw new StartError($"{title} could not open a window ({SDL_GetError()}).");
        bool isModern = CreateContext(4, 3);
        if (!isModern)
        {
            Log.Message("[Window] no OpenGL 4.3: drawing with 3.3, without soft shadows");
            if (!CreateContext(3, 3)) throw new StartError($"{title} needs a graphics driver with OpenGL 3.3 or later ({SDL_GetError()}).");
        }
        Gpu.Connect(GL.GetApi(name => SDL_GL_GetProcAddress(name)), isModern);
    }

    internal static void ReadEvents()
    {
        Pointer.BeginFrame();
        Keyboard.BeginFrame();
        SDL_Event e;
        while (SDL_PollEvent(&e))
            switch (e.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT: OnCloseRequested?.Invoke(); break;
                case SDL_EventType.SDL_EVENT_MOUSE_MOTION: Pointer.Move(ToPixels(e.motion.x, e.motion.y)); break;
                case SDL_EventType.SDL_EVENT_MOUSE_WHEEL: Pointer.Turn(new(e.wheel.x, e.wheel.y)); break;
                case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                    Pointer.Move(ToPixels(e.button.x, e.button.y));
                    Pointer.Press((PointerButton)e.button.button, e.button.down);
                    break;
                case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                    Keyboard.Press((Key)e.key.scancode, e.key.down, e.key.repeat);
                    break;
                case SDL_EventType.SDL_EVENT_TEXT_INPUT: Keyboard.Type(e.text.GetText() ?? ""); break;
            }
    }

    internal static void SetTyping(bool isOn)
    {
        if (!IsOpen) return;
        if (isOn) SDL_StartTextInput(window); else SDL_StopTextInput(window);
    }

    /// <summary>Events come in window points, counted from the upper left.</summary>
    static Vector2 ToPixels(float x, float y) => new(x * PixelDensity, Size.Y - y * PixelDensity);

    internal static void Show() => SDL_GL_SwapWindow(window);

    static bool CreateContext(int major, int minor)
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, major);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, minor);
        return SDL_GL_CreateContext(window) is not null;
    }
}
