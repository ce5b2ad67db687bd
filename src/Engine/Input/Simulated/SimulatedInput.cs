using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Presses keys, moves the mouse and touches the screen like a player: it tells the system, and the game hears of it in the
/// next frame. For tests.
/// </summary>
public static unsafe class SimulatedInput
{
    static Vector2 mouse;

    public static void Press(Key key) => Send(key, isDown: true);
    public static void Release(Key key) => Send(key, isDown: false);

    public static void Press(PointerButton button) => Send(button, isDown: true);
    public static void Release(PointerButton button) => Send(button, isDown: false);

    /// <param name="position">In pixels from the lower left, as <see cref="Pointer.Position"/>.</param>
    public static void MoveMouseTo(Vector2 position)
    {
        var point = ToPoints(mouse = position);
        Send(new SDL_Event { motion = new() { type = SDL_EventType.SDL_EVENT_MOUSE_MOTION, x = point.X, y = point.Y } });
    }

    public static void Scroll(Vector2 notches) =>
        Send(new SDL_Event { wheel = new() { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, x = notches.X, y = notches.Y } });

    /// <summary>Letters reach a text field only; keys are pressed one by one.</summary>
    public static void Type(string text) =>
        Send(new SDL_Event { text = new() { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, text = (byte*)Marshal.StringToCoTaskMemUTF8(text) } });

    public static void Touch(int finger, Vector2 position, TouchPhase phase)
    {
        var type = phase switch
        {
            TouchPhase.Began => SDL_EventType.SDL_EVENT_FINGER_DOWN,
            TouchPhase.Ended => SDL_EventType.SDL_EVENT_FINGER_UP,
            _ => SDL_EventType.SDL_EVENT_FINGER_MOTION,
        };
        var share = position / Window.Size;
        Send(new SDL_Event { tfinger = new() { type = type, fingerID = (SDL_FingerID)finger, x = share.X, y = 1 - share.Y } });
    }

    /// <summary>Pulls at the corner of the window, until it has that size in pixels.</summary>
    public static void ResizeWindow(Vector2 size)
    {
        if (Window.IsOpen) SDL_SetWindowSize(Window.Handle, (int)(size.X / Window.PixelDensity), (int)(size.Y / Window.PixelDensity));
        else Window.Size = size;
    }

    static void Send(Key key, bool isDown) => Send(new SDL_Event
    {
        key = new() { type = isDown ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP, scancode = (SDL_Scancode)key, down = isDown },
    });

    static void Send(PointerButton button, bool isDown)
    {
        var point = ToPoints(mouse);
        Send(new SDL_Event
        {
            button = new()
            {
                type = isDown ? SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP,
                button = (byte)(button - SystemEvents.MouseButtonOffset), down = isDown, x = point.X, y = point.Y,
            },
        });
    }

    static void Send(SDL_Event e)
    {
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_EVENTS);
        SDL_PushEvent(&e);
    }

    static Vector2 ToPoints(Vector2 pixels) => new Vector2(pixels.X, Window.Size.Y - pixels.Y) / Window.PixelDensity;
}
