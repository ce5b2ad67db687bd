using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>What every recipe can use.</summary>
static class UsualVerbs
{
    public static Dictionary<string, Usage> Modifiers => new()
    {
        ["at"] = "x y z",
        ["turn"] = "y-or-x [y z]",
        ["scale"] = "size [height depth]",
        ["copy"] = "count x y z",
        ["ring"] = "count [AXIS]",
        ["mirror"] = "(AXIS)",
        ["when"] = "(MOOD)", ["unless"] = "(MOOD)",
        ["on"] = "BONE",
        ["glow"] = "", ["plain"] = "", ["neat"] = "", ["solid"] = "", ["sway"] = "",
        ["sides"] = "3-or-more", ["stripes"] = "count", ["bevel"] = "metres", ["thick"] = "size", ["taper"] = "metres", ["fill"] = "share",
        ["from"] = "x y z", ["to"] = "x y z", ["sag"] = "metres",
        ["middle"] = "", ["lens"] = "degrees", ["pose"] = "CLIP [CLIP] [CLIP]", ["whim"] = "(REACTION)", ["along"] = "x y z (x y z)",
        ["halo"] = "metres", ["facing"] = "x y z", ["day"] = "share",
    };

    public static Dictionary<string, Verb> Parts => new()
    {
        ["box"] = new("PAINT width height depth", (m, it) => m.Box(it[0], it[1], it[2], it.NumberOf("bevel", 0.012f))) { Takes = ["bevel"] },
        ["cut"] = new("PAINT \"outline\" [thickness]", (m, it) => m.Cut(Outline.FromPath(it.Text), it[0, 0.04f], IsSolid(it))) { Takes = ["solid"] },
        ["word"] = new("PAINT \"title\" [height] [thickness] [width]", (m, it) => m.Cut(Outline.FromWord(it.Print, it[0, 0.2f], it[2, float.MaxValue]), it[1, 0.03f], IsSolid(it)))
        {
            Takes = ["solid"],
        },
        ["waves"] = new("PAINT width height crests [rise]", Waves) { Takes = ["thick"] },
        ["ball"] = new("PAINT radius [height depth]", (m, it) => m.Ball(new(it[0], it[1, it[0]], it[2, it[0]]), Sides(it))) { Takes = ["sides"] },
        ["shell"] = new("PAINT x y z front side back", (m, it) => m.Shell(it.Vector, new(it[3], it[4], it[5]), it.NumberOf("thick", 0.06f), Sides(it) + 4, 7))
        {
            Takes = ["sides", "thick"],
        },
        ["lathe"] = new("PAINT radius height (radius height)", (m, it) => m.Lathe(Pairs(it, 0), Sides(it))) { Takes = ["sides"] },
        ["tube"] = new("PAINT radius x y z (x y z)", (m, it) => m.Tube(it.Points(1), it[0], it.NumberOf("taper", it[0]), (int)it.NumberOf("sides", 7)))
        {
            Takes = ["sides", "taper"], Problem = (it, _) => Standstill(it.Points(1)),
        },
        ["fold"] = new("PAINT length thickness z y (z y)", (m, it) => m.Fold(Pairs(it, 2), it[0], it[1], (int)it.NumberOf("stripes", 1)))
        {
            Takes = ["stripes"], Problem = (it, _) => Standstill(Pairs(it, 2)),
        },
        ["hem"] = new("PAINT width drop tongues", Hem),
        ["flags"] = new("PAINT count size", (m, it) => Hang(m, it, Flag)) { Needs = ["from", "to"], Takes = ["sag"], Problem = NoSpan },
        ["bulbs"] = new("PAINT count size", (m, it) => Hang(m, it, Bulb)) { Needs = ["from", "to"], Takes = ["sag"], Problem = NoSpan },
        ["light"] = new("PAINT reach", Light)
        {
            Takes = ["halo", "facing", "day"], Problem = (it, _) => it.Get("facing")?.Vector == Vector3.Zero ? "'facing 0 0 0' is no direction" : null,
        },
        ["blob"] = new("radius [depth]", Blob),

        // The ground of a place, and what else belongs to it
        ["wash"] = new("PAINT \"path\" [opacity]", Paint: (brush, it) => brush.Wash(it.Text, it[0, 1])),
        ["stones"] = new("PAINT size [missing] \"path\"", Paint: (brush, it) => brush.Stones(it.Text, it[0], it[1, 0.06f])),
        ["boards"] = new("PAINT plank x y width height", Paint: (brush, it) => brush.Boards(it[0], SKRect.Create(it[1], it[2], it[3], it[4]))),
        ["scatter"] = new("PAINT count size \"path\"", Paint: (brush, it) => brush.Scatter(it.Text, (int)it[0], it[1])),
        ["stroke"] = new("PAINT width [opacity] [dash gap] \"path\"", Paint: (brush, it) => brush.Stroke(it.Text, it[0], it[1, 1], it[2], it[3])),
        ["words"] = new("PAINT \"words\" x y size [width]", Paint: Print) { Takes = ["middle"] },
        ["title"] = new("PAINT \"title\" x y height", Paint: (brush, it) => brush.Title(it.Print, it[0], it[1], it[2], it.Has("middle")))
        {
            Takes = ["middle"],
        },
        ["page"] = new("PAINT width depth") { Takes = ["at"] },
        ["shot"] = new("NAME") { Needs = ["from", "to"], Takes = ["lens"], Problem = NoSpan },
        ["who"] = new("(MODEL) slot=paint") { Needs = ["pose"], Takes = ["at", "turn", "scale", "whim", "along"], Problem = NoWay },
        ["hang"] = new("MODEL slot=paint") { Needs = ["at"], Takes = ["turn", "scale"] },
        ["use"] = new("(MODEL) slot=paint") { Takes = Verb.Placing },
    };

    static bool IsSolid(Phrase it) => it.Has("solid");
    static int Sides(Phrase it) => (int)it.NumberOf("sides", 14);
    static Vector2[] Pairs(Phrase it, int from) => [.. it.Numbers.Skip(from).Chunk(2).Select(pair => new Vector2(pair[0], pair[1]))];
    static string? Standstill<T>(params T[] points) where T : IEquatable<T> =>
        points.Zip(points.Skip(1)).Any(pair => pair.First.Equals(pair.Second)) ? "two points in a row are the same" : null;

    static string? NoSpan(Phrase it, int[] paints) => Standstill(it.VectorOf("from"), it.VectorOf("to"));

    static string? NoWay(Phrase it, int[] paints) => it.Get("along")?.Points() is not { } way ? null
        : it.Has("at") && !way.Contains(it.VectorOf("at")) ? "'at' is where to stay a while, so it must be one of the points of 'along'"
        : Standstill([.. way.Select(point => point with { Y = 0 })]);

    static void Waves(Modeller m, Phrase it) =>
        m.Cut(Outline.Waves(it[0], it[1], (int)it[2], it[3, it[1] * 0.4f]), it.NumberOf("thick", 0.05f));

    static void Print(PageBrush brush, Phrase it) =>
        brush.Words(it.Print, it[0], it[1], it[2], it[3, float.MaxValue], it.Has("middle"));

    static void Blob(Modeller m, Phrase it)
    {
        var ahead = Vector3.TransformNormal(Vector3.UnitZ, m.PlaceOfThing);
        m.Model.SoftSpots.Add(new(m.Position, new Vector2(it[0], it[1, it[0]]) * m.Place.Size, MathF.Atan2(ahead.X, ahead.Z)));
    }

    /// <summary>The rounded tongues along the edge of an awning.</summary>
    static void Hem(Modeller m, Phrase it)
    {
        float width = it[0] / it[2], drop = it[1];
        for (int i = 0; i < (int)it[2]; i++)
        {
            float left = i * width - it[0] / 2;
            var tongue = Enumerable.Range(0, 7).Select(k => k * MathF.PI / 6)
                .Select(turn => new Vector2(left + (1 - MathF.Cos(turn)) * width / 2, -drop * (0.45f + 0.55f * MathF.Sin(turn))));
            m.Paint = m.Paints[i % m.Paints.Length];
            m.Cut([[.. tongue, new(left + width, 0), new(left, 0)]], 0.015f);
        }
    }

    /// <summary>A sagging string, and things that hang from it side by side.</summary>
    static void Hang(Modeller m, Phrase it, Action<Modeller, float> make)
    {
        Vector3 from = it.VectorOf("from"), to = it.VectorOf("to");
        float sag = it.NumberOf("sag", 0.4f);
        int count = (int)it[0];
        m.Tube([.. Enumerable.Range(0, 7).Select(i => At(i / 6f))], 0.008f, 0.008f, 3);
        var (place, paints) = (m.Place, m.Paints);
        for (int i = 0; i < count; i++)
        {
            float t = (i + 0.5f) / count;
            var along = At(t + 0.01f) - At(t - 0.01f);
            m.BeginPart();
            m.Paints = [m.Paint = paints[i % paints.Length]];
            m.Place = Matrix4x4.CreateRotationX(-0.1f + 0.2f * m.Hand.NextSingle()) * Matrix4x4.CreateRotationY(MathF.Atan2(-along.Z, along.X))
                * Matrix4x4.CreateTranslation(At(t)) * place;
            make(m, it[1]);
        }

        Vector3 At(float t) => Vector3.Lerp(from, to, t) - new Vector3(0, sag * 4 * t * (1 - t), 0);
    }

    static void Flag(Modeller m, float size) => m.Cut([[new(-size / 2, 0), new(0, -size * 1.25f), new(size / 2, 0)]], 0.012f);

    static void Bulb(Modeller m, float size)
    {
        m.Surface = Surface.Glow;
        m.Lathe([new(0.01f, 0), new(size * 0.45f, -size * 0.5f), new(size * 0.3f, -size), new(0, -size * 1.1f)], 6);
        m.Model.Lamps.Add(new(Vector3.Transform(new(0, -size / 2, 0), m.Place), 0, m.Paint, default, size * 3.4f * m.Place.Size, 0, m.Glass));
    }

    static void Light(Modeller m, Phrase it)
    {
        var facing = it.Has("facing") ? Vector3.Normalize(Vector3.TransformNormal(it.VectorOf("facing"), m.Place)) : default;
        m.Model.Lamps.Add(new(m.Position, it[0] * m.Place.Size, m.Paint, facing, it.NumberOf("halo", 0.6f) * m.Place.Size, it.NumberOf("day", 0), m.Glass));
    }
}
