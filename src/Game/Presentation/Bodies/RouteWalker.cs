using System.Collections;
using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Walks a <see cref="Person"/> back and forth along a route, pausing at both ends. If the person was placed on one of
/// the route's waypoints, the person also stops there for a while each time.
/// </summary>
public sealed class RouteWalker(WalkRoute route) : Component
{
    const float AccelerationSeconds = 0.3f;
    const float TurnSeconds = 0.16f;            // the time constant of the exponential smoothing
    const float MinSpeedFraction = 0.15f;       // without a minimum, a braking walker would never arrive

    static readonly Quaternion halfTurn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI);

    float distance;                             // from the start of the route, in metres
    float? stopDistance;
    Quaternion stopRotation;

    Person Walker => (Person)Object;

    protected override void OnCreated()
    {
        stopDistance = route.DistanceOf(Object.LocalPosition);
        stopRotation = Object.LocalRotation;

        // The walker starts part of the way along, but before the stop and before any steps into the shop.
        float firstPart = MathF.Min(stopDistance ?? route.Length, route.LevelLength);
        distance = Rng.PresentationSource.NextFloat(0.4f, 0.9f) * firstPart;
        (Object.LocalPosition, Object.LocalRotation) = route.GetPoseAt(distance);
    }

    protected override void OnEnabled() => StartCoroutine(WalkBackAndForth());

    IEnumerator WalkBackAndForth()
    {
        for (float end = route.Length; ; end = route.Length - end)
        {
            if (stopDistance is { } stop && stop != distance)
            {
                yield return WalkTo(stop);
                yield return WaitAtStop();
            }
            if (end == stopDistance) continue;

            yield return WalkTo(end);
            yield return new Seconds(Rng.PresentationSource.NextFloat(1, 10));
        }
    }

    IEnumerator WalkTo(float target)
    {
        bool isReturning = target < distance;
        float speedFraction = 0;
        while (distance != target)
        {
            float remaining = MathF.Abs(target - distance);
            float accelerated = speedFraction + Clock.Delta / AccelerationSeconds;
            float brakingLimit = remaining / (Walker.WalkSpeed * AccelerationSeconds);
            speedFraction = Math.Clamp(MathF.Min(accelerated, brakingLimit), MinSpeedFraction, 1);
            Walker.Speed = speedFraction * Walker.WalkSpeed;

            float step = Walker.Speed * Clock.Delta;
            if (step >= remaining) distance = target;
            else distance += isReturning ? -step : step;

            var (position, rotation) = route.GetPoseAt(distance);
            Object.LocalPosition = position;
            TurnTowards(isReturning ? rotation * halfTurn : rotation);
            yield return null;
        }
        Walker.Speed = 0;
    }

    IEnumerator WaitAtStop()
    {
        double endTime = Clock.Time + Rng.PresentationSource.NextFloat(8, 16);
        while (Clock.Time < endTime || Walker.IsReacting)
        {
            TurnTowards(stopRotation);
            yield return null;
        }
    }

    void TurnTowards(Quaternion rotation)
    {
        float amount = 1 - MathF.Exp(-Clock.Delta / TurnSeconds);
        Object.LocalRotation = Quaternion.Slerp(Object.LocalRotation, rotation, amount);
    }
}
