using System.Numerics;
using SkiaSharp;

namespace Engine;

// What each verb builds or paints. line[i, fallback] is the line's number i, in the order of the verb's syntax.
static partial class StandardVerbs
{
    static void BuildBox(ModelBuilder builder, Clause line) =>
        builder.AddBox(width: line[0], height: line[1], depth: line[2], line.NumberOf("bevel", 0.012f));

    static void BuildCutOut(ModelBuilder builder, Clause line) =>
        builder.AddExtrusion(Contours.FromPath(line.Text), thickness: line[0, 0.04f], line.Has("solid"));

    static void BuildText(ModelBuilder builder, Clause line)
    {
        var glyphs = Contours.FromText(line.LocalizedText, capHeight: line[0, 0.2f], maxWidth: line[2, float.MaxValue]);
        builder.AddExtrusion(glyphs, thickness: line[1, 0.03f], line.Has("solid"));
    }

    static void BuildWaves(ModelBuilder builder, Clause line)
    {
        float height = line[1];
        var contours = Contours.Waves(width: line[0], height, crests: (int)line[2], rise: line[3, height * 0.4f]);
        builder.AddExtrusion(contours, line.NumberOf("thick", 0.05f));
    }

    static void BuildBall(ModelBuilder builder, Clause line)
    {
        float radius = line[0];
        builder.AddEllipsoid(new(radius, line[1, radius], line[2, radius]), GetSides(line));
    }

    static void BuildShell(ModelBuilder builder, Clause line)
    {
        var rimDegrees = new Vector3(line[3], line[4], line[5]);
        builder.AddShell(radius: line.Vector, rimDegrees, line.NumberOf("thick", 0.06f), GetSides(line) + 4, rows: 7);
    }

    static void BuildLathe(ModelBuilder builder, Clause line) => builder.AddLathe(GetPoints2D(line, 0), GetSides(line));

    static void BuildTube(ModelBuilder builder, Clause line)
    {
        float radius = line[0];
        builder.AddTube(line.Points(1), radius, line.NumberOf("taper", radius), (int)line.NumberOf("sides", 7));
    }

    static void BuildFold(ModelBuilder builder, Clause line)
    {
        int stripes = (int)line.NumberOf("stripes", 1);
        builder.AddFoldedSheet(GetPoints2D(line, 2), length: line[0], thickness: line[1], stripes);
    }

    /// <summary>Builds the mesh of an awning's scalloped edge: a row of rounded flaps in alternating colours.</summary>
    static void BuildHem(ModelBuilder builder, Clause line)
    {
        float width = line[0];
        float drop = line[1];
        int flaps = (int)line[2];
        float flapWidth = width / flaps;

        for (int i = 0; i < flaps; i++)
        {
            float left = i * flapWidth - width / 2;
            var arc = Enumerable.Range(0, 7).Select(step => step * MathF.PI / 6).Select(angle => new Vector2(
                left + (1 - MathF.Cos(angle)) * flapWidth / 2,
                -drop * (0.45f + 0.55f * MathF.Sin(angle))));

            builder.Paint = builder.Paints[i % builder.Paints.Length];
            builder.AddExtrusion([[.. arc, new(left + flapWidth, 0), new(left, 0)]], thickness: 0.015f);
        }
    }

    /// <summary>Builds a garland: a sagging string with evenly spaced flags or light bulbs hanging from it.</summary>
    /// <param name="buildItem">Builds one flag or bulb of the given size, hanging from the origin.</param>
    static void BuildGarland(ModelBuilder builder, Clause line, Action<ModelBuilder, float> buildItem)
    {
        const float StringRadius = 0.008f;
        Vector3 from = line.VectorOf("from"), to = line.VectorOf("to");
        float sag = line.NumberOf("sag", 0.4f);
        builder.AddTube([.. Enumerable.Range(0, 7).Select(i => PointAt(i / 6f))], StringRadius, StringRadius, sides: 3);

        var parent = builder.Transform;
        int[] paints = builder.Paints;
        int count = (int)line[0];
        for (int i = 0; i < count; i++)
        {
            float t = (i + 0.5f) / count;
            var tangent = PointAt(t + 0.01f) - PointAt(t - 0.01f);
            float tilt = -0.1f + 0.2f * builder.Random.NextSingle();

            builder.BeginPart();
            builder.Paint = paints[i % paints.Length];
            builder.Paints = [builder.Paint];
            builder.Transform = Matrix4x4.CreateRotationX(tilt)
                * Matrix4x4.CreateRotationY(MathF.Atan2(-tangent.Z, tangent.X))
                * Matrix4x4.CreateTranslation(PointAt(t))
                * parent;
            buildItem(builder, line[1]);
        }

        Vector3 PointAt(float t) => Vector3.Lerp(from, to, t) - new Vector3(0, sag * 4 * t * (1 - t), 0);
    }

    static void BuildFlag(ModelBuilder builder, float size) =>
        builder.AddExtrusion([[new(-size / 2, 0), new(0, -size * 1.25f), new(size / 2, 0)]], thickness: 0.012f);

    static void BuildBulb(ModelBuilder builder, float size)
    {
        Vector2[] profile =
            [new(0.01f, 0), new(size * 0.45f, -size * 0.5f), new(size * 0.3f, -size), new(0, -size * 1.1f)];
        builder.Surface = Surface.Glow;
        builder.AddLathe(profile, sides: 6);

        builder.Model.Lamps.Add(new(
            Position: Vector3.Transform(new(0, -size / 2, 0), builder.Transform),
            Range: 0,
            Paint: builder.Paint,
            Facing: default,
            HaloSize: size * 3.4f * builder.Transform.MaxScale,
            DayIntensity: 0,
            GlowPartId: builder.LastGlowPartId));
    }

    static void BuildLight(ModelBuilder builder, Clause line)
    {
        float scale = builder.Transform.MaxScale;
        var facing = line.Has("facing")
            ? Vector3.Normalize(Vector3.TransformNormal(line.VectorOf("facing"), builder.Transform))
            : default;

        builder.Model.Lamps.Add(new(
            Position: builder.Position,
            Range: line[0] * scale,
            Paint: builder.Paint,
            Facing: facing,
            HaloSize: line.NumberOf("halo", 0.6f) * scale,
            DayIntensity: line.NumberOf("day", 0),
            GlowPartId: builder.LastGlowPartId,
            CastsShadows: line.Has("shadows"),
            Cookies: line.Get("cookies")?.Words[0]));
    }

    static void BuildBlobShadow(ModelBuilder builder, Clause line)
    {
        float scale = builder.Transform.MaxScale;
        var radius = new Vector2(line[0], line[1, line[0]]);
        var forward = Vector3.TransformNormal(Vector3.UnitZ, builder.InstanceTransform);
        builder.Model.BlobShadows.Add(new(
            builder.Position,
            radius * scale,
            Yaw: MathF.Atan2(forward.X, forward.Z),
            Height: line[2, MathF.Min(radius.X, radius.Y)] * scale));
    }

    static void PaintWash(GroundBrush brush, Clause line) => brush.DrawWash(line.Text, opacity: line[0, 1]);

    static void PaintStones(GroundBrush brush, Clause line) =>
        brush.DrawStones(line.Text, size: line[0], missingChance: line[1, 0.06f]);

    static void PaintBoards(GroundBrush brush, Clause line) =>
        brush.DrawBoards(plankWidth: line[0], SKRect.Create(line[1], line[2], line[3], line[4]));

    static void PaintScatter(GroundBrush brush, Clause line) =>
        brush.DrawScatter(line.Text, count: (int)line[0], size: line[1]);

    static void PaintStroke(GroundBrush brush, Clause line) =>
        brush.DrawStroke(line.Text, width: line[0], opacity: line[1, 1], dash: line[2], gap: line[3]);

    static void PaintText(GroundBrush brush, Clause line)
    {
        float maxWidth = line[3, float.MaxValue];
        brush.DrawText(line.LocalizedText, x: line[0], y: line[1], size: line[2], maxWidth, line.Has("middle"));
    }

    static void PaintTitle(GroundBrush brush, Clause line)
    {
        float maxWidth = line[3, float.MaxValue];
        brush.DrawTitle(line.LocalizedText, x: line[0], y: line[1], capHeight: line[2], maxWidth, line.Has("middle"));
    }

    static int GetSides(Clause line) => (int)line.NumberOf("sides", 14);

    /// <summary>
    /// Returns the numeric arguments of a model recipe line, from a start index on, grouped into 2D points.
    /// </summary>
    static Vector2[] GetPoints2D(Clause line, int start) =>
        [.. line.Numbers.Skip(start).Chunk(2).Select(pair => new Vector2(pair[0], pair[1]))];
}
