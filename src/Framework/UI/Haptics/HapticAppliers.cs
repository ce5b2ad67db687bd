using Engine;

namespace Framework;

/// <summary>Makes one kind of device vibrate.</summary>
public interface IJoystickApplier
{
    /// <summary>Runs the device's motors for one step of the <see cref="HapticPlayer"/>.</summary>
    /// <param name="left">The strength of the strong motor, from 0 to 1.</param>
    /// <param name="right">The strength of the weak motor, from 0 to 1.</param>
    void SetVibration(float left, float right);
}

/// <summary>Makes the gamepad vibrate that the player used last.</summary>
public sealed class DefaultJoystickApplier : IJoystickApplier
{
    const float MinStrength = 1 / 512f;         // below this no motor turns

    public void SetVibration(float left, float right)
    {
        if (MathF.Max(left, right) >= MinStrength) LastController.Gamepad?.Rumble(left, right, HapticPlayer.TimeStep);
    }
}

/// <summary>Stands in for a device that cannot vibrate, such as the touch screen of a computer.</summary>
public sealed class EmptyJoystickApplier : IJoystickApplier
{
    public void SetVibration(float left, float right) { }
}
