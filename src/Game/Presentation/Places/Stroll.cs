using System.Collections;
using System.Numerics;
using Engine;

namespace Game;

/// <summary>Walks through all points of a way, stays for a while where its place is on it, and comes by again some time later.</summary>
public sealed class Stroll : Component
{
    public const string Walk = "walk";

    const float Pace = 0.85f / 0.9f;            // metres a second at which the feet of the clip stand still on the ground
    const float SecondsToStart = 0.3f, SecondsToTurn = 0.12f;

    readonly Quaternion heading;
    Animator animator = null!;

    /// <param name="place">If it is one of the points, that is where to stay.</param>
    /// <param name="heading">Where to look meanwhile.</param>
    public Stroll(Vector3[] way, Vector3 place, Quaternion heading)
    {
        this.heading = heading;
        int stay = Array.IndexOf(way, place);
        Paths = stay > 0 ? [Between(way, 0, stay), Between(way, stay, way.Length - 1)] : [Between(way, 0, way.Length - 1)];
    }

    /// <summary>To the place, and away from it. They need an object that does not walk.</summary>
    public BezierPath[] Paths { get; }

    protected override void OnEnabled()
    {
        animator = Object.Get<Animator>()!;
        Run(ComeBy());
    }

    IEnumerator ComeBy()
    {
        float start = Rng.Float(0, 0.8f) * Paths[0].Length;                 // the first time it is on its way already
        while (true)
        {
            yield return Follow(Paths[0], start);
            if (Paths.Length > 1)
            {
                yield return Stay();
                yield return Follow(Paths[1], 0);
            }
            yield return new Seconds(Rng.Float(3, 20));
            start = 0;
        }
    }

    IEnumerator Follow(BezierPath path, float distance)
    {
        var legs = animator.Layers[0];
        float speed = distance > 0 ? 1 : 0, pace = Pace * Object.LocalScale.X;
        animator.Set(Walk, true);
        for (; distance < path.Length; distance += speed * pace * Clock.Delta)
        {
            float left = (path.Length - distance) / (pace * SecondsToStart);
            speed = Math.Clamp(MathF.Min(speed + Clock.Delta / SecondsToStart, left), 0.15f, 1);
            legs.Speed = speed;
            Object.Position = path.PointAt(distance);
            Look(path.RotationAt(distance));
            yield return null;
        }
        animator.Set(Walk, false);
        legs.Speed = 1;
    }

    IEnumerator Stay()
    {
        for (double end = Clock.Time + Rng.Float(5, 14); Clock.Time < end;)
        {
            Look(heading);
            yield return null;
        }
    }

    void Look(Quaternion towards) => Object.Rotation = Quaternion.Slerp(Object.Rotation, towards, 1 - MathF.Exp(-Clock.Delta / SecondsToTurn));

    /// <summary>A piece of the curve that runs smoothly through all points.</summary>
    static BezierPath Between(Vector3[] way, int first, int last)
    {
        List<Vector3> points = [way[first]];
        for (int i = first; i < last; i++) points.AddRange([way[i] + SlopeAt(i) / 3, way[i + 1] - SlopeAt(i + 1) / 3, way[i + 1]]);
        return new() { Points = points };

        Vector3 SlopeAt(int i) => (way[Math.Min(i + 1, way.Length - 1)] - way[Math.Max(i - 1, 0)]) / 2;
    }
}
