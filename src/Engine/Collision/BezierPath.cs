using System.Numerics;

namespace Engine;

/// <summary>
/// A curved way over the ground. Every third point lies on it, beginning with the first; the two between draw it to their
/// side. Points are in the object's own frame, of which only the heading and the size count: the way is always level.
/// </summary>
public class BezierPath : Component
{
    const float SampleLength = 0.1f;            // metres; between samples the way is straight

    readonly List<Vector3> samples = [];
    readonly List<float> distances = [];        // along the way, one for each sample
    int knownMoves = -1;

    /// <summary>Say <see cref="MarkChanged"/> after changing them.</summary>
    public List<Vector3> Points { get; init; } = [];

    public float Length => Samples.Count == 0 ? 0 : distances[^1];

    /// <summary>The way in the world, in short straight pieces.</summary>
    public IReadOnlyList<Vector3> Samples
    {
        get
        {
            if (knownMoves != Object.TransformVersion) Sample();
            return samples;
        }
    }

    /// <summary>Before the beginning it gives the beginning, behind the end the end.</summary>
    public Vector3 PointAt(float distance)
    {
        var (index, share) = Find(distance);
        return Vector3.Lerp(samples[index], samples[index + 1], share);
    }

    /// <summary>Looks along the way.</summary>
    public Quaternion RotationAt(float distance)
    {
        var (index, share) = Find(distance);
        return Rotations.LookAlong(Vector3.Lerp(DirectionOf(index), DirectionOf(index + 1), share));

        Vector3 DirectionOf(int sample) => Vector3.Normalize(samples[Math.Min(sample + 1, samples.Count - 1)] - samples[Math.Max(sample - 1, 0)]);
    }

    public void MarkChanged() => knownMoves = -1;

    /// <summary>From the object's frame to the world, as this way sees them: level, turned by the heading only.</summary>
    public Vector3 ToWorld(Vector3 point) => Flat(Object.Position) + DirectionToWorld(point);
    public Vector3 ToLocal(Vector3 point) => DirectionToLocal(point - Object.Position);
    public Vector3 DirectionToWorld(Vector3 direction) => Vector3.Transform(Flat(direction), Heading) * Object.MaxWorldScale;
    public Vector3 DirectionToLocal(Vector3 direction) => Vector3.Transform(Flat(direction), Quaternion.Inverse(Heading)) / Object.MaxWorldScale;

    Quaternion Heading => Rotations.LookAlong(Flat(Object.Forward));

    static Vector3 Flat(Vector3 point) => point with { Y = 0 };

    (int Index, float Share) Find(float distance)
    {
        if (Samples.Count < 2) throw new InvalidOperationException($"{this} has no way to go: it needs four points");
        int index = distances.BinarySearch(distance);
        index = Math.Clamp(index < 0 ? ~index - 1 : index, 0, samples.Count - 2);
        return (index, Math.Clamp((distance - distances[index]) / (distances[index + 1] - distances[index]), 0, 1));
    }

    void Sample()
    {
        samples.Clear();
        distances.Clear();
        for (int i = 0; i + 3 < Points.Count; i += 3) SampleCurve(ToWorld(Points[i]), ToWorld(Points[i + 1]), ToWorld(Points[i + 2]), ToWorld(Points[i + 3]));
        knownMoves = Object.TransformVersion;
    }

    void SampleCurve(Vector3 start, Vector3 first, Vector3 second, Vector3 end)
    {
        float longest = Vector3.Distance(start, first) + Vector3.Distance(first, second) + Vector3.Distance(second, end);
        int pieces = (int)(longest / SampleLength) + 1;
        if (samples.Count == 0) Add(start);
        for (int i = 1; i <= pieces; i++)
        {
            float t = i / (float)pieces, rest = 1 - t;
            Add(rest * rest * rest * start + 3 * rest * rest * t * first + 3 * rest * t * t * second + t * t * t * end);
        }
    }

    void Add(Vector3 point)
    {
        float piece = samples.Count == 0 ? 0 : Vector3.Distance(samples[^1], point);
        if (samples.Count > 0 && piece == 0) return;
        distances.Add(samples.Count == 0 ? 0 : distances[^1] + piece);
        samples.Add(point);
    }
}
