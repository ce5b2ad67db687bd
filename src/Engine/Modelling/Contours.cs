using System.Numerics;
using System.Xml.Linq;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Drawn outlines as flat polygons in metres, y up, and their division into triangles. An outline is a list of closed rings;
/// which of them are holes follows from what lies wholly inside what. Those that only overlap are sheets of their own.
/// </summary>
public static class Contours
{
    public static bool CanParse(string data) => SKPath.ParseSvgPathData(data) is { IsEmpty: false };

    /// <summary>Whether there is anything to cut out: a line is a path too.</summary>
    public static bool HasArea(string data) => FromPath(data).Exists(ring => Area(ring) != 0);

    /// <summary>From SVG path data in centimetres, y up.</summary>
    public static List<Vector2[]> FromPath(string data) => FromPath(SKPath.ParseSvgPathData(data), new(0.01f));

    /// <summary>A line of the display alphabet, its capitals as high as given, centred on x = 0.</summary>
    /// <param name="width">What is longer becomes smaller.</param>
    public static List<Vector2[]> FromText(string word, float height, float width)
    {
        var letters = DisplayFont.Instance.CreateOutlines(word, 1.6f, out float length);
        height = MathF.Min(height, width / length * 100);
        var middle = new Vector2(length * height / 200, 0);
        return [.. letters.SelectMany(letter => FromPath(letter, new(height / 100, -height / 100), -middle))];
    }

    /// <summary>The first shape of a drawing in <c>content/pictures</c>, standing on its lower edge and centred on x = 0.</summary>
    public static List<Vector2[]> FromPicture(string name, float size)
    {
        using var shape = LoadShape(name, out float height);
        return FromPath(shape, new Vector2(1, -1) * size / height, new(-size / 2, size));
    }

    internal static SKPath LoadShape(string picture, out float height)
    {
        var drawing = XElement.Load(Path.Combine(AppContext.BaseDirectory, "content", "pictures", picture + ".svg"));
        height = (float)drawing.Attribute("height")!;
        var shape = SKPath.ParseSvgPathData((string)drawing.Elements().First(element => element.Name.LocalName == "path").Attribute("d")!);
        shape.FillType = SKPathFillType.EvenOdd;
        return shape;
    }

    /// <summary>A strip on the ground whose upper edge rolls: waves, hills, hedges, drifts.</summary>
    public static List<Vector2[]> Waves(float width, float height, int crests, float rise)
    {
        const int Steps = 10;
        List<Vector2> ring = [new(-width / 2, 0), new(width / 2, 0)];
        for (int i = crests * Steps; i >= 0; i--)
        {
            float t = i % Steps / (float)Steps, up = t < 0.7f ? MathF.Pow(t / 0.7f, 2) : 0.5f + 0.5f * MathF.Cos((t - 0.7f) / 0.3f * MathF.PI);
            ring.Add(new(width * (i / (float)(crests * Steps) - 0.5f), height - rise + rise * up));
        }
        return [[.. ring]];
    }

    /// <summary>Curves become short lines, the more of them the longer the curve is.</summary>
    public static List<Vector2[]> FromPath(SKPath path, Vector2 scale, Vector2 offset = default)
    {
        var rings = new List<Vector2[]>();
        var ring = new List<Vector2>();
        using var steps = path.CreateIterator(false);
        Span<SKPoint> corners = stackalloc SKPoint[4];
        for (SKPathVerb verb; (verb = steps.Next(corners)) != SKPathVerb.Done;)
        {
            if (verb is SKPathVerb.Move or SKPathVerb.Close) Close();
            if (verb is SKPathVerb.Move) Add(At(corners[0]));
            if (verb is SKPathVerb.Line) Add(At(corners[1]));
            if (verb is not (SKPathVerb.Quad or SKPathVerb.Conic or SKPathVerb.Cubic)) continue;

            Vector2 a = At(corners[0]), b = At(corners[1]), c = At(corners[2]), d = At(corners[3]);
            bool isCubic = verb == SKPathVerb.Cubic;
            float length = Vector2.Distance(a, b) + Vector2.Distance(b, c) + (isCubic ? Vector2.Distance(c, d) : 0);
            float weight = verb == SKPathVerb.Conic ? steps.ConicWeight() : 1;
            int lines = Math.Clamp((int)(MathF.Sqrt(length) * 9), 2, 14);
            for (int i = 1; i <= lines; i++)
            {
                float t = i / (float)lines, s = 1 - t;
                Add(isCubic ? s * s * s * a + 3 * s * s * t * b + 3 * s * t * t * c + t * t * t * d
                    : (s * s * a + 2 * s * t * weight * b + t * t * c) / (s * s + 2 * s * t * weight + t * t));
            }
        }
        Close();
        return rings;

        Vector2 At(SKPoint point) => new Vector2(point.X, point.Y) * scale + offset;
        void Add(Vector2 point) { if (ring.Count == 0 || !IsSame(ring[^1], point)) ring.Add(point); }
        void Close()
        {
            while (ring.Count > 1 && IsSame(ring[0], ring[^1])) ring.RemoveAt(ring.Count - 1);
            if (ring.Count > 2) rings.Add([.. ring]);
            ring.Clear();
        }
        static bool IsSame(Vector2 a, Vector2 b) => Vector2.Distance(a, b) <= 1e-4f;
    }

    /// <summary>Sorts rings into sheets with holes: the outer ring comes first and runs anticlockwise, its holes clockwise.</summary>
    public static List<List<Vector2[]>> ToPolygons(List<Vector2[]> rings)
    {
        var sheets = new List<List<Vector2[]>>();
        foreach (var ring in rings.OrderByDescending(ring => MathF.Abs(Area(ring))))
        {
            var around = sheets.FindLast(sheet => Surrounds(sheet[0], ring) && !sheet.Skip(1).Any(hole => Surrounds(hole, ring)));
            if (Area(ring) > 0 != around is null) Array.Reverse(ring);
            if (around is null) sheets.Add([ring]); else around.Add(ring);
        }
        return sheets;

        static bool Surrounds(Vector2[] outer, Vector2[] inner) => Array.TrueForAll(inner, point => IsInside(point, outer));
    }

    /// <summary>Cuts a sheet into triangles, ear by ear, after joining its holes to the rim by bridges.</summary>
    public static List<(Vector2 A, Vector2 B, Vector2 C)> Triangulate(List<Vector2[]> sheet)
    {
        var rim = sheet[0].ToList();
        foreach (var hole in sheet.Skip(1).OrderByDescending(hole => hole.Max(point => point.X))) Bridge(rim, hole);

        var triangles = new List<(Vector2, Vector2, Vector2)>(rim.Count);
        var left = Enumerable.Range(0, rim.Count).ToList();
        for (int i = 0, misses = 0; left.Count > 3 && misses <= left.Count;)
        {
            Vector2 a = rim[left[(i + left.Count - 1) % left.Count]], b = rim[left[i]], c = rim[left[(i + 1) % left.Count]];
            int turn = Side(b - a, c - b);
            bool isFlat = turn == 0, isEar = turn > 0 && IsEmpty(a, b, c);
            if (!isEar && !isFlat)
            {
                i = (i + 1) % left.Count;
                misses++;
                continue;
            }
            if (isEar) triangles.Add((a, b, c));
            left.RemoveAt(i);
            i = (i + 1) % left.Count;       // step on, so that the triangles do not all meet in one corner
            misses = 0;
        }
        if (left.Count == 3) triangles.Add((rim[left[0]], rim[left[1]], rim[left[2]]));
        return triangles;

        bool IsEmpty(Vector2 a, Vector2 b, Vector2 c)
        {
            foreach (int k in left)
                if (rim[k] is var p && p != a && p != b && p != c && Side(b - a, p - a) >= 0 && Side(c - b, p - b) >= 0 && Side(a - c, p - c) >= 0)
                    return false;
            return true;
        }
    }

    /// <summary>From the hole's rightmost corner to the nearest corner of the rim that it sees to its right, where no other hole is left.</summary>
    static void Bridge(List<Vector2> rim, Vector2[] hole)
    {
        int start = Array.IndexOf(hole, hole.MaxBy(point => point.X));
        var from = hole[start];
        int to = Enumerable.Range(0, rim.Count).OrderBy(i => Vector2.DistanceSquared(rim[i], from))
            .FirstOrDefault(i => rim[i].X > from.X && Faces(i) && !IsBlocked(from, rim[i], rim), 0);
        rim.InsertRange(to + 1, [.. hole[start..], .. hole[..start], from, rim[to]]);

        // Where an earlier bridge ends, the rim has the same corner twice, once for each side of it.
        bool Faces(int i)
        {
            Vector2 before = rim[i] - rim[(i + rim.Count - 1) % rim.Count], after = rim[(i + 1) % rim.Count] - rim[i], way = from - rim[i];
            return Cross(before, after) > 0 ? Side(before, way) > 0 && Side(after, way) > 0 : Side(before, way) > 0 || Side(after, way) > 0;
        }
    }

    static bool IsBlocked(Vector2 a, Vector2 b, List<Vector2> ring)
    {
        for (int i = 0, j = ring.Count - 1; i < ring.Count; j = i++)
        {
            Vector2 c = ring[j], d = ring[i];
            if (c == a || c == b || d == a || d == b) continue;
            if (Side(b - a, c - a) * Side(b - a, d - a) <= 0 && Side(d - c, a - c) * Side(d - c, b - c) < 0) return true;
        }
        return false;
    }

    static bool IsInside(Vector2 p, Vector2[] ring)
    {
        bool isInside = false;
        for (int i = 0, j = ring.Length - 1; i < ring.Length; j = i++)
            if (ring[i].Y > p.Y != ring[j].Y > p.Y && p.X < (ring[j].X - ring[i].X) * (p.Y - ring[i].Y) / (ring[j].Y - ring[i].Y) + ring[i].X)
                isInside = !isInside;
        return isInside;
    }

    static float Area(Vector2[] ring)
    {
        float sum = 0;
        for (int i = 0, j = ring.Length - 1; i < ring.Length; j = i++) sum += Cross(ring[j], ring[i]);
        return sum / 2;
    }

    /// <summary>1 to the left, -1 to the right, 0 in line: windows in a row are never quite that in floats.</summary>
    static int Side(Vector2 along, Vector2 way) => Cross(along, way) is var turn && turn * turn > 1e-10f * along.LengthSquared() * way.LengthSquared() ? MathF.Sign(turn) : 0;

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
}
