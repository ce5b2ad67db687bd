using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Simulated input for tests: pushes keyboard, mouse and touch events into the system's event queue, from which the
/// game reads them in the next frame.
/// </summary>
public static unsafe class SimulatedInput
{
    static Vector2 mousePosition;

    public static void Press(Key key) => SendKey(key, isDown: true);
    public static void Release(Key key) => SendKey(key, isDown: false);

    public static void Press(PointerButton button) => SendButton(button, isDown: true);
    public static void Release(PointerButton button) => SendButton(button, isDown: false);

    /// <summary>Moves the simulated mouse to a position in pixels from the bottom left of the window.</summary>
    public static void MoveMouseTo(Vector2 position)
    {
        mousePosition = position;
        var point = ToWindowPoints(position);
        Send(new() { motion = new() { type = SDL_EVENT_MOUSE_MOTION, x = point.X, y = point.Y } });
    }

    /// <summary>Turns the simulated mouse wheel. Up and right are positive.</summary>
    public static void Scroll(Vector2 notches) =>
        Send(new() { wheel = new() { type = SDL_EVENT_MOUSE_WHEEL, x = notches.X, y = notches.Y } });

    /// <summary>Sends characters as text input, for a text field. No key presses are simulated.</summary>
    public static void Type(string text)
    {
        var utf8 = (byte*)Marshal.StringToCoTaskMemUTF8(text);
        Send(new() { text = new() { type = SDL_EVENT_TEXT_INPUT, text = utf8 } });
    }

    /// <summary>Puts down, moves or lifts a simulated finger, in pixels from the bottom left of the window.</summary>
    public static void Touch(int finger, Vector2 position, TouchPhase phase)
    {
        var type = phase switch
        {
            TouchPhase.Began => SDL_EVENT_FINGER_DOWN,
            TouchPhase.Ended => SDL_EVENT_FINGER_UP,
            _ => SDL_EVENT_FINGER_MOTION,
        };
        var normalized = position / Window.Size;
        Send(new()
        {
            tfinger = new() { type = type, fingerID = (SDL_FingerID)finger, x = normalized.X, y = 1 - normalized.Y },
        });
    }

    /// <summary>Resizes the window to a size in pixels, as if the player had dragged its corner.</summary>
    /// <param name="safeArea">The part that no notch covers, or null for all. It needs a simulated window.</param>
    public static void ResizeWindow(Vector2 size, Rectangle? safeArea = null)
    {
        if (!Window.IsOpen)
        {
            Window.Size = size;
            Window.SafeArea = safeArea ?? new(default, size);
            return;
        }

        var points = size / Window.PixelDensity;
        SDL_SetWindowSize(Window.Handle, (int)points.X, (int)points.Y);
    }

    /// <summary>Gives the window the input focus, or takes it away, as if the player had changed programs.</summary>
    public static void SetWindowFocus(bool hasFocus)
    {
        var type = hasFocus ? SDL_EVENT_WINDOW_FOCUS_GAINED : SDL_EVENT_WINDOW_FOCUS_LOST;
        Send(new() { window = new() { type = type } });
    }

    static void SendKey(Key key, bool isDown)
    {
        var type = isDown ? SDL_EVENT_KEY_DOWN : SDL_EVENT_KEY_UP;
        Send(new() { key = new() { type = type, scancode = (SDL_Scancode)key, down = isDown } });
    }

    static void SendButton(PointerButton button, bool isDown)
    {
        var type = isDown ? SDL_EVENT_MOUSE_BUTTON_DOWN : SDL_EVENT_MOUSE_BUTTON_UP;
        byte number = (byte)(button - SystemEvents.MouseButtonOffset);
        var point = ToWindowPoints(mousePosition);
        Send(new() { button = new() { type = type, button = number, down = isDown, x = point.X, y = point.Y } });
    }

    static void Send(SDL_Event e)
    {
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_EVENTS);
        SDL_PushEvent(&e);
    }

    /// <summary>Converts pixels from the bottom left to SDL's window coordinates: points from the top left.</summary>
    static Vector2 ToWindowPoints(Vector2 pixels) =>
        new Vector2(pixels.X, Window.Size.Y - pixels.Y) / Window.PixelDensity;
}
