using System.Numerics;

namespace Engine;

/// <summary>The solids that everything is made of.</summary>
public sealed partial class ModelBuilder
{
    /// <summary>A box on its base, with worn pale edges.</summary>
    public void AddBox(float width, float height, float depth, float bevel)
    {
        float thinnest = MathF.Min(width, MathF.Min(height, depth));
        bevel = thinnest < 0.055f ? 0 : MathF.Min(bevel, thinnest * 0.3f);      // on thin boards nobody sees it, and it is thirty triangles
        var half = new Vector3(width, height, depth) / 2;
        Span<Vector3> corners = stackalloc Vector3[8];                          // a bit for each axis: which side it is on
        for (int i = 0; i < 8; i++)
            corners[i] = Side(i) * half + new Vector3(Stray(), half.Y + (i >> 1 & 1) * Stray(), Stray());

        for (int axis = 0; axis < 3; axis++)
        {
            int side = 1 << axis, a = (axis + 1) % 3, b = (axis + 2) % 3, u = 1 << a, v = 1 << b;
            AddFace(null, On(corners, side, axis), On(corners, side | u, axis), On(corners, side | u | v, axis), On(corners, side | v, axis));
            AddFace(null, On(corners, 0, axis), On(corners, v, axis), On(corners, u | v, axis), On(corners, u, axis));
            if (bevel <= 0) continue;
            for (int edge = 0; edge < 4; edge++)                                // the four that run along this axis
            {
                int i = (edge & 1) * u + (edge >> 1) * v, j = i | side;
                if (edge is 0 or 3) AddFace(Surface.Edge, On(corners, i, b), On(corners, j, b), On(corners, j, a), On(corners, i, a));
                else AddFace(Surface.Edge, On(corners, i, a), On(corners, j, a), On(corners, j, b), On(corners, i, b));
            }
        }
        for (int i = 0; i < 8 && bevel > 0; i++)
        {
            int second = int.PopCount(i) % 2 == 0 ? 2 : 1;
            AddFace(Surface.Edge, On(corners, i, 0), On(corners, i, second), On(corners, i, 3 - second));
        }

        static Vector3 Side(int corner) => new((corner & 1) * 2 - 1, (corner >> 1 & 1) * 2 - 1, (corner >> 2) * 2 - 1);

        // Every corner has one point on each of its three faces.
        Vector3 On(ReadOnlySpan<Vector3> corners, int corner, int axis)
        {
            var inwards = -Side(corner) * bevel;
            inwards[axis] = 0;
            return corners[corner] + inwards;
        }
    }

    /// <summary>Card cut along an outline, standing upright and facing the viewer. The cut edge is pale, unless the card is solid.</summary>
    public void AddExtrusion(List<Vector2[]> outline, float thickness, bool isSolid = false)
    {
        Vector3 front = new(0, 0, thickness / 2), back = -front;
        foreach (var sheet in Contours.ToPolygons(outline))
        {
            foreach (var (a, b, c) in Contours.Triangulate(sheet))
            {
                AddFace(null, Flat(a) + front, Flat(b) + front, Flat(c) + front);
                AddFace(null, Flat(a) + back, Flat(c) + back, Flat(b) + back);
            }
            foreach (var ring in sheet)
                for (int i = 0, j = ring.Length - 1; i < ring.Length; j = i++)
                    AddFace(isSolid ? null : Surface.Edge, Flat(ring[j]) + back, Flat(ring[i]) + back, Flat(ring[i]) + front, Flat(ring[j]) + front);
        }

        static Vector3 Flat(Vector2 point) => new(point, 0);
    }

    /// <summary>
    /// A turned solid from (radius, height) pairs, bottom first. With up to eight sides it looks folded, and its sides take turns in
    /// colour; with more it looks turned.
    /// </summary>
    public void AddLathe(IReadOnlyList<Vector2> profile, int sides)
    {
        for (int k = 1; k < profile.Count; k++)
        {
            Vector2 low = profile[k - 1], high = profile[k];
            if (sides <= 8) FoldRing(low, high, sides);
            else TurnRing(low, high, Slope(k, k - 1), Slope(k, k + 1), sides);
        }

        // Where two stretches meet gently, their normals are shared.
        Vector2 Slope(int own, int neighbour)
        {
            var slope = Across(own);
            if (neighbour < 1 || neighbour >= profile.Count || Vector2.Dot(slope, Across(neighbour)) <= 0.6f) return slope;
            return Vector2.Normalize(slope + Across(neighbour));
        }

        Vector2 Across(int k)
        {
            var along = profile[k] - profile[k - 1];
            return along.LengthSquared() < 1e-10f ? Vector2.UnitX : Vector2.Normalize(new Vector2(along.Y, -along.X));
        }
    }

    void FoldRing(Vector2 low, Vector2 high, int sides)
    {
        for (int i = 0; i < sides; i++)
        {
            float left = (i + 0.5f) / sides, right = (i + 1.5f) / sides;
            Paint = Paints[i % Paints.Length];
            AddFace(null, Around(low, left), Around(low, right), Around(high, right), Around(high, left));
        }
    }

    void TurnRing(Vector2 low, Vector2 high, Vector2 lowNormal, Vector2 highNormal, int sides)
    {
        uint lastLow = 0, lastHigh = 0;
        for (int i = 0; i <= sides; i++)
        {
            float turn = i / (float)sides;
            uint a = AddVertex(Around(low, turn), Around(lowNormal, turn)), b = AddVertex(Around(high, turn), Around(highNormal, turn));
            if (i > 0 && low.X != 0) AddTriangle(lastLow, a, b);                   // on the axis two of the corners are one
            if (i > 0 && high.X != 0) AddTriangle(lastLow, b, lastHigh);
            (lastLow, lastHigh) = (a, b);
        }
    }

    static Vector3 Around(Vector2 point, float turn)
    {
        (float sin, float cos) = MathF.SinCos(turn * MathF.Tau);
        return new(point.X * sin, point.Y, point.X * cos);
    }

    public void AddEllipsoid(Vector3 radius, int sides) => AddShell(radius, new(180), 0, sides, Math.Max(4, sides * 5 / 8));

    /// <summary>Part of a ball's skin, from the crown down to a rim: hair, hoods, caps. A thickness above 0 closes the rim.</summary>
    /// <param name="rim">How far down it reaches in front, at the sides and at the back, in degrees from the crown.</param>
    public void AddShell(Vector3 radius, Vector3 rim, float thickness, int sides, int rows)
    {
        int points = thickness > 0 ? rows + 2 : rows + 1;
        Span<uint> row = stackalloc uint[points], last = stackalloc uint[points];
        for (int i = 0; i <= sides; i++)
        {
            (float sin, float cos) = MathF.SinCos(i / (float)sides * MathF.Tau);
            float depth = float.Lerp(rim.Y, cos > 0 ? rim.X : rim.Z, cos * cos * (3 - 2 * MathF.Abs(cos))) * MathF.PI / 180;
            for (int j = 0; j <= rows; j++)
            {
                (float s, float c) = MathF.SinCos(depth * j / rows);
                var unit = new Vector3(s * sin, c, s * cos);
                row[j] = AddVertex(unit * radius, unit / radius);
                if (j == rows && thickness > 0) row[j + 1] = AddVertex(unit * radius * (1 - thickness), new(-sin, -2, -cos));
            }
            for (int j = 1; i > 0 && j < points; j++)                           // at the poles two of the corners are one
            {
                if (j != rows || rim != new Vector3(180)) AddTriangle(last[j - 1], last[j], row[j]);
                if (j != 1) AddTriangle(last[j - 1], row[j], row[j - 1]);
            }
            row.CopyTo(last);
        }
    }

    /// <summary>A rounded rod through the given points.</summary>
    public void AddTube(IReadOnlyList<Vector3> points, float radius, float endRadius, int sides)
    {
        var path = Smooth(points);
        var first = Vector3.Normalize(path[1] - path[0]);
        var side = Vector3.Cross(first, MathF.Abs(first.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY);
        Span<uint> last = stackalloc uint[sides + 1], next = stackalloc uint[sides + 1];
        for (int i = 0; i < path.Count; i++)
        {
            var ahead = Vector3.Normalize(path[Math.Min(i + 1, path.Count - 1)] - path[Math.Max(i - 1, 0)]);
            side = Vector3.Normalize(side - ahead * Vector3.Dot(side, ahead));
            float r = float.Lerp(radius, endRadius, i / (path.Count - 1f));
            if (i == 0) Ring(last, path[i] - ahead * r * 0.5f, ahead, side, r * 0.6f, -ahead);
            Ring(next, path[i], ahead, side, r, default);
            Join(last, next);
            if (i < path.Count - 1) continue;
            Ring(last, path[i] + ahead * r * 0.5f, ahead, side, r * 0.6f, ahead);
            Join(next, last);
        }

        void Ring(Span<uint> ring, Vector3 centre, Vector3 ahead, Vector3 side, float radius, Vector3 lean)
        {
            var across = Vector3.Cross(ahead, side);
            for (int i = 0; i < ring.Length; i++)
            {
                (float sin, float cos) = MathF.SinCos(i / (float)sides * MathF.Tau);
                var outwards = side * cos + across * sin;
                ring[i] = AddVertex(centre + outwards * radius, outwards + lean);
            }
            if (lean == default) return;
            uint tip = AddVertex(centre + lean * radius * 0.3f, lean);
            bool isEnd = Vector3.Dot(lean, ahead) > 0;
            for (int i = 1; i < ring.Length; i++) if (isEnd) AddTriangle(tip, ring[i - 1], ring[i]); else AddTriangle(tip, ring[i], ring[i - 1]);
        }

        void Join(Span<uint> from, Span<uint> to)
        {
            for (int i = 1; i < from.Length; i++) AddQuad(from[i - 1], from[i], to[i], to[i - 1]);
            to.CopyTo(from);
        }
    }

    /// <summary>A curve through the points, four steps from each to the next.</summary>
    static List<Vector3> Smooth(IReadOnlyList<Vector3> points)
    {
        if (points.Count < 3) return [.. points];
        var path = new List<Vector3>();
        for (int i = 0; i < points.Count - 1; i++)
        {
            Vector3 a = points[Math.Max(i - 1, 0)], b = points[i], c = points[i + 1], d = points[Math.Min(i + 2, points.Count - 1)];
            for (float t = 0; t < 1; t += 0.25f)
                path.Add(0.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t));
        }
        path.Add(points[^1]);
        return path;
    }

    /// <summary>
    /// A creased sheet: a profile of (z, y) pairs, back to front, pulled along x. Roofs, awnings, steps, open books. Several
    /// colours make stripes.
    /// </summary>
    public void AddFoldedSheet(IReadOnlyList<Vector2> profile, float length, float thickness, int stripes)
    {
        var under = new Vector2[profile.Count];
        for (int i = 0; i < profile.Count; i++)
        {
            Vector2 before = Up(Math.Max(i, 1)), after = Up(Math.Min(i + 1, profile.Count - 1));
            under[i] = profile[i] - (before + after) / MathF.Max(0.5f, 1 + Vector2.Dot(before, after)) * thickness;
        }
        for (int stripe = 0; stripe < stripes; stripe++)
        {
            float left = (stripe / (float)stripes - 0.5f) * length, right = ((stripe + 1f) / stripes - 0.5f) * length;
            Paint = Paints[stripe % Paints.Length];
            for (int i = 1; i < profile.Count; i++)
            {
                Vector2 a = profile[i - 1], b = profile[i], c = under[i - 1], d = under[i];
                AddFace(null, At(left, a), At(left, b), At(right, b), At(right, a));
                AddFace(null, At(left, d), At(left, c), At(right, c), At(right, d));
                if (stripe == 0) AddFace(Surface.Edge, At(left, a), At(left, c), At(left, d), At(left, b));
                if (stripe == stripes - 1) AddFace(Surface.Edge, At(right, a), At(right, b), At(right, d), At(right, c));
            }
            AddFace(Surface.Edge, At(left, profile[0]), At(right, profile[0]), At(right, under[0]), At(left, under[0]));
            AddFace(Surface.Edge, At(left, profile[^1]), At(left, under[^1]), At(right, under[^1]), At(right, profile[^1]));
        }

        static Vector3 At(float x, Vector2 point) => new(x, point.Y, point.X);
        Vector2 Up(int i) => Vector2.Normalize(profile[i] - profile[i - 1]) is var along ? new(-along.Y, along.X) : default;
    }
}
