using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>What every recipe can use.</summary>
static class StandardVerbs
{
    public static Dictionary<string, ClauseSyntax> Modifiers => new()
    {
        ["at"] = "x y z",
        ["turn"] = "y-or-x [y z]",
        ["scale"] = "size [height depth]",
        ["copy"] = "count x y z",
        ["ring"] = "count [AXIS]",
        ["mirror"] = "(AXIS)",
        ["when"] = "(MOOD)", ["unless"] = "(MOOD)",
        ["on"] = "BONE",
        ["glow"] = "", ["plain"] = "", ["verbatim"] = "", ["neat"] = "", ["solid"] = "", ["sway"] = "",
        ["sides"] = "3-or-more", ["stripes"] = "count", ["bevel"] = "metres", ["thick"] = "size", ["taper"] = "metres", ["fill"] = "share",
        ["from"] = "x y z", ["to"] = "x y z", ["sag"] = "metres",
        ["middle"] = "", ["lens"] = "degrees", ["pose"] = "CLIP [CLIP] [CLIP]", ["whim"] = "(REACTION)", ["along"] = "x y z (x y z)",
        ["halo"] = "metres", ["facing"] = "x y z", ["day"] = "share",
    };

    public static Dictionary<string, RecipeVerb> Verbs => new()
    {
        ["box"] = new("PAINT width height depth", (m, it) => m.AddBox(it[0], it[1], it[2], it.NumberOf("bevel", 0.012f))) { OptionalModifiers = ["bevel"] },
        ["cut"] = new("PAINT \"outline\" [thickness]", (m, it) => m.AddExtrusion(Contours.FromPath(it.Text), it[0, 0.04f], IsSolid(it))) { OptionalModifiers = ["solid"] },
        ["word"] = new("PAINT \"title\" [height] [thickness] [width]", (m, it) => m.AddExtrusion(Contours.FromText(it.LocalizedText, it[0, 0.2f], it[2, float.MaxValue]), it[1, 0.03f], IsSolid(it)))
        {
            OptionalModifiers = ["solid", "verbatim"],
        },
        ["waves"] = new("PAINT width height crests [rise]", Waves) { OptionalModifiers = ["thick"] },
        ["ball"] = new("PAINT radius [height depth]", (m, it) => m.AddEllipsoid(new(it[0], it[1, it[0]], it[2, it[0]]), Sides(it))) { OptionalModifiers = ["sides"] },
        ["shell"] = new("PAINT x y z front side back", (m, it) => m.AddShell(it.Vector, new(it[3], it[4], it[5]), it.NumberOf("thick", 0.06f), Sides(it) + 4, 7))
        {
            OptionalModifiers = ["sides", "thick"],
        },
        ["lathe"] = new("PAINT radius height (radius height)", (m, it) => m.AddLathe(Pairs(it, 0), Sides(it))) { OptionalModifiers = ["sides"] },
        ["tube"] = new("PAINT radius x y z (x y z)", (m, it) => m.AddTube(it.Points(1), it[0], it.NumberOf("taper", it[0]), (int)it.NumberOf("sides", 7)))
        {
            OptionalModifiers = ["sides", "taper"], Validate = (it, _) => Standstill(it.Points(1)),
        },
        ["fold"] = new("PAINT length thickness z y (z y)", (m, it) => m.AddFoldedSheet(Pairs(it, 2), it[0], it[1], (int)it.NumberOf("stripes", 1)))
        {
            OptionalModifiers = ["stripes"], Validate = (it, _) => Standstill(Pairs(it, 2)),
        },
        ["hem"] = new("PAINT width drop tongues", Hem),
        ["flags"] = new("PAINT count size", (m, it) => Hang(m, it, Flag)) { RequiredModifiers = ["from", "to"], OptionalModifiers = ["sag"], Validate = NoSpan },
        ["bulbs"] = new("PAINT count size", (m, it) => Hang(m, it, Bulb)) { RequiredModifiers = ["from", "to"], OptionalModifiers = ["sag"], Validate = NoSpan },
        ["light"] = new("PAINT reach", Light)
        {
            OptionalModifiers = ["halo", "facing", "day"], Validate = (it, _) => it.Get("facing")?.Vector == Vector3.Zero ? "'facing 0 0 0' is no direction" : null,
        },
        ["blob"] = new("radius [depth]", Blob),

        // The ground of a place, and what else belongs to it
        ["wash"] = new("PAINT \"path\" [opacity]", Paint: (brush, it) => brush.DrawWash(it.Text, it[0, 1])),
        ["stones"] = new("PAINT size [missing] \"path\"", Paint: (brush, it) => brush.DrawStones(it.Text, it[0], it[1, 0.06f])),
        ["boards"] = new("PAINT plank x y width height", Paint: (brush, it) => brush.DrawBoards(it[0], SKRect.Create(it[1], it[2], it[3], it[4]))),
        ["scatter"] = new("PAINT count size \"path\"", Paint: (brush, it) => brush.DrawScatter(it.Text, (int)it[0], it[1])),
        ["stroke"] = new("PAINT width [opacity] [dash gap] \"path\"", Paint: (brush, it) => brush.DrawStroke(it.Text, it[0], it[1, 1], it[2], it[3])),
        ["words"] = new("PAINT \"words\" x y size [width]", Paint: Print) { OptionalModifiers = ["middle", "verbatim"] },
        ["title"] = new("PAINT \"title\" x y height", Paint: (brush, it) => brush.DrawTitle(it.LocalizedText, it[0], it[1], it[2], it.Has("middle")))
        {
            OptionalModifiers = ["middle", "verbatim"],
        },
        ["page"] = new("PAINT width depth") { OptionalModifiers = ["at"] },
        ["shot"] = new("NAME") { RequiredModifiers = ["from", "to"], OptionalModifiers = ["lens"], Validate = NoSpan },
        ["who"] = new("(MODEL) slot=paint") { RequiredModifiers = ["pose"], OptionalModifiers = ["at", "turn", "scale", "whim", "along"], Validate = NoWay },
        ["hang"] = new("MODEL slot=paint") { RequiredModifiers = ["at"], OptionalModifiers = ["turn", "scale"] },
        ["use"] = new("(MODEL) slot=paint") { OptionalModifiers = RecipeVerb.PlacementModifiers },
    };

    static bool IsSolid(Clause it) => it.Has("solid");
    static int Sides(Clause it) => (int)it.NumberOf("sides", 14);
    static Vector2[] Pairs(Clause it, int from) => [.. it.Numbers.Skip(from).Chunk(2).Select(pair => new Vector2(pair[0], pair[1]))];
    static string? Standstill<T>(params T[] points) where T : IEquatable<T> =>
        points.Zip(points.Skip(1)).Any(pair => pair.First.Equals(pair.Second)) ? "two points in a row are the same" : null;

    static string? NoSpan(Clause it, int[] paints) => Standstill(it.VectorOf("from"), it.VectorOf("to"));

    static string? NoWay(Clause it, int[] paints) => it.Get("along")?.Points() is not { } way ? null
        : it.Has("at") && !way.Contains(it.VectorOf("at")) ? "'at' is where to stay a while, so it must be one of the points of 'along'"
        : Standstill([.. way.Select(point => point with { Y = 0 })]);

    static void Waves(ModelBuilder m, Clause it) =>
        m.AddExtrusion(Contours.Waves(it[0], it[1], (int)it[2], it[3, it[1] * 0.4f]), it.NumberOf("thick", 0.05f));

    static void Print(GroundBrush brush, Clause it) =>
        brush.DrawText(it.LocalizedText, it[0], it[1], it[2], it[3, float.MaxValue], it.Has("middle"));

    static void Blob(ModelBuilder m, Clause it)
    {
        var ahead = Vector3.TransformNormal(Vector3.UnitZ, m.InstanceTransform);
        m.Model.BlobShadows.Add(new(m.Position, new Vector2(it[0], it[1, it[0]]) * m.Transform.Size, MathF.Atan2(ahead.X, ahead.Z)));
    }

    /// <summary>The rounded tongues along the edge of an awning.</summary>
    static void Hem(ModelBuilder m, Clause it)
    {
        float width = it[0] / it[2], drop = it[1];
        for (int i = 0; i < (int)it[2]; i++)
        {
            float left = i * width - it[0] / 2;
            var tongue = Enumerable.Range(0, 7).Select(k => k * MathF.PI / 6)
                .Select(turn => new Vector2(left + (1 - MathF.Cos(turn)) * width / 2, -drop * (0.45f + 0.55f * MathF.Sin(turn))));
            m.Paint = m.Paints[i % m.Paints.Length];
            m.AddExtrusion([[.. tongue, new(left + width, 0), new(left, 0)]], 0.015f);
        }
    }

    /// <summary>A sagging string, and things that hang from it side by side.</summary>
    static void Hang(ModelBuilder m, Clause it, Action<ModelBuilder, float> make)
    {
        Vector3 from = it.VectorOf("from"), to = it.VectorOf("to");
        float sag = it.NumberOf("sag", 0.4f);
        int count = (int)it[0];
        m.AddTube([.. Enumerable.Range(0, 7).Select(i => At(i / 6f))], 0.008f, 0.008f, 3);
        var (place, paints) = (m.Transform, m.Paints);
        for (int i = 0; i < count; i++)
        {
            float t = (i + 0.5f) / count;
            var along = At(t + 0.01f) - At(t - 0.01f);
            m.BeginPart();
            m.Paints = [m.Paint = paints[i % paints.Length]];
            m.Transform = Matrix4x4.CreateRotationX(-0.1f + 0.2f * m.Random.NextSingle()) * Matrix4x4.CreateRotationY(MathF.Atan2(-along.Z, along.X))
                * Matrix4x4.CreateTranslation(At(t)) * place;
            make(m, it[1]);
        }

        Vector3 At(float t) => Vector3.Lerp(from, to, t) - new Vector3(0, sag * 4 * t * (1 - t), 0);
    }

    static void Flag(ModelBuilder m, float size) => m.AddExtrusion([[new(-size / 2, 0), new(0, -size * 1.25f), new(size / 2, 0)]], 0.012f);

    static void Bulb(ModelBuilder m, float size)
    {
        m.Surface = Surface.Glow;
        m.AddLathe([new(0.01f, 0), new(size * 0.45f, -size * 0.5f), new(size * 0.3f, -size), new(0, -size * 1.1f)], 6);
        m.Model.Lamps.Add(new(Vector3.Transform(new(0, -size / 2, 0), m.Transform), 0, m.Paint, default, size * 3.4f * m.Transform.Size, 0, m.LastGlowPartId));
    }

    static void Light(ModelBuilder m, Clause it)
    {
        var facing = it.Has("facing") ? Vector3.Normalize(Vector3.TransformNormal(it.VectorOf("facing"), m.Transform)) : default;
        m.Model.Lamps.Add(new(m.Position, it[0] * m.Transform.Size, m.Paint, facing, it.NumberOf("halo", 0.6f) * m.Transform.Size, it.NumberOf("day", 0), m.LastGlowPartId));
    }
}
