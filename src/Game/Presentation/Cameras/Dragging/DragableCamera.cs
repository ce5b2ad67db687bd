using System.Collections;
using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// A camera that the player pans inside a rectangle of its own image plane, and that scripts can glide to a point. It
/// reads no input: controllers write <see cref="Delta"/> during the updates, and the live drag camera applies it after
/// them by moving the target that its <see cref="CameraRig"/> follows.
/// </summary>
public sealed partial class DragableCamera : Component
{
    const float Epsilon = 0.01f;

    /// <summary>
    /// A corner of the rectangle that the view stays inside, in metres to the right of and above the start point.
    /// </summary>
    public Vector2 minPosition, maxPosition;

    /// <summary>How far beyond the near clip plane the view is measured against its bounds, in metres.</summary>
    public float borderDepth;

    /// <summary>The fraction of the way by which a view outside its bounds is pulled back in each frame.</summary>
    public float cameraBanding = 1;

    /// <summary>The metres that the camera moves for each unit of <see cref="Delta"/>.</summary>
    public float movementSpeed = 1;

    /// <summary>Whether the player can move the camera at its usual speed while the game is slowed or paused.</summary>
    public bool ignoreTimeScale;

    /// <summary>The condition under which the player cannot move the camera.</summary>
    public Conditional lockedConditional = new() { condition = false };

    /// <summary>An optional toggle that is on while the player cannot move the camera.</summary>
    public ScriptableToggle? isCameraLockedToggle;

    /// <summary>The distance in metres from its goal at which a scripted glide counts as finished.</summary>
    public float inTransitionEndDistanceFromFollowTarget = 0.2f;

    SceneObject? _motionTarget;                 // what the rig follows; null until the camera is set up
    Vector2 _offset;                            // metres to the right of and above the start point
    Vector2 extends;                            // half the size of the view, at most half the size of the bounds
    Coroutine? instantPlacement;
    float _currentAspect, initialFieldOfView, initialDamping;
    bool _inTransition, _blocked;

    /// <summary>Raised in every frame in which the player moves the camera.</summary>
    public event Action? onCameraDrag;

    /// <summary>Raised whenever the live drag camera has published its position, normally once a frame.</summary>
    public static event Action? OnPositionChanged;

    /// <summary>The live drag camera's start point in that camera's own frame, in metres, for parallax.</summary>
    public static Vector2 normalizedCameraPosition { get; private set; }

    /// <summary>The live drag camera's position within its reach, from -1 to 1 on each axis.</summary>
    public static Vector2 normalizedOffset { get; private set; }

    /// <summary>The live drag camera's last movement request, per second of real time.</summary>
    public static Vector2 InstanceDelta { get; private set; }

    /// <summary>The movement request of the current frame. Controllers write it, and the camera clears it.</summary>
    public Vector2 Delta { get; set; }

    /// <summary>The world position where the camera's object entered the world, from which offsets count.</summary>
    public Vector3 StartPoint { get; private set; }

    /// <summary>The rig that the drag camera moves. By default, the one on the same object.</summary>
    public CameraRig MyVirtualCamera { get => field ??= Object.Get<CameraRig>()!; init; }

    float TimeScale => ignoreTimeScale ? 1 : Clock.Scale;
    Vector2 LowestOffset => minPosition + extends;
    Vector2 HighestOffset => maxPosition - extends;

    /// <summary>
    /// Returns the offsets between which a drag camera can move without showing anything outside its bounds. Both are
    /// the centre of the bounds on an axis on which the view is the larger.
    /// </summary>
    /// <param name="halfViewSize">Half the size of the view in metres, at the depth at which the bounds lie.</param>
    public (Vector2 Low, Vector2 High) GetReach(Vector2 halfViewSize)
    {
        var margin = GetExtends(halfViewSize);
        return (minPosition + margin, maxPosition - margin);
    }

    /// <summary>
    /// Glides the camera until a world position is as near to the middle of the view as the bounds allow. The player
    /// cannot move the camera until it has arrived.
    /// </summary>
    public void SetTargetPosition(Vector3 worldPosition)
    {
        Setup();
        UpdateExtends();
        _offset = ClampedPosition(GetOffsetFromWorldPosition(worldPosition));
        _motionTarget!.Position = GetWorldPosition(_offset);
        _inTransition = true;
    }

    /// <summary>Places the camera at once where <see cref="SetTargetPosition"/> would glide to.</summary>
    /// <param name="inactiveFor">The seconds of real time for which the player cannot move the camera.</param>
    public void SetTargetPositionInstant(Vector3 worldPosition, float inactiveFor)
    {
        Setup();
        instantPlacement?.Stop();
        instantPlacement = StartCoroutine(PlaceInstantly(worldPosition, inactiveFor));
    }

    protected override void OnCreated() => StartPoint = Object.Position;

    protected override void OnLateUpdate()
    {
        if (Instance != this) return;
        if (_blocked)
        {
            Delta = default;
            return;
        }

        UpdateExtends();
        HandleInTransition();
        if (lockedConditional.Evaluate()) return;

        if (!_inTransition) ApplyDelta();
        UpdateCachedPositions();
        Delta = default;
    }

    protected override void OnDestroyed()
    {
        _motionTarget?.Destroy();
        lockedConditional.Dispose();
    }

    /// <summary>
    /// Maps a value in a range to the range from -1 to 1. A range without width gives 0 on it, and -2 or 2 beside it.
    /// </summary>
    static float Normalize(float value, float low, float high)
    {
        if (high - low >= Epsilon) return (value - low) / (high - low) * 2 - 1;
        if (value > high + Epsilon) return 2;
        return value < low - Epsilon ? -2 : 0;
    }

    void Setup()
    {
        if (_motionTarget is not null) return;

        initialFieldOfView = MyVirtualCamera.FieldOfView;
        initialDamping = MyVirtualCamera.Damping;
        UpdateExtends();

        // In some windows the start point is out of reach, and the scene would open with a slide.
        _offset = ClampedPosition(Vector2.Zero);
        Object.Position = GetWorldPosition(_offset);
        _motionTarget = World.Add(new SceneObject($"{Object.Name} - follow target"));
        _motionTarget.Position = Object.Position;
        MyVirtualCamera.Follow = _motionTarget;

        lockedConditional.Setup(UpdateLockedToggle);
    }

    void UpdateLockedToggle(bool isLocked)
    {
        isCameraLockedToggle?.SetState(isLocked);
        Delta = default;
    }

    // Measures with the lens that the rig began with. The main camera's own may be zoomed in, or be another rig's.
    void UpdateExtends()
    {
        if (MainCamera.camera is not { } camera || camera.Aspect.IsNearly(_currentAspect)) return;

        _currentAspect = camera.Aspect;
        extends = GetExtends(camera.GetHalfViewSize(initialFieldOfView) * (camera.Near + borderDepth));
    }

    Vector2 GetExtends(Vector2 halfViewSize) => Vector2.Min(halfViewSize, (maxPosition - minPosition) / 2);

    void HandleInTransition() => _inTransition &=
        Vector3.Distance(_motionTarget!.Position, Object.Position) > inTransitionEndDistanceFromFollowTarget;

    void ApplyDelta()
    {
        if (Delta.Length() > Epsilon * TimeScale) onCameraDrag.InvokeSafely(this);

        _offset += Delta * TimeScale * movementSpeed;
        var clamped = ClampedPosition(_offset);
        if (clamped != _offset) _offset = Vector2.Lerp(_offset, clamped, Math.Clamp(cameraBanding, 0, 1));

        _motionTarget!.Position = GetWorldPosition(_offset);
        InstanceDelta = Clock.UnscaledDelta > 0 ? Delta / Clock.UnscaledDelta : default;
    }

    void UpdateCachedPositions()
    {
        normalizedCameraPosition = ToCameraPlane(StartPoint - Object.Position);
        normalizedOffset = new(
            Normalize(_offset.X, LowestOffset.X, HighestOffset.X),
            Normalize(_offset.Y, LowestOffset.Y, HighestOffset.Y));
        OnPositionChanged.InvokeSafely(this);
    }

    IEnumerator PlaceInstantly(Vector3 worldPosition, float inactiveFor)
    {
        MyVirtualCamera.Damping = 0;
        SetTargetPosition(worldPosition);

        _blocked = !inactiveFor.IsNearly(0);
        if (_blocked)
        {
            yield return new RealSeconds(inactiveFor);
        }
        else
        {
            yield return null;
            yield return null;
        }
        EndInstantPlacement();
    }

    void EndInstantPlacement()
    {
        if (instantPlacement is null) return;

        instantPlacement = null;
        _blocked = false;
        MyVirtualCamera.Damping = initialDamping;
    }

    Vector2 ClampedPosition(Vector2 offset) => Vector2.Min(Vector2.Max(offset, LowestOffset), HighestOffset);
    Vector2 GetOffsetFromWorldPosition(Vector3 worldPosition) => ToCameraPlane(worldPosition - StartPoint);
    Vector3 GetWorldPosition(Vector2 offset) => StartPoint + Object.Right * offset.X + Object.Up * offset.Y;
    Vector2 ToCameraPlane(Vector3 vector) => new(Vector3.Dot(vector, Object.Right), Vector3.Dot(vector, Object.Up));
}
