using Engine;

namespace Framework;

/// <summary>
/// Base class of input components for particular devices. The component is enabled only while one of those devices is
/// the current one.
/// </summary>
public abstract class DeviceSpecificController(RealControllerType supportedTypes) : Component
{
    protected override void OnCreated()
    {
        ControllerManager.OnControllerTypeChanged += OnControllerChanged;
        OnControllerChanged(ControllerManager.CurrentControllerType);
    }

    protected override void OnDestroyed() => ControllerManager.OnControllerTypeChanged -= OnControllerChanged;

    void OnControllerChanged(RealControllerType type) => Enabled = (type & supportedTypes) != 0;
}

/// <summary>Base class of input components that run only while keyboard and mouse are in use.</summary>
public abstract class MouseKeyboardController() : DeviceSpecificController(RealControllerType.KeyboardAndMouse);

/// <summary>Base class of input components that run only while a gamepad is in use.</summary>
public abstract class JoystickController() : DeviceSpecificController(RealControllerType.Joystick);

/// <summary>Base class of input components that run only while the touch screen is in use.</summary>
public abstract class TouchController() : DeviceSpecificController(RealControllerType.Touch);
