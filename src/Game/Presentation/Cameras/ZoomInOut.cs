using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Narrows the field of view of a camera rig: by a pinch on a touch screen, and while a condition holds on other
/// devices.
/// </summary>
public sealed class ZoomInOut : Component
{
    const float SettledDegrees = 0.02f;         // about half a pixel; a lens that never settles is never cached

    /// <summary>The condition under which the camera is zoomed in, unless the player uses a touch screen.</summary>
    public Conditional zoomInCondition = new() { condition = false };

    /// <summary>The vertical field of view at full zoom, in degrees.</summary>
    public float zoomFOV = 30;

    /// <summary>The rate, per second, at which the field of view approaches its target exponentially.</summary>
    public float zoomSpeed = 5;

    /// <summary>The change of the zoom level for a pinch across the height of the window.</summary>
    public float zoomSensitivity = 4;

    float _originalFOV, _zoomLevel;
    float _prevDistance;                        // between two fingers, in window heights

    /// <summary>Raised when <see cref="ZoomLevel"/> changes.</summary>
    public static event Action? OnZoomLevelChanged;

    /// <summary>How far the player has zoomed in, from 0 to 1. The lens takes a moment to follow.</summary>
    public static float ZoomLevel { get; private set; }

    /// <summary>The rig whose field of view changes. By default, the one on the same object.</summary>
    public CameraRig Rig { get => field ??= Object.Get<CameraRig>()!; init; }

    protected override void OnStarted()
    {
        _originalFOV = Rig.FieldOfView;
        zoomInCondition.Setup();
    }

    protected override void OnUpdate()
    {
        bool acceptsInput = !ModalStack.IsBlocked(Object);
        if (!ControllerManager.IsTouch) _zoomLevel = acceptsInput && zoomInCondition.Evaluate() ? 1 : 0;
        else if (Touches.Count >= 2) HandlePinch(Touches.Get(0), Touches.Get(1), acceptsInput);

        Publish(_zoomLevel);

        float target = float.Lerp(_originalFOV, zoomFOV, _zoomLevel);
        float remaining = (Rig.FieldOfView - target) * MathF.Exp(-zoomSpeed * Clock.UnscaledDelta);
        Rig.FieldOfView = MathF.Abs(remaining) < SettledDegrees ? target : target + remaining;
    }

    protected override void OnDestroyed()
    {
        zoomInCondition.Dispose();
        Publish(0);
    }

    static void Publish(float level)
    {
        if (level.IsNearly(ZoomLevel)) return;

        ZoomLevel = level;
        OnZoomLevelChanged.InvokeSafely(nameof(ZoomInOut));
    }

    void HandlePinch(Touch first, Touch second, bool acceptsInput)
    {
        float distance = Vector2.Distance(first.Position, second.Position) / Screen.Size.Y;
        if (acceptsInput && first.Phase is TouchPhase.Moved && second.Phase is TouchPhase.Moved)
            _zoomLevel = Math.Clamp(_zoomLevel + (distance - _prevDistance) * zoomSensitivity, 0, 1);

        _prevDistance = distance;
    }
}
