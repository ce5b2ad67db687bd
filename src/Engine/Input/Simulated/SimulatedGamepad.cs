using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>A gamepad that exists only in the system's eyes. The game finds it, reads it and loses it like any other. For tests.</summary>
public sealed unsafe class SimulatedGamepad : IDisposable
{
    readonly GCHandle self;
    readonly SDL_JoystickID id;
    readonly SDL_Joystick* joystick;

    /// <param name="vendor">With <paramref name="product"/>: whose gamepad it pretends to be.</param>
    public SimulatedGamepad(ushort vendor = 0, ushort product = 0)
    {
        SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");        // a hidden window never has the focus
        SDL_Init(SDL_InitFlags.SDL_INIT_GAMEPAD);
        self = GCHandle.Alloc(this);
        var description = new SDL_VirtualJoystickDesc
        {
            version = (uint)sizeof(SDL_VirtualJoystickDesc),
            type = (ushort)SDL_JoystickType.SDL_JOYSTICK_TYPE_GAMEPAD,
            vendor_id = vendor,
            product_id = product,
            naxes = (ushort)SDL_GamepadAxis.SDL_GAMEPAD_AXIS_COUNT,
            nbuttons = (ushort)SDL_GamepadButton.SDL_GAMEPAD_BUTTON_COUNT,
            userdata = GCHandle.ToIntPtr(self),
            Rumble = &OnRumble,
        };
        id = SDL_AttachVirtualJoystick(&description);
        joystick = SDL_OpenJoystick(id);
    }

    /// <summary>How strongly the left and the right motor shake now, from 0 to 1.</summary>
    public Vector2 Rumble { get; private set; }

    public void Press(GamepadElement button) => Set(button, true);
    public void Release(GamepadElement button) => Set(button, false);

    /// <param name="axis">One axis of a stick, or a trigger.</param>
    public void SetAxis(GamepadElement axis, float share)
    {
        bool pointsDown = axis is GamepadElement.LeftStickY or GamepadElement.RightStickY;
        SDL_SetJoystickVirtualAxis(joystick, (int)axis, (short)(share * short.MaxValue * (pointsDown ? -1 : 1)));
    }

    /// <summary>Pulls the plug.</summary>
    public void Dispose()
    {
        SDL_CloseJoystick(joystick);
        SDL_DetachVirtualJoystick(id);
        self.Free();
    }

    void Set(GamepadElement button, bool isDown) => SDL_SetJoystickVirtualButton(joystick, button - GamepadElement.South, isDown);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool OnRumble(nint self, ushort low, ushort high)
    {
        ((SimulatedGamepad)GCHandle.FromIntPtr(self).Target!).Rumble = new Vector2(low, high) / ushort.MaxValue;
        return true;
    }
}
