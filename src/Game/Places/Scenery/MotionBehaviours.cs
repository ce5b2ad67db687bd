using System.Collections;
using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>Turns its object as the main camera is turned, so that a flat object faces the viewer.</summary>
public sealed class AlignWithMainCamera : Component, IContentComponent
{
    /// <summary>Whether the object turns once, a frame after its start, and whether it does so in each frame.</summary>
    public bool onStart = true, onUpdate;

    public void AlignNow()
    {
        if (MainCamera.transform is { } camera) Object.Rotation = camera.Rotation;
    }

    protected override void OnStarted()
    {
        if (onStart) StartCoroutine(AlignNextFrame());
    }

    protected override void OnLateUpdate()
    {
        if (onUpdate) AlignNow();
    }

    IEnumerator AlignNextFrame()
    {
        yield return null;
        AlignNow();
    }
}

/// <summary>
/// Makes its object look the way that the main camera looks. It stays upright, however the camera is rolled.
/// </summary>
public sealed class LookAtCameraOnStart : Component, IContentComponent
{
    /// <summary>Whether the object turns once, when it starts, and whether it does so in each frame.</summary>
    public bool onStart = true, onUpdate;

    public void LookAtCamera()
    {
        if (MainCamera.transform is { } camera) Object.Rotation = Rotations.LookAlong(camera.Forward);
    }

    protected override void OnStarted()
    {
        if (onStart) LookAtCamera();
    }

    protected override void OnLateUpdate()
    {
        if (onUpdate) LookAtCamera();
    }
}

/// <summary>
/// Moves and turns its object with the view of the drag camera, as if it were nearer or further away.
/// </summary>
public sealed class ParallaxElement : Component, IContentComponent
{
    const float _ROTATION_MULTIPLIER = 90;      // degrees

    /// <summary>The strength, from -1 (against the camera) to 1.</summary>
    public float parallaxMultiplier { get; set => field = Math.Clamp(value, -1, 1); } = 1;

    /// <summary>The metres by which the object moves along its axes for each metre of the camera.</summary>
    public float locationParallaxX = 1, locationParallaxY = 1;

    /// <summary>The turns about the object's axes for each metre of the camera, as parts of 90 degrees.</summary>
    public float rotationParallaxX = 1, rotationParallaxY = 1;

    Vector3 originalLocalPosition, originalLocalAngles;

    protected override void OnStarted()
    {
        originalLocalPosition = Object.LocalPosition;
        originalLocalAngles = Object.LocalAngles;
    }

    protected override void OnLateUpdate()
    {
        var view = DragableCamera.normalizedCameraPosition * parallaxMultiplier;
        var offset = new Vector3(view.X * locationParallaxX, view.Y * locationParallaxY, 0);
        var turn = new Vector3(view.Y * rotationParallaxX, view.X * rotationParallaxY, 0);
        Object.LocalPosition = originalLocalPosition + offset;
        Object.LocalAngles = originalLocalAngles + turn * _ROTATION_MULTIPLIER;
    }
}

/// <summary>Turns its object from one rotation to another as the day goes by, the shorter way round.</summary>
public sealed class RotateOverDay : Component, IContentComponent
{
    /// <summary>The object's rotations in the world in the morning and at night.</summary>
    public Quaternion startPos = Quaternion.Identity, endPos = Quaternion.Identity;

    /// <summary>The fraction of the way by the time of day, which runs from 0 to 1.</summary>
    public Curve interpolation = Curve.Smooth;

    /// <summary>Makes the object's present rotation that of the morning.</summary>
    public void SetStart() => startPos = Object.Rotation;

    /// <summary>Makes the object's present rotation that of the night.</summary>
    public void SetEnd() => endPos = Object.Rotation;

    protected override void OnLateUpdate()
    {
        float progress = Math.Clamp(interpolation.Evaluate(LightGradients.currentPosition), 0, 1);
        Object.Rotation = Quaternion.Slerp(startPos, endPos, progress);
    }
}

/// <summary>
/// Turns its object by angles that may exceed a full turn as the day goes by, like the hands of a clock.
/// </summary>
public sealed class RotateOverDayUnclamped : Component, IContentComponent
{
    /// <summary>Degrees about the object's axes in the morning and at night.</summary>
    public Vector3 startEuler, endEuler;

    /// <summary>
    /// The fraction of the way by the time of day, which runs from 0 to 1. The fraction itself may lie outside.
    /// </summary>
    public Curve interpolation = Curve.Smooth;

    /// <summary>Makes the object's present angles those of the morning.</summary>
    public void SetStart() => startEuler = Object.LocalAngles;

    /// <summary>Makes the object's present angles those of the night.</summary>
    public void SetEnd() => endEuler = Object.LocalAngles;

    protected override void OnLateUpdate()
    {
        float progress = interpolation.Evaluate(LightGradients.currentPosition);
        Object.LocalRotation = Rotations.FromDegrees(startEuler + (endEuler - startEuler) * progress);
    }
}

/// <summary>
/// Moves its object by a motion that lasts from morning to night, so that a ferry keeps to its timetable.
/// </summary>
public sealed class MoveOverDay : Component, IContentComponent
{
    /// <summary>The motion, relative to where the object is at first.</summary>
    public required PieceMotion motion;

    RestPose? rest;

    protected override void OnLateUpdate()
    {
        rest ??= new(Object);
        rest.Move(motion, LightGradients.currentPosition);
    }
}

/// <summary>Turns its object as it moves along the forward axis of another, like the wheel of a cart.</summary>
public sealed class Wheel : Component, IContentComponent
{
    /// <summary>Degrees about the object's axes for each metre.</summary>
    public Vector3 rotationPerUnitMovement;

    /// <summary>The object whose forward axis counts, or null for the parent.</summary>
    public SceneObject? parent;

    Vector3 _previousPosition;

    protected override void OnEnabled() => _previousPosition = Object.Position;

    protected override void OnLateUpdate()
    {
        var movement = Object.Position - _previousPosition;
        if (movement == Vector3.Zero) return;

        _previousPosition = Object.Position;
        var turn = rotationPerUnitMovement * Vector3.Dot(movement, (parent ?? Object.Parent ?? Object).Forward);
        Object.LocalRotation *= Rotations.FromDegrees(turn.X, turn.Y, turn.Z);
    }
}
