using System.Numerics;
using SDL;
using static Engine.GamepadElement;
using static SDL.SDL3;

namespace Engine;

/// <summary>A gamepad that is plugged in, or was: then it rests, and rumbling does nothing.</summary>
public sealed unsafe class Gamepad
{
    const float DeadZone = 0.15f;               // a worn stick rests somewhere in here
    const uint DPadBits = 0b1111 << (DPadUp - South);

    [OutlivesRestart("they stay plugged in")] static readonly List<Gamepad> connected = [];

    readonly SDL_Gamepad* device;
    readonly float[] axes = new float[RightTrigger + 1 - LeftStickX];
    uint held, down;

    Gamepad(SDL_Gamepad* device)
    {
        this.device = device;
        Name = SDL_GetGamepadName(device) ?? "Gamepad";
        Model = SDL_GetGamepadStringForType(SDL_GetGamepadType(device)) ?? "";
    }

    public static IReadOnlyList<Gamepad> Connected => connected;

    public string Name { get; }

    /// <summary>The family, which decides how the buttons are labelled: "ps5", "xboxone", "switchpro", …</summary>
    public string Model { get; }
    public bool IsConnected => connected.Contains(this);

    /// <summary>Where a finger rests on the touchpad, both ways from 0 to 1, if the gamepad has one.</summary>
    public Vector2? TouchpadPosition
    {
        get
        {
            SDLBool isDown;
            float x, y, pressure;
            return IsConnected && SDL_GetGamepadTouchpadFinger(device, 0, 0, &isDown, &x, &y, &pressure) && isDown ? new(x, 1 - y) : null;
        }
    }

    /// <summary>A button of any of them, whatever it is for.</summary>
    public static bool AnyWentDown
    {
        get
        {
            foreach (var gamepad in connected)
                if (gamepad.down != 0) return true;
            return false;
        }
    }

    /// <summary>How much of it the player wants, from 0 to 1.</summary>
    public static float RumbleStrength { get; set; } = 1;

    /// <summary>Buttons give 0 or 1, triggers 0 to 1, sticks -1 to 1.</summary>
    public float Read(GamepadElement element) => element switch
    {
        LeftStickX => Stick(LeftStickX).X,
        LeftStickY => Stick(LeftStickX).Y,
        RightStickX => Stick(RightStickX).X,
        RightStickY => Stick(RightStickX).Y,
        LeftTrigger or RightTrigger => axes[(int)element],
        LeftStick => Stick(LeftStickX).Length(),
        RightStick => Stick(RightStickX).Length(),
        DPad => ((held | down) & DPadBits) != 0 ? 1 : 0,
        _ => ((held | down) & Bit(element)) != 0 ? 1 : 0,
    };

    /// <param name="left">The strong, slow motor, from 0 to 1.</param>
    /// <param name="right">The weak, fast one.</param>
    public void Rumble(float left, float right, float seconds)
    {
        if (IsConnected) SDL_RumbleGamepad(device, Strength(left), Strength(right), (uint)(seconds * 1000));

        static ushort Strength(float share) => (ushort)(Math.Clamp(share * RumbleStrength, 0, 1) * ushort.MaxValue);
    }

    /// <summary>For those that have a light.</summary>
    public void SetLight(Colour colour)
    {
        if (IsConnected) SDL_SetGamepadLED(device, Strength(colour.R), Strength(colour.G), Strength(colour.B));

        static byte Strength(float share) => (byte)(Math.Clamp(share, 0, 1) * byte.MaxValue);
    }

    /// <summary>Gamepads are found from now on, also those plugged in later.</summary>
    public static void StartDetection()
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_GAMEPAD)) Log.Message($"[Gamepad] none can be used ({SDL_GetError()})");
        else if (!SDL_HasGamepad()) Log.Message("[Gamepad] none connected");
    }

    /// <summary>How far any of them pushes this element.</summary>
    internal static float ReadStrongest(GamepadElement element)
    {
        float strongest = 0;
        foreach (var gamepad in connected)
            if (gamepad.Read(element) is var value && MathF.Abs(value) > MathF.Abs(strongest)) strongest = value;
        return strongest;
    }

    internal static void BeginFrame()
    {
        foreach (var gamepad in connected) gamepad.down = 0;
    }

    internal static void Connect(SDL_JoystickID id)
    {
        var device = SDL_OpenGamepad(id);
        if (device is null || Find(id) is not null) return;
        var gamepad = new Gamepad(device);
        connected.Add(gamepad);
        Log.Message($"[Gamepad] connected: {gamepad.Name}");
    }

    internal static void Disconnect(SDL_JoystickID id)
    {
        if (Find(id) is not { } gamepad) return;
        connected.Remove(gamepad);
        gamepad.held = gamepad.down = 0;
        Array.Clear(gamepad.axes);
        SDL_CloseGamepad(gamepad.device);
        Log.Message($"[Gamepad] disconnected: {gamepad.Name}");
    }

    internal static void HandleButton(SDL_JoystickID id, SDL_GamepadButton button, bool isDown)
    {
        if (Find(id) is not { } gamepad) return;
        uint bit = Bit(South + (int)button);
        if (isDown) (gamepad.held, gamepad.down) = (gamepad.held | bit, gamepad.down | bit);
        else gamepad.held &= ~bit;
        if (isDown) LastController.Record(ControllerKind.Joystick, gamepad);
    }

    internal static void HandleAxis(SDL_JoystickID id, SDL_GamepadAxis axis, short value)
    {
        if (Find(id) is not { } gamepad) return;
        bool pointsDown = axis is SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY or SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY;
        float share = gamepad.axes[(int)axis] = MathF.Max(value / (float)short.MaxValue, -1) * (pointsDown ? -1 : 1);
        if (MathF.Abs(share) > 0.5f) LastController.Record(ControllerKind.Joystick, gamepad);
    }

    static Gamepad? Find(SDL_JoystickID id)
    {
        foreach (var gamepad in connected)
            if (SDL_GetGamepadID(gamepad.device) == id) return gamepad;
        return null;
    }

    static uint Bit(GamepadElement button) => 1u << (button - South);

    /// <summary>Nothing within the dead zone, then growing steadily, the same in all directions.</summary>
    Vector2 Stick(GamepadElement x)
    {
        var push = new Vector2(axes[(int)x], axes[(int)x + 1]);
        float length = push.Length();
        return length <= DeadZone ? default : push / length * MathF.Min((length - DeadZone) / (1 - DeadZone), 1);
    }
}
