using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Converts SVG paths, text and pictures to contours for extrusion. A contour is a closed 2D polyline in metres, with
/// y up.
/// </summary>
public static class Contours
{
    const float MergeDistance = 1e-4f;          // metres; points that are closer together count as one

    /// <summary>Returns whether a string is valid SVG path data that is not empty.</summary>
    public static bool CanParse(string pathData) => SKPath.ParseSvgPathData(pathData) is { IsEmpty: false };

    /// <summary>Returns whether SVG path data encloses an area, unlike a straight line.</summary>
    public static bool HasArea(string pathData) =>
        FromPath(pathData).Exists(contour => Triangulator.SignedArea(contour) != 0);

    /// <summary>Converts SVG path data in centimetres, with y up, to contours in metres.</summary>
    public static List<Vector2[]> FromPath(string pathData) => FromPath(SKPath.ParseSvgPathData(pathData), new(0.01f));

    /// <summary>Flattens a vector path to contours, scaling each point and then adding an offset.</summary>
    public static List<Vector2[]> FromPath(SKPath path, Vector2 scale, Vector2 offset = default)
    {
        var contours = new List<Vector2[]>();
        var contour = new List<Vector2>();
        using var iterator = path.CreateIterator(false);
        Span<SKPoint> points = stackalloc SKPoint[4];

        for (var verb = iterator.Next(points); verb != SKPathVerb.Done; verb = iterator.Next(points))
        {
            switch (verb)
            {
                case SKPathVerb.Move:
                    CloseContour();
                    AddPoint(contour, Map(points[0]));
                    break;
                case SKPathVerb.Line:
                    AddPoint(contour, Map(points[1]));
                    break;
                case SKPathVerb.Quad or SKPathVerb.Conic:
                    float weight = verb == SKPathVerb.Conic ? iterator.ConicWeight() : 1;
                    FlattenConic(contour, Map(points[0]), Map(points[1]), Map(points[2]), weight);
                    break;
                case SKPathVerb.Cubic:
                    FlattenCubic(contour, Map(points[0]), Map(points[1]), Map(points[2]), Map(points[3]));
                    break;
                case SKPathVerb.Close:
                    CloseContour();
                    break;
            }
        }
        CloseContour();
        return contours;

        Vector2 Map(SKPoint point) => new Vector2(point.X, point.Y) * scale + offset;

        void CloseContour()
        {
            while (contour.Count > 1 && Coincide(contour[0], contour[^1])) contour.RemoveAt(contour.Count - 1);
            if (contour.Count > 2) contours.Add([.. contour]);
            contour.Clear();
        }
    }

    /// <summary>Returns the glyph contours of one line of text in the display font, centred on x = 0.</summary>
    /// <param name="capHeight">The height of capital letters, in metres.</param>
    /// <param name="maxWidth">Text that would be wider than this many metres is scaled down to fit.</param>
    public static List<Vector2[]> FromText(string text, float capHeight, float maxWidth)
    {
        // The font's capitals are 100 units high, with y down.
        var glyphs = DisplayFont.Instance.CreateOutlines(text, 1.6f, out float width);
        capHeight = MathF.Min(capHeight, maxWidth / width * 100);

        var scale = new Vector2(capHeight / 100, -capHeight / 100);
        var centre = new Vector2(width * capHeight / 200, 0);
        return [.. glyphs.SelectMany(glyph => FromPath(glyph, scale, -centre))];
    }

    /// <summary>
    /// Returns the contours of the first path of a square SVG picture in <c>content/pictures</c>, with the picture
    /// standing on y = 0 and centred on x = 0.
    /// </summary>
    /// <param name="size">The height of the picture, in metres.</param>
    public static List<Vector2[]> FromPicture(string name, float size)
    {
        using var shape = LoadShape(name, out float height);
        return FromPath(shape, new Vector2(1, -1) * size / height, new(-size / 2, size));
    }

    /// <summary>Returns the contour of an upright strip with a wavy top edge, for waves, hills and hedges.</summary>
    /// <param name="rise">The height of a crest above a trough, in metres.</param>
    public static List<Vector2[]> Waves(float width, float height, int crests, float rise)
    {
        const int StepsPerCrest = 10;
        int steps = crests * StepsPerCrest;

        List<Vector2> contour = [new(-width / 2, 0), new(width / 2, 0)];
        for (int i = steps; i >= 0; i--)
        {
            // A wave rises slowly over 70% of its length, and falls over the rest.
            float t = i % StepsPerCrest / (float)StepsPerCrest;
            float level = t < 0.7f ? MathF.Pow(t / 0.7f, 2) : 0.5f + 0.5f * MathF.Cos((t - 0.7f) / 0.3f * MathF.PI);
            contour.Add(new(width * (i / (float)steps - 0.5f), height - rise + rise * level));
        }
        return [[.. contour]];
    }

    /// <summary>Loads the first path of an SVG picture in <c>content/pictures</c>, and the picture's height.</summary>
    internal static SKPath LoadShape(string picture, out float height)
    {
        var svg = SvgFile.ReadElements(picture);
        height = (float)svg.Attribute("height")!;

        var firstPath = svg.Elements().First(element => element.Name.LocalName == "path");
        var shape = SKPath.ParseSvgPathData((string)firstPath.Attribute("d")!);
        shape.FillType = SKPathFillType.EvenOdd;
        return shape;
    }

    /// <summary>Appends a rational quadratic Bezier curve to a contour, as short line segments.</summary>
    static void FlattenConic(List<Vector2> contour, Vector2 a, Vector2 b, Vector2 c, float weight)
    {
        int segments = CountSegments(Vector2.Distance(a, b) + Vector2.Distance(b, c));
        for (int i = 1; i <= segments; i++)
        {
            float t = i / (float)segments, s = 1 - t;
            float controlWeight = 2 * s * t * weight;
            AddPoint(contour, (s * s * a + controlWeight * b + t * t * c) / (s * s + controlWeight + t * t));
        }
    }

    /// <summary>Appends a cubic Bezier curve to a contour, as short line segments.</summary>
    static void FlattenCubic(List<Vector2> contour, Vector2 a, Vector2 b, Vector2 c, Vector2 d)
    {
        int segments = CountSegments(Vector2.Distance(a, b) + Vector2.Distance(b, c) + Vector2.Distance(c, d));
        for (int i = 1; i <= segments; i++)
        {
            float t = i / (float)segments, s = 1 - t;
            AddPoint(contour, s * s * s * a + 3 * s * s * t * b + 3 * s * t * t * c + t * t * t * d);
        }
    }

    static int CountSegments(float curveLength) => Math.Clamp((int)(MathF.Sqrt(curveLength) * 9), 2, 14);

    static void AddPoint(List<Vector2> contour, Vector2 point)
    {
        if (contour.Count == 0 || !Coincide(contour[^1], point)) contour.Add(point);
    }

    static bool Coincide(Vector2 a, Vector2 b) => Vector2.Distance(a, b) <= MergeDistance;
}
