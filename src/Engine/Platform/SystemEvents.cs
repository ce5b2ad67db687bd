using System.Numerics;
using SDL;
using static SDL.SDL_EventType;
using static SDL.SDL3;

namespace Engine;

/// <summary>The event pump: passes the operating system's events to the input devices and the window.</summary>
static unsafe class SystemEvents
{
    /// <summary>Converts SDL's mouse button numbers, which start at 1, to <see cref="PointerButton"/>.</summary>
    public const int MouseButtonOffset = (int)PointerButton.Left - 1;

    const int MaxWaitMilliseconds = 100;

    /// <summary>Begins a new frame for all input devices and dispatches every pending system event.</summary>
    public static void Poll()
    {
        Pointer.BeginFrame();
        Keyboard.BeginFrame();
        Gamepad.BeginFrame();
        Touches.BeginFrame();

        SDL_Event e;
        while (SDL_PollEvent(&e)) Dispatch(e);
    }

    /// <summary>Sleeps until a system event arrives, for 100 ms at most, then dispatches pending events.</summary>
    public static void WaitAndPoll()
    {
        SDL_WaitEventTimeout(null, MaxWaitMilliseconds);
        Poll();
    }

    /// <summary>Queues a system event without data for the next frame. Can be called from any thread.</summary>
    public static void Post(SDL_EventType type)
    {
        var e = new SDL_Event { type = (uint)type };
        SDL_PushEvent(&e);
    }

    static void Dispatch(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EVENT_KEY_DOWN or SDL_EVENT_KEY_UP:
                Keyboard.HandleKey((Key)e.key.scancode, e.key.down, e.key.repeat);
                break;
            case SDL_EVENT_TEXT_INPUT:
                Keyboard.HandleText(e.text.GetText() ?? "");
                break;

            case SDL_EVENT_MOUSE_MOTION:
                Pointer.HandleMotion(ToPixels(e.motion.x, e.motion.y));
                break;
            case SDL_EVENT_MOUSE_WHEEL:
                Pointer.HandleWheel(new(e.wheel.x, e.wheel.y));
                break;
            case SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EVENT_MOUSE_BUTTON_UP:
                Pointer.HandleMotion(ToPixels(e.button.x, e.button.y));
                Pointer.HandleButton((PointerButton)(e.button.button + MouseButtonOffset), e.button.down);
                break;

            case SDL_EVENT_FINGER_DOWN:
                Touches.HandleFinger(e.tfinger.fingerID, ToPixels(e.tfinger), TouchPhase.Began);
                break;
            case SDL_EVENT_FINGER_MOTION:
                Touches.HandleFinger(e.tfinger.fingerID, ToPixels(e.tfinger), TouchPhase.Moved);
                break;
            case SDL_EVENT_FINGER_UP or SDL_EVENT_FINGER_CANCELED:
                Touches.HandleFinger(e.tfinger.fingerID, ToPixels(e.tfinger), TouchPhase.Ended);
                break;

            case SDL_EVENT_GAMEPAD_ADDED:
                Gamepad.Connect(e.gdevice.which);
                break;
            case SDL_EVENT_GAMEPAD_REMOVED:
                Gamepad.Disconnect(e.gdevice.which);
                break;
            case SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EVENT_GAMEPAD_BUTTON_UP:
                Gamepad.HandleButton(e.gbutton.which, e.gbutton.Button, e.gbutton.down);
                break;
            case SDL_EVENT_GAMEPAD_AXIS_MOTION:
                Gamepad.HandleAxis(e.gaxis.which, e.gaxis.Axis, e.gaxis.value);
                break;

            case SDL_EVENT_AUDIO_DEVICE_ADDED or SDL_EVENT_AUDIO_DEVICE_REMOVED when !e.adevice.recording:
                AudioDevice.HandleChange(wasRemoved: e.Type is SDL_EVENT_AUDIO_DEVICE_REMOVED);
                break;

            case SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED
                or SDL_EVENT_WINDOW_SAFE_AREA_CHANGED:
                Window.RefreshSize();
                break;
            case SDL_EVENT_WINDOW_FOCUS_GAINED or SDL_EVENT_WINDOW_FOCUS_LOST:
                Window.SetFocus(e.Type is SDL_EVENT_WINDOW_FOCUS_GAINED);
                break;
            case SDL_EVENT_WINDOW_DISPLAY_CHANGED or SDL_EVENT_DISPLAY_DESKTOP_MODE_CHANGED
                or SDL_EVENT_DISPLAY_ADDED or SDL_EVENT_DISPLAY_REMOVED:
                Display.Refresh();
                break;
            case SDL_EVENT_QUIT:
                Window.RequestClose();
                break;
            case SDL_EVENT_WINDOW_DESTROYED:
                Window.HandleDestroyed();
                break;
        }
    }

    /// <summary>Converts window points from the top left corner to pixels from the bottom left.</summary>
    static Vector2 ToPixels(float x, float y) => new(x * Window.PixelDensity, Window.Size.Y - y * Window.PixelDensity);

    /// <summary>Converts a finger's normalized position from the top left to pixels from the bottom left.</summary>
    static Vector2 ToPixels(in SDL_TouchFingerEvent finger) => new Vector2(finger.x, 1 - finger.y) * Window.Size;
}
