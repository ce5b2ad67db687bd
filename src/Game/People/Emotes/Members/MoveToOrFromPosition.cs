using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// A component that moves and turns its object to the pose of another, or in from there, at fixed speeds and in game
/// time. It starts by itself, on an event, or when a scripted sequence drives it.
/// </summary>
public sealed class MoveToOrFromPosition : Component, IContentComponent
{
    /// <summary>The object whose position and rotation are the goal, or the start.</summary>
    public required SceneObject point;

    /// <summary>
    /// Whether the move starts by itself: when enabled, or whenever the <see cref="start"/> event fires.
    /// </summary>
    public bool playIndependently = true;

    public ScriptableEvent? start;

    /// <summary>The seconds before the object moves. A move that starts by itself waits for them twice.</summary>
    public float delay;

    /// <summary>Whether the object begins at the other's pose and returns to its own.</summary>
    public bool from;

    public float moveSpeed = 1;             // metres a second
    public float rotateSpeed = 1;           // degrees a second

    /// <summary>An easing: the fraction of the way by the fraction of the time.</summary>
    public Curve moveCurve = new([0, 0], [1, 1]), rotateCurve = new([0, 0], [1, 1]);

    Tween? _sequence;
    Marker own = null!;                     // the object's own pose

    /// <summary>Raised when a move begins, before its delay, or when it has ended.</summary>
    public event Action? onStart, onComplete;

    /// <summary>Starts the move now.</summary>
    public void Drive()
    {
        onStart.InvokeSafely(this);

        // An object that is still on its way to its own pose has not reached it yet.
        bool isReturning = from && _sequence is { IsDone: false };
        if (!isReturning) own = new(Object.Position, Object.Rotation);
        var other = new Marker(point.Position, point.Rotation);
        var (first, last) = from ? (other, own) : (own, other);
        float moveSeconds = Vector3.Distance(first.Position, last.Position) / moveSpeed;
        float turnSeconds = GetDegreesBetween(first.Rotation, last.Rotation) / rotateSpeed;

        var move = new Tween(this, moveSeconds, Move) { Ease = moveCurve.Evaluate, Delay = delay };
        var turn = new Tween(this, turnSeconds, Turn) { Ease = rotateCurve.Evaluate, Delay = delay };
        _sequence?.Stop();
        _sequence = new(this, move, turn) { UsesScaledTime = true, OnDone = () => onComplete.InvokeSafely(this) };
        _sequence.Play();

        void Move(float amount) => Object.Position = Vector3.Lerp(first.Position, last.Position, amount);
        void Turn(float amount) => Object.Rotation = Quaternion.Slerp(first.Rotation, last.Rotation, amount);
    }

    /// <summary>Starts the move after the delay.</summary>
    public void DriveDelayed() => Tween.Run(this, delay, static _ => { }, usesScaledTime: true, done: Drive);

    protected override void OnEnabled()
    {
        if (!playIndependently) return;

        if (start is null) DriveDelayed();
        else start.AddListener(DriveDelayed);
    }

    protected override void OnDisabled() => start?.RemoveListener(DriveDelayed);

    static float GetDegreesBetween(Quaternion a, Quaternion b) =>
        float.RadiansToDegrees(2 * MathF.Acos(MathF.Min(MathF.Abs(Quaternion.Dot(a, b)), 1)));
}
