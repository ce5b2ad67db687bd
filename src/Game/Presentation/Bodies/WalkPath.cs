using System.Numerics;
using Engine;

namespace Game;

/// <summary>A spline on the ground that people walk along, and whose start can be joined smoothly to another.</summary>
public sealed class WalkPath : BezierPath
{
    const float MinHandleLength = 0.00001f;

    /// <summary>Moves the path's first anchor to a local point. The anchor's handle keeps its offset.</summary>
    public void SetFirstPointWithControlPoint(Vector3 point) => SetStart(point, Points[1] - Points[0]);

    /// <summary>Moves the path's first anchor to a local point, and points its handle in a local direction.</summary>
    /// <param name="distance">The length of the handle, or 0 to keep its present length.</param>
    public void SetFirstPointWithControlPoint(Vector3 point, Vector3 direction, float distance)
    {
        if (distance == 0) distance = Vector3.Distance(Points[0], Points[1]);
        SetStart(point, direction * distance);
    }

    /// <summary>
    /// Gives this path the local control points of another. The two coincide only if their objects do, too.
    /// </summary>
    public void Copy(WalkPath other)
    {
        Points.Clear();
        Points.AddRange(other.Points);
        MarkChanged();
    }

    /// <summary>Makes this path start where another ends, and continue in its direction.</summary>
    public void ConnectToEnd(WalkPath other) => ContinueFrom(other, other.Points[^1], other.Points[^2]);

    /// <summary>
    /// Makes this path start where another starts, in the opposite direction. Walking this path backwards then leads
    /// smoothly into the other.
    /// </summary>
    public void ConnectToStart(WalkPath other) => ContinueFrom(other, other.Points[0], other.Points[1]);

    /// <summary>Starts this path at an anchor of another, with the mirror image of that anchor's handle.</summary>
    void ContinueFrom(WalkPath other, Vector3 anchor, Vector3 handle)
    {
        var mirroredHandle = DirectionToLocal(other.DirectionToWorld(anchor - handle));
        float length = mirroredHandle.Length();
        var direction = length > MinHandleLength ? mirroredHandle / length : default;
        SetFirstPointWithControlPoint(ToLocal(other.ToWorld(anchor)), direction, length);
    }

    void SetStart(Vector3 point, Vector3 handleOffset)
    {
        Points[0] = point;
        Points[1] = point + handleOffset;
        MarkChanged();
    }
}
