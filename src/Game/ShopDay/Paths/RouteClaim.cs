using System.Numerics;

namespace Game;

/// <summary>A stretch of a path between two distances along it. It is walked backwards if the first is larger.</summary>
public readonly record struct RouteLeg(WalkPath Path, float From, float To)
{
    public float Length => MathF.Abs(To - From);

    /// <summary>Returns the world position after a distance has been walked on this stretch.</summary>
    public Vector3 PointAt(float walked) => Path.PointAt(To < From ? From - walked : From + walked);
}

/// <summary>
/// The ground that a walker is going to cover, as a chain of circles. The part behind the walker is no longer claimed.
/// </summary>
public sealed class RouteClaim
{
    const float Spacing = 0.1f;                 // metres between two circles

    readonly RouteLeg[] legs;
    readonly Circle[] circles;
    readonly float maxRadius;

    /// <param name="getRadius">Returns how much room the walker needs at a world position, in metres.</param>
    public RouteClaim(Func<Vector3, float> getRadius, params RouteLeg[] legs)
    {
        this.legs = legs;
        Length = legs.Sum(static leg => leg.Length);

        circles = new Circle[(int)MathF.Ceiling(Length / Spacing) + 1];
        for (int i = 0; i < circles.Length; i++)
        {
            var point = PointAt(MathF.Min(i * Spacing, Length));
            circles[i] = new(new(point.X, point.Z), getRadius(point));
            maxRadius = MathF.Max(maxRadius, circles[i].Radius);
        }
    }

    /// <summary>The length of the whole route, in metres.</summary>
    public float Length { get; }

    /// <summary>How much of the route has been walked, in metres.</summary>
    public float Progress { get; private set; }

    public float Remaining => Length - Progress;

    int CurrentIndex => Math.Min((int)(Progress / Spacing), circles.Length - 1);

    /// <summary>Notes the walker's place on one of the route's paths, which gives up the ground behind.</summary>
    public void MoveTo(WalkPath path, float distance)
    {
        float legStart = 0;
        foreach (var leg in legs)
        {
            if (leg.Path == path) Progress = legStart + MathF.Abs(distance - leg.From);
            legStart += leg.Length;
        }
    }

    /// <summary>
    /// Returns how far the walker can go on, up to a limit in metres, without touching what another has claimed.
    /// </summary>
    public float GetFreeDistance(RouteClaim other, float limit)
    {
        var reach = circles[CurrentIndex] with { Radius = maxRadius + limit + 2 * Spacing };
        if (!other.Overlaps(reach)) return limit;

        for (int i = CurrentIndex + 1; i < circles.Length; i++)
        {
            float distanceBefore = (i - 1) * Spacing - Progress;
            if (distanceBefore >= limit) break;
            if (other.Overlaps(circles[i])) return MathF.Max(0, distanceBefore);
        }
        return limit;
    }

    bool Overlaps(Circle circle)
    {
        for (int i = CurrentIndex; i < circles.Length; i++)
        {
            float distance = Vector2.Distance(circle.Centre, circles[i].Centre) - circle.Radius;
            if (distance < circles[i].Radius) return true;

            // The route cannot come closer faster than it is walked, so a wide gap skips many circles.
            i += Math.Max(0, (int)((distance - maxRadius) / Spacing) - 1);
        }
        return false;
    }

    Vector3 PointAt(float distance)
    {
        int index = 0;
        while (index < legs.Length - 1 && distance > legs[index].Length) distance -= legs[index++].Length;
        return legs[index].PointAt(distance);
    }

    readonly record struct Circle(Vector2 Centre, float Radius);
}
