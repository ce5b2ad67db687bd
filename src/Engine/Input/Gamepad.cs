using System.Numerics;
using SDL;
using static Engine.GamepadElement;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// What is printed on a gamepad's buttons, by which players tell the families of gamepads apart. The letters A and B
/// are swapped on some. Nothing is known about the buttons of other gamepads than where they are.
/// </summary>
public enum GamepadMarks { Positions, Letters, SwappedLetters, Shapes }

/// <summary>
/// A gamepad with its buttons, sticks, rumble and light. Once unplugged, it reads as idle and ignores all commands.
/// </summary>
public sealed unsafe class Gamepad
{
    const float DeadZone = 0.15f;           // a worn stick rests somewhere within this radius
    const float InUseThreshold = 0.5f;      // an axis pushed further makes this the gamepad in use
    const uint DPadBits = 0b1111 << (DPadUp - South);

    [OutlivesRestart("gamepads stay plugged in")]
    static readonly List<Gamepad> connected = [];

    readonly SDL_Gamepad* device;
    readonly float[] axes = new float[RightTrigger + 1 - LeftStickX];
    uint heldButtons, pressedThisFrame;     // one bit for each button

    Gamepad(SDL_Gamepad* device)
    {
        this.device = device;
        Name = SDL_GetGamepadName(device) ?? "Gamepad";
        Marks = ReadMarks(device);
    }

    public static IReadOnlyList<Gamepad> Connected => connected;

    public string Name { get; }

    /// <summary>What is printed on the gamepad's buttons.</summary>
    public GamepadMarks Marks { get; }

    public bool IsConnected => connected.Contains(this);

    /// <summary>
    /// The position of a finger on the gamepad's touchpad, from 0 to 1 with y up. Null if there is no finger or no
    /// touchpad.
    /// </summary>
    public Vector2? TouchpadPosition
    {
        get
        {
            SDLBool isDown;
            float x, y, pressure;
            if (!IsConnected || !SDL_GetGamepadTouchpadFinger(device, 0, 0, &isDown, &x, &y, &pressure)) return null;
            return isDown ? new(x, 1 - y) : null;
        }
    }

    /// <summary>Whether any button of any gamepad was pressed in this frame.</summary>
    public static bool AnyWentDown => connected.Exists(static gamepad => gamepad.pressedThisFrame != 0);

    /// <summary>Returns the value of a gamepad button (0 or 1), trigger (0 to 1) or stick axis (-1 to 1).</summary>
    public float Read(GamepadElement element) => element switch
    {
        LeftStickX => ReadStick(LeftStickX).X,
        LeftStickY => ReadStick(LeftStickX).Y,
        RightStickX => ReadStick(RightStickX).X,
        RightStickY => ReadStick(RightStickX).Y,
        LeftTrigger or RightTrigger => axes[(int)element],
        LeftStick => ReadStick(LeftStickX).Length(),
        RightStick => ReadStick(RightStickX).Length(),
        DPad => ReadButtons(DPadBits),
        _ => ReadButtons(Bit(element)),
    };

    /// <summary>Runs the gamepad's two rumble motors for a time.</summary>
    /// <param name="left">The strength of the low-frequency motor, from 0 to 1.</param>
    /// <param name="right">The strength of the high-frequency motor, from 0 to 1.</param>
    public void Rumble(float left, float right, float seconds)
    {
        if (IsConnected) SDL_RumbleGamepad(device, ToSpeed(left), ToSpeed(right), (uint)(seconds * 1000));

        static ushort ToSpeed(float level) => (ushort)(Math.Clamp(level, 0, 1) * ushort.MaxValue);
    }

    /// <summary>Sets the colour of the gamepad's LED, if it has one.</summary>
    public void SetLight(Colour colour)
    {
        if (IsConnected) SDL_SetGamepadLED(device, ToByte(colour.R), ToByte(colour.G), ToByte(colour.B));

        static byte ToByte(float channel) => (byte)(Math.Clamp(channel, 0, 1) * byte.MaxValue);
    }

    /// <summary>Starts detecting gamepads, including those plugged in later. A failure is only logged.</summary>
    public static void StartDetection()
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_GAMEPAD)) Log.Message($"[Gamepad] unavailable: {SDL_GetError()}");
        else if (!SDL_HasGamepad()) Log.Message("[Gamepad] none connected");
    }

    /// <summary>Reads a button or axis on all connected gamepads and returns the value of greatest magnitude.</summary>
    internal static float ReadStrongest(GamepadElement element)
    {
        float strongest = 0;
        foreach (var gamepad in connected)
        {
            float value = gamepad.Read(element);
            if (MathF.Abs(value) > MathF.Abs(strongest)) strongest = value;
        }
        return strongest;
    }

    internal static void BeginFrame()
    {
        foreach (var gamepad in connected) gamepad.pressedThisFrame = 0;
    }

    internal static void Connect(SDL_JoystickID id)
    {
        if (Find(id) is not null) return;

        var device = SDL_OpenGamepad(id);
        if (device is null) return;

        var gamepad = new Gamepad(device);
        connected.Add(gamepad);
        Log.Message($"[Gamepad] connected: {gamepad.Name}");
    }

    internal static void Disconnect(SDL_JoystickID id)
    {
        if (Find(id) is not { } gamepad) return;

        connected.Remove(gamepad);
        gamepad.heldButtons = 0;
        gamepad.pressedThisFrame = 0;
        Array.Clear(gamepad.axes);

        SDL_CloseGamepad(gamepad.device);
        Log.Message($"[Gamepad] disconnected: {gamepad.Name}");
    }

    internal static void HandleButton(SDL_JoystickID id, SDL_GamepadButton button, bool isDown)
    {
        if (Find(id) is not { } gamepad) return;

        uint bit = Bit(South + (int)button);
        if (isDown)
        {
            gamepad.heldButtons |= bit;
            gamepad.pressedThisFrame |= bit;
            LastController.Record(ControllerKind.Joystick, gamepad);
        }
        else
        {
            gamepad.heldButtons &= ~bit;
        }
    }

    internal static void HandleAxis(SDL_JoystickID id, SDL_GamepadAxis axis, short rawValue)
    {
        if (Find(id) is not { } gamepad) return;

        // SDL's y axes point down, ours point up.
        bool isYAxis = axis is SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY or SDL_GamepadAxis.SDL_GAMEPAD_AXIS_RIGHTY;
        float value = MathF.Max(rawValue / (float)short.MaxValue, -1) * (isYAxis ? -1 : 1);

        gamepad.axes[(int)axis] = value;
        if (MathF.Abs(value) > InUseThreshold) LastController.Record(ControllerKind.Joystick, gamepad);
    }

    static GamepadMarks ReadMarks(SDL_Gamepad* device)
    {
        // SDL would claim letters for every gamepad that it does not know.
        bool isKnown = SDL_GetGamepadType(device) > SDL_GamepadType.SDL_GAMEPAD_TYPE_STANDARD;
        if (!isKnown) return GamepadMarks.Positions;

        var south = SDL_GetGamepadButtonLabel(device, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH);
        var east = SDL_GetGamepadButtonLabel(device, SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST);
        return (south, east) switch
        {
            (SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_A, SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_B) =>
                GamepadMarks.Letters,
            (SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_B, SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_A) =>
                GamepadMarks.SwappedLetters,
            (SDL_GamepadButtonLabel.SDL_GAMEPAD_BUTTON_LABEL_CROSS, _) => GamepadMarks.Shapes,
            _ => GamepadMarks.Positions,
        };
    }

    static Gamepad? Find(SDL_JoystickID id)
    {
        foreach (var gamepad in connected)
        {
            if (SDL_GetGamepadID(gamepad.device) == id) return gamepad;
        }
        return null;
    }

    static uint Bit(GamepadElement button) => 1u << (button - South);

    float ReadButtons(uint mask) => ((heldButtons | pressedThisFrame) & mask) != 0 ? 1 : 0;

    /// <summary>Returns a stick's position with a radial dead zone, rescaled to a length from 0 to 1.</summary>
    Vector2 ReadStick(GamepadElement xAxis)
    {
        var raw = new Vector2(axes[(int)xAxis], axes[(int)xAxis + 1]);
        float length = raw.Length();
        if (length <= DeadZone) return Vector2.Zero;
        return raw / length * MathF.Min((length - DeadZone) / (1 - DeadZone), 1);
    }
}
