using System.Numerics;

namespace Engine;

// Solids with flat faces: boxes, extrusions and folded sheets.
public sealed partial class ModelBuilder
{
    const float MinBevelledSize = 0.055f;       // metres; on thinner boards a bevel costs 32 triangles and is invisible

    /// <summary>Adds a box with pale bevelled edges, standing on the centre of its base. Sizes are in metres.</summary>
    public void AddBox(float width, float height, float depth, float bevel)
    {
        float thinnest = MathF.Min(width, MathF.Min(height, depth));
        bevel = thinnest < MinBevelledSize ? 0 : MathF.Min(bevel, thinnest * 0.3f);

        // Bits 0, 1 and 2 of a corner's index are set on the positive side of x, y and z.
        var half = new Vector3(width, height, depth) / 2;
        Span<Vector3> corners = stackalloc Vector3[8];
        for (int i = 0; i < 8; i++)
        {
            int top = i >> 1 & 1;               // the base gets no vertical jitter, so that it stays on the ground
            corners[i] = CornerSigns(i) * half + new Vector3(NextJitter(), half.Y + top * NextJitter(), NextJitter());
        }

        var box = new BevelledBox(corners, bevel);
        for (int axis = 0; axis < 3; axis++)
        {
            AddBoxSides(box, axis);
            if (bevel > 0) AddBevelledEdges(box, axis);
        }
        if (bevel > 0) AddBevelledCorners(box);
    }

    /// <summary>Adds an extrusion of 2D contours along z, like upright card cut out along an outline.</summary>
    /// <param name="isSolid">Whether the cut edge has the paint of the faces instead of a pale colour.</param>
    public void AddExtrusion(List<Vector2[]> contours, float thickness, bool isSolid = false)
    {
        var front = new Vector3(0, 0, thickness / 2);
        var back = -front;
        Surface? edgeSurface = isSolid ? null : Surface.Edge;

        foreach (var polygon in Triangulator.ToPolygons(contours))
        {
            foreach (var (a, b, c) in Triangulator.Triangulate(polygon))
            {
                AddFace(null, At(a, front), At(b, front), At(c, front));
                AddFace(null, At(a, back), At(c, back), At(b, back));
            }

            foreach (var contour in polygon)
            {
                var from = contour[^1];
                foreach (var to in contour)
                {
                    AddFace(edgeSurface, At(from, back), At(to, back), At(to, front), At(from, front));
                    from = to;
                }
            }
        }

        static Vector3 At(Vector2 point, Vector3 offset) => new Vector3(point, 0) + offset;
    }

    /// <summary>Adds a creased sheet, such as a roof, an awning or steps, by extruding a polyline along x.</summary>
    /// <param name="profile">The upper side of the sheet as (z, y) points, from back to front.</param>
    /// <param name="stripes">How many stripes the length is divided into; they cycle through the paints.</param>
    public void AddFoldedSheet(IReadOnlyList<Vector2> profile, float length, float thickness, int stripes)
    {
        var underside = OffsetDownwards(profile, thickness);
        for (int stripe = 0; stripe < stripes; stripe++)
        {
            float left = (stripe / (float)stripes - 0.5f) * length;
            float right = ((stripe + 1f) / stripes - 0.5f) * length;
            Paint = Paints[stripe % Paints.Length];

            for (int i = 1; i < profile.Count; i++)
            {
                Vector2 a = profile[i - 1], b = profile[i], c = underside[i - 1], d = underside[i];
                AddFace(null, Left(a), Left(b), Right(b), Right(a));
                AddFace(null, Left(d), Left(c), Right(c), Right(d));
                if (stripe == 0) AddFace(Surface.Edge, Left(a), Left(c), Left(d), Left(b));
                if (stripe == stripes - 1) AddFace(Surface.Edge, Right(a), Right(b), Right(d), Right(c));
            }

            AddFace(Surface.Edge, Left(profile[0]), Right(profile[0]), Right(underside[0]), Left(underside[0]));
            AddFace(Surface.Edge, Left(profile[^1]), Left(underside[^1]), Right(underside[^1]), Right(profile[^1]));

            Vector3 Left(Vector2 point) => new(left, point.Y, point.X);
            Vector3 Right(Vector2 point) => new(right, point.Y, point.X);
        }
    }

    /// <summary>Returns a polyline that runs parallel below a given one at a distance, with mitred joins.</summary>
    static Vector2[] OffsetDownwards(IReadOnlyList<Vector2> polyline, float distance)
    {
        var result = new Vector2[polyline.Count];
        for (int i = 0; i < polyline.Count; i++)
        {
            var before = SegmentNormal(Math.Max(i, 1));
            var after = SegmentNormal(Math.Min(i + 1, polyline.Count - 1));
            result[i] = polyline[i] - (before + after) / MathF.Max(0.5f, 1 + Vector2.Dot(before, after)) * distance;
        }
        return result;

        Vector2 SegmentNormal(int end)
        {
            var direction = Vector2.Normalize(polyline[end] - polyline[end - 1]);
            return new(-direction.Y, direction.X);
        }
    }

    /// <summary>Adds the two opposite faces of a box that are perpendicular to an axis.</summary>
    void AddBoxSides(BevelledBox box, int axis)
    {
        // The corner bits of the normal axis and of the two axes within the faces.
        int n = 1 << axis;
        int u = 1 << (axis + 1) % 3;
        int v = 1 << (axis + 2) % 3;

        AddFace(null, box[n, axis], box[n | u, axis], box[n | u | v, axis], box[n | v, axis]);
        AddFace(null, box[0, axis], box[v, axis], box[u | v, axis], box[u, axis]);
    }

    /// <summary>Adds the bevel faces of the four edges of a box that run along an axis.</summary>
    void AddBevelledEdges(BevelledBox box, int axis)
    {
        int u = (axis + 1) % 3, v = (axis + 2) % 3;
        for (int edge = 0; edge < 4; edge++)
        {
            int start = (edge & 1) << u | (edge >> 1) << v;
            int end = start | 1 << axis;
            var (first, second) = edge is 0 or 3 ? (v, u) : (u, v);     // so that every face is wound outwards
            AddFace(Surface.Edge, box[start, first], box[end, first], box[end, second], box[start, second]);
        }
    }

    void AddBevelledCorners(BevelledBox box)
    {
        for (int corner = 0; corner < 8; corner++)
        {
            var (second, third) = int.PopCount(corner) % 2 == 0 ? (2, 1) : (1, 2);
            AddFace(Surface.Edge, box[corner, 0], box[corner, second], box[corner, third]);
        }
    }

    float NextJitter() => (Random.NextSingle() * 2 - 1) * Jitter;

    static Vector3 CornerSigns(int corner) =>
        new((corner & 1) * 2 - 1, (corner >> 1 & 1) * 2 - 1, (corner >> 2) * 2 - 1);

    /// <summary>The 24 vertices of a bevelled box: each of its corners has one on each adjacent face.</summary>
    readonly ref struct BevelledBox(ReadOnlySpan<Vector3> corners, float bevel)
    {
        readonly ReadOnlySpan<Vector3> corners = corners;

        /// <summary>
        /// Returns the vertex of a bevelled box at a given corner, on the face that is perpendicular to a given axis.
        /// </summary>
        public Vector3 this[int corner, int axis]
        {
            get
            {
                var inset = -CornerSigns(corner) * bevel;
                inset[axis] = 0;
                return corners[corner] + inset;
            }
        }
    }
}
