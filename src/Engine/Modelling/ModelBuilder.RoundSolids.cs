using System.Numerics;

namespace Engine;

// Solids with curved surfaces: lathes, ellipsoids, shells and tubes.
public sealed partial class ModelBuilder
{
    const int MaxFacetedSides = 8;
    const float CreaseCosine = 0.6f;            // profile segments that meet at a sharper angle get a hard edge

    /// <summary>
    /// Adds a lathe, a surface of revolution about the y axis. With up to eight sides the surface is flat-shaded and
    /// its facets cycle through the paints; with more sides it is smooth-shaded.
    /// </summary>
    /// <param name="profile">The (radius, height) points to revolve, from bottom to top.</param>
    public void AddLathe(IReadOnlyList<Vector2> profile, int sides)
    {
        // A segment of the profile has the index of its upper point.
        for (int segment = 1; segment < profile.Count; segment++)
        {
            Vector2 low = profile[segment - 1], high = profile[segment];
            if (sides <= MaxFacetedSides) AddFacetedBand(low, high, sides);
            else AddSmoothBand(low, high, JointNormal(segment, segment - 1), JointNormal(segment, segment + 1), sides);
        }

        Vector2 JointNormal(int segment, int neighbour)
        {
            var normal = SegmentNormal(segment);
            if (neighbour < 1 || neighbour >= profile.Count) return normal;

            var other = SegmentNormal(neighbour);
            return Vector2.Dot(normal, other) <= CreaseCosine ? normal : Vector2.Normalize(normal + other);
        }

        Vector2 SegmentNormal(int segment)
        {
            var along = profile[segment] - profile[segment - 1];
            return along.LengthSquared() < 1e-10f ? Vector2.UnitX : Vector2.Normalize(new(along.Y, -along.X));
        }
    }

    /// <summary>Adds a sphere or an ellipsoid around the origin, with one radius for each axis.</summary>
    public void AddEllipsoid(Vector3 radius, int sides) =>
        AddShell(radius, rimDegrees: new(180), thickness: 0, sides, rows: Math.Max(4, sides * 5 / 8));

    /// <summary>Adds the upper part of an ellipsoid, from its top down to a rim, for hair, hoods and caps.</summary>
    /// <param name="rimDegrees">The rim's angle from the top: in front (X), at the sides (Y) and behind (Z).</param>
    /// <param name="thickness">The width of an inward lip on the rim, relative to the radius; 0 for none.</param>
    public void AddShell(Vector3 radius, Vector3 rimDegrees, float thickness, int sides, int rows)
    {
        bool hasLip = thickness > 0;
        bool isClosed = rimDegrees == new Vector3(180);
        int meridianLength = hasLip ? rows + 2 : rows + 1;
        Span<uint> meridian = stackalloc uint[meridianLength];
        Span<uint> previous = stackalloc uint[meridianLength];

        for (int side = 0; side <= sides; side++)
        {
            (float sin, float cos) = MathF.SinCos(side / (float)sides * MathF.Tau);
            float blend = Interpolation.SmoothStep(MathF.Abs(cos));     // 0 at the sides, 1 in front and behind
            float rimAngle = float.Lerp(rimDegrees.Y, cos > 0 ? rimDegrees.X : rimDegrees.Z, blend) * MathF.PI / 180;

            for (int row = 0; row <= rows; row++)
            {
                (float width, float height) = MathF.SinCos(rimAngle * row / rows);
                var direction = new Vector3(width * sin, height, width * cos);
                meridian[row] = AddVertex(direction * radius, direction / radius);
                if (row == rows && hasLip)
                    meridian[row + 1] = AddVertex(direction * radius * (1 - thickness), new(-sin, -2, -cos));
            }

            // At a pole one triangle of each quad has no area, and is left out.
            for (int row = 1; side > 0 && row < meridianLength; row++)
            {
                if (row != rows || !isClosed) AddTriangle(previous[row - 1], previous[row], meridian[row]);
                if (row != 1) AddTriangle(previous[row - 1], meridian[row], meridian[row - 1]);
            }
            meridian.CopyTo(previous);
        }
    }

    /// <summary>Adds a tube with rounded ends by sweeping a circle along a spline through the given points.</summary>
    public void AddTube(IReadOnlyList<Vector3> points, float startRadius, float endRadius, int sides)
    {
        var path = SampleCatmullRom(points);
        var startTangent = Vector3.Normalize(path[1] - path[0]);
        var normal = Vector3.Cross(startTangent, MathF.Abs(startTangent.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY);
        Span<uint> previous = stackalloc uint[sides + 1];
        Span<uint> ring = stackalloc uint[sides + 1];

        for (int i = 0; i < path.Count; i++)
        {
            // Carrying the normal over from the last ring (parallel transport) keeps the tube from twisting.
            var tangent = Vector3.Normalize(path[Math.Min(i + 1, path.Count - 1)] - path[Math.Max(i - 1, 0)]);
            normal = Vector3.Normalize(normal - tangent * Vector3.Dot(normal, tangent));
            float radius = float.Lerp(startRadius, endRadius, i / (path.Count - 1f));
            var section = new TubeSection(path[i], tangent, normal, radius);

            if (i == 0) AddTubeCap(previous, section, isEnd: false);
            AddTubeRing(ring, section, normalBias: default);
            ConnectRings(previous, ring);
            ring.CopyTo(previous);

            if (i == path.Count - 1)
            {
                AddTubeCap(ring, section, isEnd: true);
                ConnectRings(previous, ring);
            }
        }
    }

    void AddFacetedBand(Vector2 low, Vector2 high, int sides)
    {
        for (int i = 0; i < sides; i++)
        {
            float left = (i + 0.5f) / sides, right = (i + 1.5f) / sides;
            Paint = Paints[i % Paints.Length];
            AddFace(null, Revolve(low, left), Revolve(low, right), Revolve(high, right), Revolve(high, left));
        }
    }

    void AddSmoothBand(Vector2 low, Vector2 high, Vector2 lowNormal, Vector2 highNormal, int sides)
    {
        uint previousLow = 0, previousHigh = 0;
        for (int i = 0; i <= sides; i++)
        {
            float turns = i / (float)sides;
            uint nextLow = AddVertex(Revolve(low, turns), Revolve(lowNormal, turns));
            uint nextHigh = AddVertex(Revolve(high, turns), Revolve(highNormal, turns));

            // Where the profile touches the axis, one triangle of the quad has no area.
            if (i > 0 && low.X != 0) AddTriangle(previousLow, nextLow, nextHigh);
            if (i > 0 && high.X != 0) AddTriangle(previousLow, nextHigh, previousHigh);
            (previousLow, previousHigh) = (nextLow, nextHigh);
        }
    }

    /// <summary>Rotates a (radius, height) point about the y axis by a fraction of a full turn.</summary>
    static Vector3 Revolve(Vector2 point, float turns)
    {
        (float sin, float cos) = MathF.SinCos(turns * MathF.Tau);
        return new(point.X * sin, point.Y, point.X * cos);
    }

    /// <summary>Adds the vertices around one cross section of a tube and writes their indices to a span.</summary>
    void AddTubeRing(Span<uint> ring, TubeSection section, Vector3 normalBias)
    {
        var binormal = Vector3.Cross(section.Tangent, section.Normal);
        int sides = ring.Length - 1;
        for (int i = 0; i <= sides; i++)
        {
            (float sin, float cos) = MathF.SinCos(i / (float)sides * MathF.Tau);
            var outwards = section.Normal * cos + binormal * sin;
            ring[i] = AddVertex(section.Centre + outwards * section.Radius, outwards + normalBias);
        }
    }

    /// <summary>Rounds off one end of a tube with a smaller ring of vertices and a triangle fan.</summary>
    void AddTubeCap(Span<uint> ring, TubeSection section, bool isEnd)
    {
        var outwards = isEnd ? section.Tangent : -section.Tangent;
        var cap = section with
        {
            Centre = section.Centre + outwards * section.Radius * 0.5f,
            Radius = section.Radius * 0.6f,
        };
        AddTubeRing(ring, cap, outwards);

        uint tip = AddVertex(cap.Centre + outwards * cap.Radius * 0.3f, outwards);
        for (int i = 1; i < ring.Length; i++)
        {
            if (isEnd) AddTriangle(tip, ring[i - 1], ring[i]);
            else AddTriangle(tip, ring[i], ring[i - 1]);
        }
    }

    void ConnectRings(ReadOnlySpan<uint> from, ReadOnlySpan<uint> to)
    {
        for (int i = 1; i < from.Length; i++) AddQuad(from[i - 1], from[i], to[i], to[i - 1]);
    }

    /// <summary>Samples a Catmull-Rom spline through the given points, four times for each segment.</summary>
    static List<Vector3> SampleCatmullRom(IReadOnlyList<Vector3> points)
    {
        if (points.Count < 3) return [.. points];

        var path = new List<Vector3>();
        for (int i = 0; i < points.Count - 1; i++)
        {
            Vector3 a = points[Math.Max(i - 1, 0)], b = points[i];
            Vector3 c = points[i + 1], d = points[Math.Min(i + 2, points.Count - 1)];
            var linear = c - a;
            var quadratic = 2 * a - 5 * b + 4 * c - d;
            var cubic = 3 * b - a - 3 * c + d;
            for (float t = 0; t < 1; t += 0.25f)
                path.Add(0.5f * (2 * b + linear * t + quadratic * t * t + cubic * t * t * t));
        }
        path.Add(points[^1]);
        return path;
    }

    /// <summary>A circular cross section of a tube: its centre, orientation and radius.</summary>
    readonly record struct TubeSection(Vector3 Centre, Vector3 Tangent, Vector3 Normal, float Radius);
}
