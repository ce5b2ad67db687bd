using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// A walking route: a smooth Bezier spline through waypoints. Between waypoints of different height, as on stairs, the
/// height is interpolated linearly.
/// </summary>
public sealed class WalkRoute : SceneObject
{
    readonly Vector3[] waypoints;
    readonly BezierPath[] segments;             // from each waypoint to the next
    readonly float[] distances;                 // of each waypoint from the start

    public WalkRoute(Vector3[] waypoints) : base("route")
    {
        this.waypoints = waypoints;
        segments = new BezierPath[waypoints.Length - 1];
        distances = new float[waypoints.Length];

        var points = BezierPath.GetPointsThrough(waypoints);
        for (int i = 0; i < segments.Length; i++)
        {
            segments[i] = new() { Points = points.GetRange(3 * i, 4) };
            Add(segments[i]);
            distances[i + 1] = distances[i] + segments[i].Length;
        }
    }

    /// <summary>The horizontal length of a character's whole walking route, in metres.</summary>
    public float Length => distances[^1];

    /// <summary>
    /// The length in metres of a walking route from its start up to the first change of height, such as stairs.
    /// </summary>
    public float LevelLength => distances[waypoints.TakeWhile(point => point.Y == waypoints[0].Y).Count() - 1];

    /// <summary>Returns a waypoint's distance from the route's start, or null if the point is not a waypoint.</summary>
    public float? DistanceOf(Vector3 point)
    {
        int index = Array.IndexOf(waypoints, point);
        return index >= 0 ? distances[index] : null;
    }

    /// <summary>Returns the position at a distance along the route, and the rotation that faces along it.</summary>
    public (Vector3 Position, Quaternion Rotation) GetPoseAt(float distance)
    {
        int index = 0;
        while (index < segments.Length - 1 && distances[index + 1] < distance) index++;

        var segment = segments[index];
        float distanceInSegment = distance - distances[index];
        float height = float.Lerp(waypoints[index].Y, waypoints[index + 1].Y, distanceInSegment / segment.Length);
        var position = segment.GetPointAtDistance(distanceInSegment) with { Y = height };
        return (position, segment.GetRotationAtDistance(distanceInSegment));
    }
}
