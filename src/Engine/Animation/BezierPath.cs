using System.Numerics;

namespace Engine;

/// <summary>
/// A cubic Bezier spline on the ground plane (y = 0), which can be followed by distance. The spline moves with its
/// object, of whose transform only the horizontal position, the yaw and the largest scale count.
/// </summary>
public class BezierPath : Component
{
    const float SampleSpacing = 0.1f;           // metres, roughly

    readonly List<Vector3> samples = [];
    readonly List<float> distances = [];        // for each sample, the arc length up to it
    int sampledVersion = -1;                    // the object's transform version when the samples were taken

    /// <summary>
    /// The spline's control points in local space. Every third point, from the first on, is an anchor on the curve; the
    /// two between are tangent handles. Call <see cref="MarkChanged"/> after changing the points.
    /// </summary>
    public List<Vector3> Points { get; init; } = [];

    /// <summary>The arc length of the spline in world space, in metres.</summary>
    public float Length => Samples.Count == 0 ? 0 : distances[^1];

    /// <summary>The spline as a world-space polyline, cached until the spline or its object changes.</summary>
    public IReadOnlyList<Vector3> Samples
    {
        get
        {
            if (sampledVersion != Object.TransformVersion) Resample();
            return samples;
        }
    }

    Quaternion Heading => Rotations.LookAlong(Object.Forward.FlattenY());

    /// <summary>Returns the control points of a smooth spline that passes through two or more waypoints.</summary>
    public static List<Vector3> GetPointsThrough(Vector3[] waypoints)
    {
        List<Vector3> points = [waypoints[0]];
        for (int i = 1; i < waypoints.Length; i++)
            points.AddRange(GetHandle(waypoints, i - 1, i), GetHandle(waypoints, i, i - 1), waypoints[i]);
        return points;
    }

    /// <summary>Returns the world position at a distance along the spline, clamped to the spline's ends.</summary>
    public Vector3 GetPointAtDistance(float distance)
    {
        var (index, fraction) = FindSegment(distance);
        return Vector3.Lerp(samples[index], samples[index + 1], fraction);
    }

    /// <summary>Returns the world rotation that faces along the spline at a distance from its start.</summary>
    public Quaternion GetRotationAtDistance(float distance)
    {
        var (index, fraction) = FindSegment(distance);
        return Rotations.LookAlong(Vector3.Lerp(GetTangent(index), GetTangent(index + 1), fraction));
    }

    /// <summary>Invalidates the spline's cached samples after its control points were changed.</summary>
    public void MarkChanged() => sampledVersion = -1;

    /// <summary>Transforms a point from the spline's local space onto the ground plane in world space.</summary>
    public Vector3 ToWorld(Vector3 point) => Object.Position.FlattenY() + DirectionToWorld(point);

    /// <summary>Transforms a point from world space to the spline's local space, dropping its height.</summary>
    public Vector3 ToLocal(Vector3 point) => DirectionToLocal(point - Object.Position);

    /// <summary>Transforms a vector from the spline's local space to world space, dropping its height.</summary>
    public Vector3 DirectionToWorld(Vector3 direction) =>
        Heading.Rotate(direction.FlattenY()) * Object.MaxWorldScale;

    /// <summary>Transforms a vector from world space to the spline's local space, dropping its height.</summary>
    public Vector3 DirectionToLocal(Vector3 direction) =>
        Quaternion.Inverse(Heading).Rotate(direction.FlattenY()) / Object.MaxWorldScale;

    /// <summary>Returns the Bezier tangent handle of a waypoint on the side of one of its neighbours.</summary>
    static Vector3 GetHandle(Vector3[] waypoints, int index, int neighbour)
    {
        var point = waypoints[index];
        var outgoing = waypoints[neighbour] - point;

        int opposite = 2 * index - neighbour;
        bool isEndOfRoute = opposite < 0 || opposite == waypoints.Length;
        if (isEndOfRoute) return point + outgoing / 3;

        // The shorter segment sets the handle's length, so that a long segment cannot make its neighbour swing wide.
        var incoming = point - waypoints[opposite];
        var tangent = Vector3.Normalize(outgoing) + Vector3.Normalize(incoming);
        return point + tangent * MathF.Min(outgoing.Length(), incoming.Length()) / 6;
    }

    Vector3 GetTangent(int sample) =>
        Vector3.Normalize(samples[Math.Min(sample + 1, samples.Count - 1)] - samples[Math.Max(sample - 1, 0)]);

    /// <summary>Returns the polyline segment at a distance along the spline, and the fraction within it.</summary>
    (int Index, float Fraction) FindSegment(float distance)
    {
        if (Samples.Count < 2) throw new InvalidOperationException($"{this} is empty: a path needs four points");

        int found = distances.BinarySearch(distance);
        int index = Math.Clamp(found < 0 ? ~found - 1 : found, 0, samples.Count - 2);
        float fraction = (distance - distances[index]) / (distances[index + 1] - distances[index]);
        return (index, Math.Clamp(fraction, 0, 1));
    }

    void Resample()
    {
        samples.Clear();
        distances.Clear();
        for (int i = 0; i + 3 < Points.Count; i += 3)
            SampleCurve(ToWorld(Points[i]), ToWorld(Points[i + 1]), ToWorld(Points[i + 2]), ToWorld(Points[i + 3]));
        sampledVersion = Object.TransformVersion;
    }

    void SampleCurve(Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        // A Bezier curve is never longer than its control polygon.
        float maxLength = Vector3.Distance(a, b) + Vector3.Distance(b, c) + Vector3.Distance(c, d);
        int segments = (int)(maxLength / SampleSpacing) + 1;

        if (samples.Count == 0)
        {
            samples.Add(a);
            distances.Add(0);
        }

        for (int i = 1; i <= segments; i++)
        {
            float t = i / (float)segments, s = 1 - t;
            var point = s * s * s * a + 3 * s * s * t * b + 3 * s * t * t * c + t * t * t * d;
            float segmentLength = Vector3.Distance(samples[^1], point);
            if (segmentLength == 0) continue;

            samples.Add(point);
            distances.Add(distances[^1] + segmentLength);
        }
    }
}
