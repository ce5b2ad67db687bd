namespace Engine;

/// <summary>Remembers which input device the player used last.</summary>
public static class LastController
{
    [CarriedOver("the player keeps using the same device")]
    static Gamepad? lastGamepad;

    /// <summary>The kind of input device that was used last, or null before the first input.</summary>
    [field: CarriedOver("the player keeps using the same device")]
    public static ControllerKind? Kind { get; private set; }

    /// <summary>The gamepad that was used last, or null if there is none or it has been unplugged.</summary>
    public static Gamepad? Gamepad => lastGamepad is { IsConnected: true } ? lastGamepad : null;

    internal static void Record(ControllerKind kind, Gamepad? gamepad = null)
    {
        Kind = kind;
        lastGamepad = gamepad ?? lastGamepad;
    }
}
