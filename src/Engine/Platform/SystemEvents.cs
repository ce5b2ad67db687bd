using System.Numerics;
using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL3;

namespace Engine;

/// <summary>Hears at the start of each frame what happened since the last one, and tells it to the devices.</summary>
static unsafe class SystemEvents
{
    /// <summary>The system counts the buttons of the mouse from 1.</summary>
    public const int MouseButtonOffset = (int)PointerButton.Left - 1;

    public static void Poll()
    {
        Pointer.BeginFrame();
        Keyboard.BeginFrame();
        Gamepad.BeginFrame();
        Touches.BeginFrame();
        SDL_Event e;
        while (SDL_PollEvent(&e)) Tell(e);
    }

    /// <summary>Sleeps until something happens, but not for long.</summary>
    public static void WaitAndPoll()
    {
        SDL_WaitEventTimeout(null, 100);
        Poll();
    }

    static void Tell(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EVENT_KEY_DOWN or SDL_EVENT_KEY_UP: Keyboard.HandleKey((Key)e.key.scancode, e.key.down, e.key.repeat); break;
            case SDL_EVENT_TEXT_INPUT: Keyboard.HandleText(e.text.GetText() ?? ""); break;

            case SDL_EVENT_MOUSE_MOTION: Pointer.HandleMotion(ToPixels(e.motion.x, e.motion.y)); break;
            case SDL_EVENT_MOUSE_WHEEL: Pointer.HandleWheel(new(e.wheel.x, e.wheel.y)); break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP:
                Pointer.HandleMotion(ToPixels(e.button.x, e.button.y));
                Pointer.HandleButton((PointerButton)(e.button.button + MouseButtonOffset), e.button.down);
                break;

            case SDL_EVENT_FINGER_DOWN: Touches.HandleFinger(e.tfinger.fingerID, FromShare(e.tfinger), TouchPhase.Began); break;
            case SDL_EVENT_FINGER_MOTION: Touches.HandleFinger(e.tfinger.fingerID, FromShare(e.tfinger), TouchPhase.Moved); break;
            case SDL_EVENT_FINGER_UP or SDL_EVENT_FINGER_CANCELED: Touches.HandleFinger(e.tfinger.fingerID, FromShare(e.tfinger), TouchPhase.Ended); break;

            case SDL_EVENT_GAMEPAD_ADDED: Gamepad.Connect(e.gdevice.which); break;
            case SDL_EVENT_GAMEPAD_REMOVED: Gamepad.Disconnect(e.gdevice.which); break;
            case SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EVENT_GAMEPAD_BUTTON_UP: Gamepad.HandleButton(e.gbutton.which, e.gbutton.Button, e.gbutton.down); break;
            case SDL_EVENT_GAMEPAD_AXIS_MOTION: Gamepad.HandleAxis(e.gaxis.which, e.gaxis.Axis, e.gaxis.value); break;

            case SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED: Window.RefreshSize(); break;
            case SDL_EVENT_WINDOW_FOCUS_GAINED: Window.SetFocus(true); break;
            case SDL_EVENT_WINDOW_FOCUS_LOST: Window.SetFocus(false); break;
            case SDL_EVENT_WINDOW_DISPLAY_CHANGED or SDL_EVENT_DISPLAY_DESKTOP_MODE_CHANGED: Display.Refresh(); break;
            case SDL_EVENT_QUIT: Window.RequestClose(); break;
        }
    }

    /// <summary>Places come in window points or shares of the window, counted from the upper left.</summary>
    static Vector2 ToPixels(float x, float y) => new(x * Window.PixelDensity, Window.Size.Y - y * Window.PixelDensity);
    static Vector2 FromShare(in SDL_TouchFingerEvent finger) => new Vector2(finger.x, 1 - finger.y) * Window.Size;
}
