using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// Turns the strokes of a finger on a gamepad's touchpad into the motion of a cursor, which coasts for a moment after
/// the finger has lifted. Does nothing on gamepads without a touchpad.
/// </summary>
public sealed class GamepadTrackpadProvider
{
    const float HeightOfPad = 0.46f;            // relative to its width

    Vector2? lastPosition;

    /// <summary>The motion to apply in this frame, in widths of the touchpad.</summary>
    public Vector2 MoveDirection { get; private set; }

    public bool IsTouching => lastPosition is not null;

    /// <summary>Reads the touchpad of the gamepad in use. Call once a frame.</summary>
    /// <param name="breakRate">How quickly the motion ends without a finger: the rate of its decay, a second.</param>
    public void Update(float breakRate)
    {
        var position = LastController.Gamepad?.TouchpadPosition * new Vector2(1, HeightOfPad);
        if (position is null) MoveDirection *= MathF.Exp(-breakRate * Clock.UnscaledDelta);
        else MoveDirection = position.Value - (lastPosition ?? position.Value);

        lastPosition = position;
    }

    /// <summary>Ends the motion, and forgets a finger that is still on the touchpad.</summary>
    public void Disable()
    {
        lastPosition = null;
        MoveDirection = default;
    }
}
