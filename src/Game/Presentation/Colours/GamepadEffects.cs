using Engine;
using Framework;

namespace Game;

/// <summary>An effect that lets the light of all gamepads follow a colour until it is stopped.</summary>
public sealed class SetGamepadRGB : Effect, IStoppableEffect
{
    public DynamicColor dynamicColor = Colour.White;

    SetupUpdatable<Colour>? colour;

    public void RemoveEffect(GameplayEffect gameplayEffect)
    {
        colour?.Dispose();
        colour = null;
    }

    protected override void ApplyEffect(GameplayEffect gameplayEffect) => colour ??= dynamicColor.Setup(SetLights);

    static void SetLights(Colour colour)
    {
        foreach (var gamepad in Gamepad.Connected) gamepad.SetLight(colour.ToLinear());
    }
}
