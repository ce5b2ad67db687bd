using System.Collections;
using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Walks a <see cref="Person"/> to and fro along a way, with a rest at either end. If they were put on one of its points,
/// they stay a while there.
/// </summary>
public sealed class RouteWalker(WalkRoute way) : Component
{
    const float SecondsToStart = 0.3f, SecondsToTurn = 0.16f;

    static readonly Quaternion halfTurn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI);

    float? stay;                                // like the distance, along the way
    float distance;
    Quaternion heading;

    Person Walker => (Person)Object;

    protected override void OnCreated()
    {
        (stay, heading) = (way.DistanceOf(Object.LocalPosition), Object.LocalRotation);
        distance = Rng.Float(0.4f, 0.9f) * MathF.Min(stay ?? way.Length, way.LevelLength);        // on their way already, and still out of doors
        (Object.LocalPosition, Object.LocalRotation) = way.GetPoseAt(distance);
    }

    protected override void OnEnabled() => StartCoroutine(ComeAndGo());

    IEnumerator ComeAndGo()
    {
        for (float end = way.Length; ; end = way.Length - end)
        {
            if (stay is { } place && place != distance)
            {
                yield return WalkTo(place);
                yield return Stay();
            }
            if (end == stay) continue;
            yield return WalkTo(end);
            yield return new Seconds(Rng.Float(1, 10));
        }
    }

    IEnumerator WalkTo(float goal)
    {
        bool isBack = goal < distance;
        for (float share = 0; distance != goal;)
        {
            float left = MathF.Abs(goal - distance);
            share = Math.Clamp(MathF.Min(share + Clock.Delta / SecondsToStart, left / (Walker.WalkSpeed * SecondsToStart)), 0.15f, 1);
            Walker.Speed = share * Walker.WalkSpeed;
            float step = Walker.Speed * Clock.Delta;
            distance = step >= left ? goal : distance + (isBack ? -step : step);
            (Object.LocalPosition, var ahead) = way.GetPoseAt(distance);
            Look(isBack ? ahead * halfTurn : ahead);
            yield return null;
        }
        Walker.Speed = 0;
    }

    IEnumerator Stay()
    {
        for (double end = Clock.Time + Rng.Float(8, 16); Clock.Time < end || Walker.IsReacting;)
        {
            Look(heading);
            yield return null;
        }
    }

    void Look(Quaternion towards) => Object.LocalRotation = Quaternion.Slerp(Object.LocalRotation, towards, 1 - MathF.Exp(-Clock.Delta / SecondsToTurn));
}
