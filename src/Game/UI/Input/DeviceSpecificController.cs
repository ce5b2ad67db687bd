using Engine;

namespace Game;

/// <summary>Reads input that makes sense for some devices only: it is enabled while one of them is in the player's hands.</summary>
public abstract class DeviceSpecificController(RealControllerType served) : Component
{
    protected override void OnCreated()
    {
        ControllerManager.OnControllerTypeChanged += OnControllerChanged;
        OnControllerChanged(ControllerManager.CurrentControllerType);
    }

    protected override void OnDestroyed() => ControllerManager.OnControllerTypeChanged -= OnControllerChanged;

    void OnControllerChanged(RealControllerType type) => Enabled = (type & served) != 0;
}

public abstract class MouseKeyboardController() : DeviceSpecificController(RealControllerType.KeyboardAndMouse);
public abstract class JoystickController() : DeviceSpecificController(RealControllerType.Joystick);
public abstract class TouchController() : DeviceSpecificController(RealControllerType.Touch);
