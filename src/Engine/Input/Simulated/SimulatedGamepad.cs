using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>A virtual gamepad for tests, which the game detects and reads like a real one.</summary>
public sealed unsafe class SimulatedGamepad : IDisposable
{
    readonly SDL_JoystickID id;
    readonly SDL_Joystick* joystick;
    GCHandle selfHandle;

    /// <summary>Plugs in a virtual gamepad. The USB vendor and product ids decide which model it reports.</summary>
    public SimulatedGamepad(ushort vendor = 0, ushort product = 0)
    {
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");        // a hidden window never has the focus
        SDL_Init(SDL_InitFlags.SDL_INIT_GAMEPAD);

        selfHandle = GCHandle.Alloc(this);
        var touchpad = new SDL_VirtualJoystickTouchpadDesc { nfingers = 1 };
        var description = new SDL_VirtualJoystickDesc
        {
            version = (uint)sizeof(SDL_VirtualJoystickDesc),
            type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
            vendor_id = vendor,
            product_id = product,
            naxes = (ushort)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_COUNT,
            nbuttons = (ushort)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_COUNT,
            ntouchpads = 1,
            touchpads = &touchpad,
            userdata = GCHandle.ToIntPtr(selfHandle),
            Rumble = &OnRumble,
        };
        id = SDL_AttachVirtualJoystick(&description);
        joystick = SDL_OpenJoystick(id);
    }

    /// <summary>The rumble that the game last requested, from 0 to 1: x is the left motor and y the right.</summary>
    public Vector2 Rumble { get; private set; }

    public void Press(GamepadElement button) => SetButton(button, isDown: true);
    public void Release(GamepadElement button) => SetButton(button, isDown: false);

    /// <summary>Sets one stick axis or trigger of the virtual gamepad to a value from -1 to 1.</summary>
    public void SetAxis(GamepadElement axis, float value)
    {
        // SDL's y axes point down, ours point up.
        bool isYAxis = axis is GamepadElement.LeftStickY or GamepadElement.RightStickY;
        SDL_SetJoystickVirtualAxis(joystick, (int)axis, (short)(value * short.MaxValue * (isYAxis ? -1 : 1)));
    }

    /// <summary>Puts a finger on the virtual gamepad's touchpad, moves it there, or lifts it.</summary>
    /// <param name="position">From (0, 0) at the bottom left to (1, 1) at the top right, or null for no finger.</param>
    public void Touch(Vector2? position)
    {
        var (x, y) = (position?.X ?? 0, 1 - (position?.Y ?? 0));
        SDL_SetJoystickVirtualTouchpad(joystick, 0, 0, position is not null, x, y, pressure: 1);
    }

    /// <summary>Unplugs the virtual gamepad.</summary>
    public void Dispose()
    {
        if (!selfHandle.IsAllocated) return;

        Gamepad.Disconnect(id);         // now, because SDL's own event might come in the middle of the next test
        SDL_CloseJoystick(joystick);
        SDL_DetachVirtualJoystick(id);
        selfHandle.Free();
    }

    void SetButton(GamepadElement button, bool isDown) =>
        SDL_SetJoystickVirtualButton(joystick, button - GamepadElement.South, isDown);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool OnRumble(nint userData, ushort lowFrequency, ushort highFrequency)
    {
        var gamepad = (SimulatedGamepad)GCHandle.FromIntPtr(userData).Target!;
        var rumble = new Vector2(lowFrequency, highFrequency) / ushort.MaxValue;
        if (rumble != Vector2.Zero) gamepad.Rumble = rumble;        // SDL ends it by itself when its time is over
        return true;
    }
}
