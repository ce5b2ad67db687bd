using System.Numerics;

namespace Game;

/// <summary>A stretch of a path between two distances along it, walked backwards if the first is larger.</summary>
public readonly record struct RouteLeg(WalkPath Path, float From, float To)
{
    public float Length => MathF.Abs(To - From);

    /// <summary>Returns the world position after a distance has been walked on this stretch.</summary>
    public Vector3 PointAt(float walked) => Path.GetPointAtDistance(To < From ? From - walked : From + walked);
}

/// <summary>
/// The line on the ground that a walker is going to follow. The part behind the walker is no longer claimed.
/// </summary>
public sealed class RouteClaim
{
    const float Spacing = 0.1f;                 // metres between two samples

    readonly RouteLeg[] legs;
    readonly Vector3[] samples;

    public RouteClaim(params RouteLeg[] legs)
    {
        this.legs = legs;
        foreach (var leg in legs) Length += leg.Length;

        samples = new Vector3[(int)MathF.Ceiling(Length / Spacing) + 1];
        for (int i = 0; i < samples.Length; i++) samples[i] = PointAt(MathF.Min(i * Spacing, Length));
    }

    /// <summary>The length of the whole route, in metres.</summary>
    public float Length { get; }

    /// <summary>How much of the route has been walked, in metres.</summary>
    public float Progress { get; private set; }

    public float Remaining => Length - Progress;

    int CurrentIndex => Math.Min((int)(Progress / Spacing), samples.Length - 1);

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
    /// Returns how far the walker can go on, up to a limit, and still keep a clearance from all that another has
    /// claimed. All three are in metres.
    /// </summary>
    public float GetFreeDistance(RouteClaim other, float clearance, float limit)
    {
        if (!other.ComesWithin(clearance + limit + 2 * Spacing, samples[CurrentIndex])) return limit;

        for (int i = CurrentIndex + 1; i < samples.Length; i++)
        {
            float distanceBefore = (i - 1) * Spacing - Progress;
            if (distanceBefore >= limit) break;
            if (other.ComesWithin(clearance, samples[i])) return MathF.Max(0, distanceBefore);
        }
        return limit;
    }

    bool ComesWithin(float radius, Vector3 point)
    {
        for (int i = CurrentIndex; i < samples.Length;)
        {
            float gap = Vector3.Distance(point, samples[i]) - radius;
            if (gap < 0) return true;

            // The route cannot come closer faster than it is walked, so a wide gap skips many samples.
            i += Math.Max(1, (int)(gap / Spacing));
        }
        return false;
    }

    Vector3 PointAt(float distance)
    {
        int index = 0;
        while (index < legs.Length - 1 && distance > legs[index].Length) distance -= legs[index++].Length;
        return legs[index].PointAt(distance);
    }
}
