using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of the controllers that move a <see cref="DragableCamera"/> so that the world follows a dragged pointer.
/// </summary>
public abstract class DragabeCameraControllerPointerBased(RealControllerType deviceType)
    : DeviceSpecificController(deviceType)
{
    const float SENSITIVITY_SCALE = 150;        // units of movement for a drag across the screen's height

    public float sensitivity = 0.5f;

    /// <summary>One bit for each layer whose UI elements keep a drag from starting on them.</summary>
    public uint forbiddenLayers = uint.MaxValue;

    /// <summary>The camera that the controller moves. By default, the one on the same object.</summary>
    public DragableCamera dragableCamera { get => field ??= Object.Get<DragableCamera>()!; init; }

    protected bool IsDragging { get; private set; }

    /// <summary>The pointer's position in the last frame, in pixels from the bottom left of the window.</summary>
    protected Vector2 previousPointerPosition { get; private set; }

    /// <summary>Whether the camera may be moved now: the player looks through it, and no modal layer covers it.</summary>
    protected bool AcceptsInput => dragableCamera == DragableCamera.Instance && ModalStack.AcceptsInput(Object);

    /// <summary>Starts or stops the drag, as this frame's input asks.</summary>
    protected abstract void HandleDragState();

    /// <summary>Returns the pointer's position inside the window, in pixels from the bottom left.</summary>
    protected abstract Vector2 GetPointerPosition();

    protected override void OnEnabled() => previousPointerPosition = GetPointerPosition();

    protected override void OnDisabled()
    {
        if (IsDragging) StopDragging();
    }

    protected override void OnUpdate()
    {
        if (AcceptsInput) HandleDragState();
        else if (IsDragging) StopDragging();

        if (IsDragging) HandleDragMovement();
        previousPointerPosition = GetPointerPosition();
    }

    /// <summary>Starts a drag, unless the pointer is on a UI element that forbids it.</summary>
    protected void TryStartDragging()
    {
        var position = GetPointerPosition();
        if (HitTest.IsPointerOverObject(position, forbiddenLayers)) return;

        previousPointerPosition = position;
        IsDragging = true;
        ViewDraggingInteractionManager.BeginDrag(ControllerManager.IsTouch);
    }

    protected void StopDragging() => IsDragging = false;

    void HandleDragMovement()
    {
        var screenHeights = (GetPointerPosition() - previousPointerPosition) / Screen.Size.Y;
        float speed = sensitivity * SENSITIVITY_SCALE * SettingID.CameraDragSpeedMouse.GetValue(1f);
        dragableCamera.Delta = -screenHeights * speed;
        ViewDraggingInteractionManager.Drag(dragableCamera.Delta.Length());
    }
}
