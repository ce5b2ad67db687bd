using System.Numerics;
using Engine;
using Framework;
using static Framework.InputActionIds;

namespace Game;

/// <summary>
/// Moves a <see cref="DragableCamera"/> by dragging the mouse, by pushing it against the window's edges, and by keys.
/// </summary>
public sealed class DragableCameraControllerMouseKeyboard()
    : DragabeCameraControllerPointerBased(RealControllerType.KeyboardAndMouse)
{
    const float UnitsPerSecond = 100;           // of movement, at a sensitivity of 1
    const float KeyDeadZoneSquared = 0.01f;

    public float keyboardSensitvity = 0.2f;
    public float cornerSensitivity = 0.4f;

    /// <summary>The height of a strip at the window's edge that pans the camera, as a fraction of the window.</summary>
    public float topCornerThickness = 0.1f, botCornerThickness = 0.1f;

    /// <summary>The width of a strip at the window's edge that pans the camera, as a fraction of the window.</summary>
    public float rightCornerThickness = 0.05f, leftCornerThickness = 0.05f;

    static MouseCameraControlTypesSetting? ControlType =>
        SettingID.CameraControlType.GetBehavior<MouseCameraControlTypesSetting>();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsDragging || !AcceptsInput) return;

        if (ControlType?.AllowCorner() == true) HandleCornerMovement();
        HandleKeyboardMovement();
    }

    protected override Vector2 GetPointerPosition() => Vector2.Clamp(Pointer.Position, Vector2.Zero, Screen.Size);

    protected override void HandleDragState()
    {
        var button = InputPlayer.Instance![DragView];
        bool canDrag = button.IsHeld && ControlType?.AllowDrag() != false;
        if (IsDragging && (!canDrag || button.WentUp)) StopDragging();

        // Only a press starts a drag. Otherwise a slider would pan the view as soon as the mouse slips off it.
        if (!IsDragging && canDrag && button.WentDown) TryStartDragging();
    }

    static Vector2 LimitLength(Vector2 vector) => vector / MathF.Max(1, vector.Length());

    /// <summary>Returns how deep a pointer is in a strip at the window's edge: 0 outside it, 1 at the edge.</summary>
    static float GetDepthInStrip(float distanceToEdge, float thickness) =>
        thickness > 0 ? MathF.Max(0, 1 - distanceToEdge / thickness) : 0;

    void HandleCornerMovement()
    {
        float speed = cornerSensitivity * SettingID.CameraSpeedCorner.GetValue(1f);
        dragableCamera.Delta = CalculateMoveDirection() * speed * UnitsPerSecond * Clock.UnscaledDelta;
    }

    Vector2 CalculateMoveDirection()
    {
        var position = Pointer.Position / Screen.Size;
        return LimitLength(new(
            GetDepthInStrip(1 - position.X, rightCornerThickness) - GetDepthInStrip(position.X, leftCornerThickness),
            GetDepthInStrip(1 - position.Y, topCornerThickness) - GetDepthInStrip(position.Y, botCornerThickness)));
    }

    void HandleKeyboardMovement()
    {
        var axis = LimitLength(InputPlayer.Instance!.Axis2D(ViewX, ViewY));
        if (axis.LengthSquared() <= KeyDeadZoneSquared) return;

        float speed = keyboardSensitvity * SettingID.CameraSpeedKeyboard.GetValue(1f);
        dragableCamera.Delta = axis * speed * UnitsPerSecond * Clock.UnscaledDelta;
    }
}
