using System.Numerics;

namespace Engine;

/// <summary>
/// Triangulation of 2D polygons with holes, by ear clipping. A polygon is a list of closed contours: its anticlockwise
/// outer boundary, followed by its clockwise holes.
/// </summary>
static class Triangulator
{
    /// <summary>
    /// Groups contours into polygons with holes, and corrects their winding in place. A contour that lies wholly inside
    /// a polygon is a hole; one that only overlaps another, or lies inside a hole, starts a new polygon.
    /// </summary>
    public static List<List<Vector2[]>> ToPolygons(List<Vector2[]> contours)
    {
        var polygons = new List<List<Vector2[]>>();
        foreach (var contour in contours.OrderByDescending(contour => MathF.Abs(SignedArea(contour))))
        {
            var parent = polygons.FindLast(polygon =>
                Encloses(polygon[0], contour) && !polygon.Skip(1).Any(hole => Encloses(hole, contour)));

            bool isHole = parent is not null;
            bool isAnticlockwise = SignedArea(contour) > 0;
            if (isAnticlockwise == isHole) Array.Reverse(contour);

            if (parent is null) polygons.Add([contour]);
            else parent.Add(contour);
        }
        return polygons;
    }

    /// <summary>Triangulates a polygon with holes by ear clipping, and returns anticlockwise triangles.</summary>
    public static List<(Vector2 A, Vector2 B, Vector2 C)> Triangulate(List<Vector2[]> polygon)
    {
        var boundary = polygon[0].ToList();
        var holesFromRightToLeft = polygon.Skip(1).OrderByDescending(hole => hole.Max(point => point.X));
        foreach (var hole in holesFromRightToLeft) BridgeHole(boundary, hole);

        var triangles = new List<(Vector2, Vector2, Vector2)>(boundary.Count);
        int index = 0;
        int misses = 0;                         // a whole round without an ear means that the boundary crosses itself
        while (boundary.Count > 3 && misses <= boundary.Count)
        {
            Vector2 a = Previous(boundary, index), b = boundary[index], c = Next(boundary, index);
            int orientation = Orientation(b - a, c - b);
            bool isEar = orientation > 0 && !HasVertexInTriangle(boundary, a, b, c);
            if (isEar) triangles.Add((a, b, c));

            bool canClip = isEar || orientation == 0;
            if (canClip) boundary.RemoveAt(index);
            misses = canClip ? 0 : misses + 1;

            // Advancing after a clip too skips a vertex, which avoids fans of thin triangles.
            index = (index + 1) % boundary.Count;
        }

        if (boundary.Count == 3) triangles.Add((boundary[0], boundary[1], boundary[2]));
        return triangles;
    }

    /// <summary>Returns the area of a 2D contour: positive if it runs anticlockwise, negative if clockwise.</summary>
    public static float SignedArea(Vector2[] contour)
    {
        float sum = 0;
        var previous = contour[^1];
        foreach (var point in contour)
        {
            sum += Cross(previous, point);
            previous = point;
        }
        return sum / 2;
    }

    /// <summary>
    /// Merges a hole into a polygon's outer boundary with a bridge edge, which runs from the hole's rightmost vertex to
    /// the nearest visible boundary vertex on its right. Holes further to the right must have been merged before.
    /// </summary>
    static void BridgeHole(List<Vector2> boundary, Vector2[] hole)
    {
        int start = Array.IndexOf(hole, hole.MaxBy(point => point.X));
        var from = hole[start];
        int target = Enumerable.Range(0, boundary.Count)
            .OrderBy(i => Vector2.DistanceSquared(boundary[i], from))
            .FirstOrDefault(IsVisible, 0);
        boundary.InsertRange(target + 1, [.. hole[start..], .. hole[..start], from, boundary[target]]);

        // An earlier bridge doubles the vertex at which it ends; the angle test picks the copy on the hole's side.
        bool IsVisible(int i) => boundary[i].X > from.X
            && IsInInteriorAngle(boundary, i, from)
            && !CrossesBoundary(boundary, from, boundary[i]);
    }

    /// <summary>Returns whether a point lies within a polygon's interior angle at one of its vertices.</summary>
    static bool IsInInteriorAngle(List<Vector2> boundary, int index, Vector2 point)
    {
        var vertex = boundary[index];
        var incoming = vertex - Previous(boundary, index);
        var outgoing = Next(boundary, index) - vertex;

        bool isLeftOfIncoming = Orientation(incoming, point - vertex) > 0;
        bool isLeftOfOutgoing = Orientation(outgoing, point - vertex) > 0;
        bool isConvex = Cross(incoming, outgoing) > 0;
        return isConvex ? isLeftOfIncoming && isLeftOfOutgoing : isLeftOfIncoming || isLeftOfOutgoing;
    }

    /// <summary>Returns whether a line segment crosses any polygon edge with which it shares no end point.</summary>
    static bool CrossesBoundary(List<Vector2> boundary, Vector2 a, Vector2 b)
    {
        for (int i = 0; i < boundary.Count; i++)
        {
            Vector2 c = Previous(boundary, i), d = boundary[i];
            if (c == a || c == b || d == a || d == b) continue;

            bool edgeStraddlesSegment = Orientation(b - a, c - a) * Orientation(b - a, d - a) <= 0;
            if (edgeStraddlesSegment && Orientation(d - c, a - c) * Orientation(d - c, b - c) < 0) return true;
        }
        return false;
    }

    static bool HasVertexInTriangle(List<Vector2> boundary, Vector2 a, Vector2 b, Vector2 c)
    {
        foreach (var point in boundary)
        {
            if (point == a || point == b || point == c) continue;

            bool isInside = Orientation(b - a, point - a) >= 0
                && Orientation(c - b, point - b) >= 0
                && Orientation(a - c, point - c) >= 0;
            if (isInside) return true;
        }
        return false;
    }

    static bool Encloses(Vector2[] outer, Vector2[] inner) => Array.TrueForAll(inner, point => Contains(outer, point));

    /// <summary>Tests whether a point lies inside a closed 2D contour, by the even-odd rule.</summary>
    static bool Contains(Vector2[] contour, Vector2 point)
    {
        bool isInside = false;
        var b = contour[^1];
        foreach (var a in contour)
        {
            bool spansPoint = (a.Y > point.Y) != (b.Y > point.Y);
            if (spansPoint && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X) isInside = !isInside;
            b = a;
        }
        return isInside;
    }

    /// <summary>Returns 1 if a 2D vector points to the left of an edge, -1 to the right, 0 if collinear.</summary>
    static int Orientation(Vector2 edge, Vector2 vector)
    {
        // Points that were drawn in line, such as a row of windows, are not quite in line after rounding.
        float cross = Cross(edge, vector);
        return cross * cross > 1e-10f * edge.LengthSquared() * vector.LengthSquared() ? MathF.Sign(cross) : 0;
    }

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    static Vector2 Previous(List<Vector2> boundary, int index) => boundary[index == 0 ? ^1 : index - 1];

    static Vector2 Next(List<Vector2> boundary, int index) => boundary[(index + 1) % boundary.Count];
}
