using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Moves its object along a walking path by distance, when a controller tells it to. Its modules adjust speed, position
/// and rotation in their order.
/// </summary>
public sealed class PathFollower : Component
{
    const float STEP_DISTANCE_CAMERA = 1;       // metres between the points that are tested for being out of view
    const float MIN_DISTANCE_TO_PLANE = 1;      // metres outside the view
    const float TURN_SPEED = 180;               // degrees a second

    /// <summary>The height of the object above the path, in metres.</summary>
    public float yOffset;

    /// <summary>The rotation of the object relative to its way, if its forward axis is not its front.</summary>
    public Quaternion turn = Quaternion.Identity;

    readonly List<PathFollowerModule> modules = [];
    Transition? transition;

    public WalkPath? Path { get; private set; }

    /// <summary>The object's distance from the start of its path, in metres along the path.</summary>
    public float DistanceTraveled { get; private set; }

    /// <summary>The base speed in metres a second, before the modules adjust it.</summary>
    public float Speed { get; private set; } = 1;

    /// <summary>The speed after all modules, in metres a second.</summary>
    public float CurrentSpeed => GetModifiedSpeed(Speed);

    /// <summary>The speed after all modules, as a fraction of the base speed.</summary>
    public float CurrentSpeedPercent => CurrentSpeed / Speed;

    /// <summary>Whether the object is turning on the spot, or walking over to the start of its path.</summary>
    public bool InTransition { get; private set; }

    public bool AtEndOfPath => DistanceTraveled >= Path!.Length;
    public bool AtStartOfPath => DistanceTraveled <= 0;

    public void SetSpeed(float speed) => Speed = speed;

    /// <summary>Replaces the path and the distance along it, without moving the object yet.</summary>
    public void SetPath(WalkPath path, float distance = 0)
    {
        Path = path;
        DistanceTraveled = distance;
    }

    /// <summary>Appends a module to those that adjust the movement. It must be attached to an object.</summary>
    public void AddModule(PathFollowerModule module) => modules.Add(module);

    /// <summary>Takes a module out of those that adjust the movement, and disables it.</summary>
    public void RemoveModule(PathFollowerModule module)
    {
        modules.Remove(module);
        module.Enabled = false;
    }

    /// <summary>Advances the distance along the path by one frame's walk.</summary>
    public void UpdateDistanceTravelled() => Advance(CurrentSpeed * Clock.Delta);

    /// <summary>Takes the distance along the path back by one frame's walk.</summary>
    public void UpdateDistanceTravelledBackwards() => Advance(-CurrentSpeed * Clock.Delta);

    /// <summary>Puts the object at its distance along the path, facing the path's end.</summary>
    public void FollowPath() => Place(rotationOffset: 0);

    /// <summary>Puts the object at its distance along the path, facing the path's start.</summary>
    public void FollowPathBackwards() => Place(rotationOffset: -180);

    /// <summary>Puts the object at the end of its path, turned by an offset in degrees.</summary>
    public void SetToEnd(float rotationOffset = 0)
    {
        DistanceTraveled = Path!.Length;
        Place(rotationOffset);
    }

    /// <summary>Puts the object at the start of its path, without turning it.</summary>
    public void SetToStart()
    {
        DistanceTraveled = 0;
        SetNewPositionOnPath();
    }

    public void SetNewPositionOnPath() =>
        Object.Position = GetModifiedPosition(Path!.GetPointAtDistance(DistanceTraveled) + Vector3.UnitY * yOffset);

    public void SetNewRotationOnPath(float offset) =>
        Object.Rotation = GetModifiedRotation(GetRotationOnPath(offset)) * turn;

    /// <summary>Returns the path's heading at the object's distance, turned by an offset in degrees.</summary>
    public Quaternion GetRotationOnPath(float offset) =>
        Path!.GetRotationAtDistance(DistanceTraveled) * Rotations.FromDegrees(0, offset, 0);

    /// <summary>Returns the distance that is left to the end of the path.</summary>
    public float GetExcessDistance() => MathF.Max(0, Path!.Length - DistanceTraveled);

    /// <summary>Returns the distance that is left to the start of the path.</summary>
    public float GetExcessDistanceBackwards() => MathF.Abs(DistanceTraveled);

    /// <summary>
    /// Turns the object on the spot until it faces the path's heading plus some degrees. 180 degrees take one second.
    /// </summary>
    public void Turn(float degrees, Action? onComplete)
    {
        InTransition = true;
        var from = Object.Rotation;
        var to = GetRotationOnPath(degrees) * turn;

        // A tween without any duration would complete before this method returns.
        float seconds = MathF.Max(MathF.Abs(degrees) / TURN_SPEED, float.Epsilon);
        Tween.Run(
            this,
            seconds,
            progress => Object.Rotation = Quaternion.Slerp(from, to, progress),
            Easing.InOutQuad,
            usesScaledTime: true,
            done: () => EndTransition(onComplete));
    }

    /// <summary>
    /// Sets the distance to the last point of the path that lies beside the main camera's view, or to 0 if none does.
    /// </summary>
    public void JumpToJustUnseen()
    {
        DistanceTraveled = 0;
        if (MainCamera.camera is not { } camera) return;

        camera.Frustum.Set(camera.ViewProjection);
        var (left, right) = (camera.Frustum.Planes[0], camera.Frustum.Planes[1]);
        var side = Plane.DotCoordinate(left, Path!.GetPointAtDistance(0)) > 0 ? right : left;
        for (float distance = 0; distance < Path.Length; distance += STEP_DISTANCE_CAMERA)
        {
            bool isUnseen = Plane.DotCoordinate(side, Path.GetPointAtDistance(distance)) <= -MIN_DISTANCE_TO_PLANE;
            if (isUnseen) DistanceTraveled = distance;
        }
    }

    /// <summary>
    /// Walks the object in a straight line to the start of its path. It first turns to where it goes, and then to the
    /// path's heading.
    /// </summary>
    public void TransitionToPath(Action? onComplete)
    {
        var target = GetModifiedPosition(Path!.GetPointAtDistance(0));
        var way = target - Object.Position;
        var facingTarget = Rotations.LookAlong(way.FlattenY()) * turn;

        InTransition = true;
        transition = new(target, Object.Rotation, facingTarget, way.Length() / CurrentSpeed, onComplete);
    }

    public float GetModifiedSpeed(float speed)
    {
        foreach (var module in modules) speed = module.AdjustSpeed(speed);
        return speed;
    }

    public Vector3 GetModifiedPosition(Vector3 position)
    {
        foreach (var module in modules) position = module.AdjustPosition(position);
        return position;
    }

    public Quaternion GetModifiedRotation(Quaternion rotation)
    {
        foreach (var module in modules) rotation = module.AdjustRotation(rotation);
        return rotation;
    }

    protected override void OnFixedUpdate()
    {
        if (transition is not { } walk) return;

        walk.Elapsed += Clock.FixedTimestep;
        float halves = MathF.Min(2, 2 * walk.Elapsed / walk.Seconds);
        Object.Rotation = GetModifiedRotation(halves < 1
            ? Quaternion.Slerp(walk.StartRotation, walk.FacingTarget, halves)
            : Quaternion.Slerp(walk.FacingTarget, Path!.GetRotationAtDistance(0) * turn, halves - 1));

        var way = walk.Target - Object.Position;
        float step = Speed * Clock.FixedTimestep;
        if (way.Length() > step)
        {
            Object.Position += Vector3.Normalize(way) * step;
            return;
        }

        Object.Position = walk.Target;
        transition = null;
        EndTransition(walk.OnComplete);
    }

    void Advance(float distance) => DistanceTraveled = Math.Clamp(DistanceTraveled + distance, 0, Path!.Length);

    void Place(float rotationOffset)
    {
        SetNewPositionOnPath();
        SetNewRotationOnPath(rotationOffset);
    }

    void EndTransition(Action? onComplete)
    {
        InTransition = false;
        onComplete?.Invoke();
    }

    /// <summary>The state of a follower's walk to the start of its path.</summary>
    /// <param name="Seconds">How long the two turns take together.</param>
    sealed record Transition(
        Vector3 Target, Quaternion StartRotation, Quaternion FacingTarget, float Seconds, Action? OnComplete)
    {
        public float Elapsed;
    }
}
