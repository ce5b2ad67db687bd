namespace Engine;

/// <summary>What the player has in hand: the device that was last pressed or pushed.</summary>
public static class LastController
{
    [CarriedOver("the hands stay where they are")] static Gamepad? gamepad;

    [field: CarriedOver("the hands stay where they are")] public static ControllerKind? Kind { get; private set; }

    /// <summary>The gamepad used last, as long as it is plugged in.</summary>
    public static Gamepad? Gamepad => gamepad is { IsConnected: true } ? gamepad : null;

    internal static void Record(ControllerKind kind, Gamepad? used = null)
    {
        Kind = kind;
        gamepad = used ?? gamepad;
    }
}
