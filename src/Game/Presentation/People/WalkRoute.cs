using System.Numerics;
using Engine;

namespace Game;

/// <summary>A smooth curve through points. Where they differ in height, as on steps, it rises evenly from one to the next.</summary>
public sealed class WalkRoute : SceneObject
{
    readonly Vector3[] points;
    readonly BezierPath[] stretches;            // from each point to the next
    readonly float[] distances;

    public WalkRoute(Vector3[] points) : base("way")
    {
        this.points = points;
        (stretches, distances) = (new BezierPath[points.Length - 1], new float[points.Length]);
        for (int i = 0; i < stretches.Length; i++)
        {
            Add(stretches[i] = new() { Points = [points[i], Handle(i, i + 1), Handle(i + 1, i), points[i + 1]] });
            distances[i + 1] = distances[i] + stretches[i].Length;
        }
    }

    public float Length => distances[^1];

    /// <summary>How far along the way one of its points lies, if it is one.</summary>
    public float? DistanceOf(Vector3 point) => Array.IndexOf(points, point) is >= 0 and var i ? distances[i] : null;

    /// <summary>How far it runs before it first leaves the height at which it begins.</summary>
    public float LevelLength => distances[points.TakeWhile(point => point.Y == points[0].Y).Count() - 1];

    /// <summary>Where one is after a distance, and how one looks along the way there.</summary>
    public (Vector3 Position, Quaternion Rotation) GetPoseAt(float distance)
    {
        int i = 0;
        while (i < stretches.Length - 1 && distances[i + 1] < distance) i++;
        distance -= distances[i];
        float height = float.Lerp(points[i].Y, points[i + 1].Y, distance / stretches[i].Length);
        return (stretches[i].PointAt(distance) with { Y = height }, stretches[i].RotationAt(distance));
    }

    /// <summary>Draws the curve from a point towards a neighbour. The shorter stretch sets its length, so a long one cannot swing wide.</summary>
    Vector3 Handle(int own, int neighbour)
    {
        var ahead = points[neighbour] - points[own];
        int other = 2 * own - neighbour;
        if (other < 0 || other == points.Length) return points[own] + ahead / 3;
        var behind = points[own] - points[other];
        return points[own] + (Vector3.Normalize(ahead) + Vector3.Normalize(behind)) * MathF.Min(ahead.Length(), behind.Length()) / 6;
    }
}
