using System.Numerics;
using Engine;
using Framework;
using static Framework.InputActionIds;

namespace Game;

/// <summary>
/// Moves a <see cref="DragableCamera"/> with a gamepad's stick, and when the cursor is pushed against its border.
/// </summary>
public sealed class DragableCameraControllerJoystick : JoystickController
{
    const float UnitsPerSecond = 100;           // of movement, at a sensitivity of 1

    public float sensitivity;

    /// <summary>The camera that the controller moves. By default, the one on the same object.</summary>
    public DragableCamera dragableCamera { get => field ??= Object.Get<DragableCamera>()!; init; }

    /// <summary>Adds one frame's worth of movement along a stick's axis to the camera's movement request.</summary>
    public void AddDelta(Vector2 axis)
    {
        float speed = sensitivity * SettingID.CameraSpeedGamepad.GetValue(1f);
        dragableCamera.Delta += axis * speed * UnitsPerSecond * Clock.UnscaledDelta;
    }

    protected override void OnEnabled() => LocationControllerCursor.OnCameraDeltaChanged += AddDelta;
    protected override void OnDisabled() => LocationControllerCursor.OnCameraDeltaChanged -= AddDelta;

    protected override void OnUpdate()
    {
        if (ModalStack.AcceptsInput(Object)) AddDelta(GetAxis());
    }

    // With the inversion settings off, the stick pulls the world as a finger does. With them on, it moves the camera.
    static Vector2 GetAxis() => InputPlayer.Instance!.Axis2D(ViewX, ViewY) * new Vector2(
        SettingID.AxisInversionHorizontalGamepad.GetValue(false) ? 1 : -1,
        SettingID.AxisInversionVerticalGamepad.GetValue(false) ? 1 : -1);
}
