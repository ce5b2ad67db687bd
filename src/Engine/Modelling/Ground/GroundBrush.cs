using SkiaSharp;

namespace Engine;

/// <summary>
/// Paints washes, paving stones, planks, lines and text onto the ground of a place, in a hand-painted style.
/// All lengths are centimetres on the ground, and all paths are SVG path data.
/// </summary>
public sealed class GroundBrush : IDisposable
{
    const int Seed = 11;
    const float MinTextAspect = 0.6f;           // on screen, text keeps at least this fraction of its upright height
    const float AreaPerStreak = 5200;           // square centimetres

    readonly SKPictureRecorder recorder = new();
    readonly SKCanvas canvas;
    readonly Bounds bounds;
    readonly SKMatrix toReaderPixels;
    readonly Mood mood;
    readonly Random random = new(Seed);
    readonly SKPaint fill = new() { IsAntialias = true };
    readonly SKPaint outline = new() { IsAntialias = true, IsStroke = true };

    (int Paint, Colour Colour)? baseWash;

    /// <param name="reader">The view from which text on the ground must be legible.</param>
    internal GroundBrush(Bounds bounds, Mood mood, in Viewpoint reader)
    {
        this.bounds = bounds;
        this.mood = mood;
        toReaderPixels = GroundProjection.FromView(reader).CentimetresToTexels;

        var (min, max) = (bounds.Min * 100, bounds.Max * 100);
        canvas = recorder.BeginRecording(new(min.X, -max.Z, max.X, -min.Z), useRTree: true);
    }

    /// <summary>
    /// The palette colour indices for the next drawing on the ground. Stones, boards and scattered leaves pick
    /// among them at random; everything else uses the first.
    /// </summary>
    public int[] Paints { get; internal set; } = [0];

    /// <summary>Fills a path on the ground like gouache, with a ragged, darker edge and brush streaks.</summary>
    public void DrawWash(string pathData, float opacity)
    {
        baseWash ??= (Paints[0], mood.Paints[Paints[0]]);

        using var path = SKPath.ParseSvgPathData(pathData);
        using var ragged = SKPathEffect.CreateDiscrete(16, 4.5f);
        using var paint = new SKPaint { IsAntialias = true, PathEffect = ragged };
        paint.Color = GetColour(Paints[0], opacity);
        canvas.DrawPath(path, paint);

        canvas.Save();
        canvas.ClipPath(path, antialias: true);
        DrawStreaks(path.Bounds, opacity);

        paint.IsStroke = true;
        paint.StrokeWidth = 5;
        paint.Color = GetColour(Paints[0], 0.35f * opacity, -0.22f);
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }

    /// <summary>Fills a path on the ground with staggered rows of irregular paving stones.</summary>
    /// <param name="missingChance">The chance, from 0 to 1, that a stone is left out.</param>
    public void DrawStones(string pathData, float size, float missingChance)
    {
        const float Joint = 1.5f;
        float rowHeight = size * 0.62f;
        using var area = SKPath.ParseSvgPathData(pathData);
        outline.StrokeWidth = 1.6f;

        int row = 0;
        for (float y = area.Bounds.Top; y < area.Bounds.Bottom; y += rowHeight, row++)
        {
            float x = area.Bounds.Left - row % 2 * size / 2;
            while (x < area.Bounds.Right)
            {
                float width = size * NextInRange(0.75f, 1.35f);
                bool isPresent = area.Contains(x + width / 2, y + size * 0.3f) && random.NextSingle() > missingChance;
                if (isPresent) DrawStone(x + Joint, y + Joint, width - 2 * Joint, rowHeight - 2 * Joint);
                x += width;
            }
        }
    }

    /// <summary>Fills a rectangle on the ground with wooden planks that run from its far to its near edge.</summary>
    public void DrawBoards(float plankWidth, SKRect area)
    {
        outline.StrokeWidth = 1.8f;
        for (float x = area.Left; x < area.Right - 1; x += plankWidth)
        {
            int paint = NextPaint();
            float top = area.Top + NextJitter(8);
            float height = area.Height + NextJitter(8);
            fill.Color = GetColour(paint, 1, NextJitter(0.07f));
            canvas.DrawRect(x, top, plankWidth - 1.5f, height, fill);

            outline.Color = GetColour(paint, 0.5f, -0.35f);
            canvas.DrawLine(x, top, x + NextJitter(1), top + height, outline);

            outline.Color = GetColour(paint, 0.25f, -0.3f);
            for (int grain = 0; grain < 3; grain++)
            {
                float grainX = x + plankWidth * random.NextSingle();
                float grainY = top + height * random.NextSingle();
                canvas.DrawLine(grainX, grainY, grainX + NextJitter(1), MathF.Min(grainY + 90, top + height), outline);
            }
        }
    }

    /// <summary>Scatters small leaf shapes at random inside a path on the ground: leaves, petals or gravel.</summary>
    /// <param name="count">How many positions are tried in the path's bounds; those outside it stay empty.</param>
    public void DrawScatter(string pathData, int count, float size)
    {
        using var area = SKPath.ParseSvgPathData(pathData);
        for (int i = 0; i < count; i++)
        {
            float x = NextInRange(area.Bounds.Left, area.Bounds.Right);
            float y = NextInRange(area.Bounds.Top, area.Bounds.Bottom);
            float radius = size * NextInRange(0.6f, 1.3f);
            if (area.Contains(x, y)) DrawLeaf(x, y, radius);
        }
    }

    /// <summary>Draws a slightly shaky line along a path on the ground, dashed if the gap is above 0.</summary>
    public void DrawStroke(string pathData, float width, float opacity, float dash, float gap)
    {
        using var path = SKPath.ParseSvgPathData(pathData);
        using var shaky = SKPathEffect.CreateDiscrete(14, width * 0.12f);
        using var dashed = gap > 0 ? SKPathEffect.CreateCompose(shaky, SKPathEffect.CreateDash([dash, gap], 0)) : null;
        using var paint = new SKPaint
        {
            IsAntialias = true,
            IsStroke = true,
            StrokeWidth = width,
            StrokeCap = SKStrokeCap.Round,
            Color = GetColour(Paints[0], opacity),
            PathEffect = dashed ?? shaky,
        };
        canvas.DrawPath(path, paint);
    }

    /// <summary>Draws a word-wrapped paragraph on the ground in the body font.</summary>
    public void DrawText(string text, float x, float y, float size, float maxWidth, bool isCentred)
    {
        float stretch = GetTextStretch(x, y);
        var face = BodyFont.Instance.GetFace(FontWeight.SemiBold, text);
        using var font = new SKFont(face, size * stretch, scaleX: 1 / stretch)
        {
            Subpixel = true,
            LinearMetrics = true,
            Hinting = SKFontHinting.None,
        };
        fill.Color = GetColour(Paints[0]);

        foreach (string line in WrapLines(text, font, maxWidth))
        {
            canvas.DrawText(line, x, y, isCentred ? SKTextAlign.Center : SKTextAlign.Left, font, fill);
            y += font.Size * 1.15f;
        }
    }

    /// <summary>Draws one line of text on the ground in the display font.</summary>
    /// <param name="maxWidth">Text that would be wider than this is scaled down to fit.</param>
    public void DrawTitle(string text, float x, float y, float capHeight, float maxWidth, bool isCentred)
    {
        // The font's capitals are 100 units high.
        var glyphs = DisplayFont.Instance.CreateOutlines(text, 1, out float width);
        capHeight = MathF.Min(capHeight, maxWidth / width * 100);
        var scale = new SKPoint(capHeight / 100, capHeight / 100 * GetTextStretch(x, y));
        fill.Color = GetColour(Paints[0]);

        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        if (isCentred) canvas.Translate(-width / 2, 0);
        foreach (var glyph in glyphs) canvas.DrawPath(glyph, fill);
        canvas.Restore();
    }

    public void Dispose()
    {
        recorder.Dispose();
        fill.Dispose();
        outline.Dispose();
    }

    /// <summary>Returns everything that was drawn, on a background paint. The brush can draw no more then.</summary>
    internal GroundPainting Finish(int backgroundPaint) =>
        new(bounds, recorder.EndRecording(), GetColour(backgroundPaint), baseWash);

    void DrawStreaks(SKRect area, float opacity)
    {
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeCap = SKStrokeCap.Round };
        for (int i = 0; i < area.Width * area.Height / AreaPerStreak; i++)
        {
            float x = NextInRange(area.Left, area.Right);
            float y = NextInRange(area.Top, area.Bottom);
            float length = NextInRange(40, 190);
            paint.StrokeWidth = NextInRange(4, 20);
            paint.Color = GetColour(Paints[0], 0.16f * opacity, NextJitter(0.16f));

            using var builder = new SKPathBuilder();
            builder.MoveTo(x, y);
            builder.QuadTo(x + length / 2, y + NextJitter(8), x + length, y + NextJitter(5));
            using var streak = builder.Detach();
            canvas.DrawPath(streak, paint);
        }
    }

    void DrawStone(float left, float top, float width, float height)
    {
        int paint = NextPaint();
        using var stone = CreateStonePath(left, top, width, height);
        fill.Color = GetColour(paint, 0.9f, NextJitter(0.05f));
        outline.Color = GetColour(paint, 0.45f, -0.26f);
        canvas.DrawPath(stone, fill);
        canvas.DrawPath(stone, outline);
    }

    /// <summary>Creates the outline of a paving stone: a rounded rectangle with randomly offset points.</summary>
    SKPath CreateStonePath(float left, float top, float width, float height)
    {
        float right = left + width, bottom = top + height;
        float radius = MathF.Min(width, height) * 0.3f;

        using var builder = new SKPathBuilder();
        builder.MoveTo(left + radius, Jittered(top));
        builder.LineTo(right - radius, Jittered(top));
        builder.QuadTo(Jittered(right), top, Jittered(right), top + radius);
        builder.LineTo(Jittered(right), bottom - radius);
        builder.QuadTo(right, Jittered(bottom), right - radius, Jittered(bottom));
        builder.LineTo(left + radius, Jittered(bottom));
        builder.QuadTo(left, bottom, Jittered(left), bottom - radius);
        builder.LineTo(Jittered(left), top + radius);
        builder.QuadTo(left, top, left + radius, top);
        builder.Close();
        return builder.Detach();

        float Jittered(float coordinate) => coordinate + NextJitter(height * 0.07f);
    }

    void DrawLeaf(float x, float y, float radius)
    {
        fill.Color = GetColour(NextPaint(), 0.95f, NextJitter(0.08f));

        using var builder = new SKPathBuilder();
        builder.MoveTo(-radius, 0);
        builder.QuadTo(0, -radius * 0.8f, radius, 0);
        builder.QuadTo(0, radius * 0.8f, -radius, 0);
        using var leaf = builder.Detach();

        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(random.Next(360));
        canvas.DrawPath(leaf, fill);
        canvas.Restore();
    }

    static IEnumerable<string> WrapLines(string text, SKFont font, float maxWidth)
    {
        string line = "";
        foreach (string word in text.Split([' ', '\n']))
        {
            string extended = line == "" ? word : $"{line} {word}";
            bool fits = line == "" || font.MeasureText(extended) <= maxWidth;
            if (!fits) yield return line;
            line = fits ? extended : word;
        }
        yield return line;
    }

    /// <summary>
    /// Returns the factor by which text at a point on the ground is stretched in depth, like road markings, so that
    /// it stays legible at a shallow viewing angle.
    /// </summary>
    float GetTextStretch(float x, float y)
    {
        var origin = toReaderPixels.MapPoint(x, y);
        var stepX = toReaderPixels.MapPoint(x + 1, y) - origin;
        var stepY = toReaderPixels.MapPoint(x, y + 1) - origin;
        return MathF.Max(1, MinTextAspect * stepX.X / stepY.Y);
    }

    /// <summary>
    /// Returns a palette colour for the current time of day, season and weather, with an opacity and a brightness
    /// change.
    /// </summary>
    /// <param name="brightening">The relative change of brightness: lighter above 0, darker below.</param>
    SKColor GetColour(int paint, float opacity = 1, float brightening = 0)
    {
        var colour = mood.Paints[paint];
        return new(ToByte(colour.R), ToByte(colour.G), ToByte(colour.B), (byte)(opacity * 255));

        byte ToByte(float channel) => (byte)(Math.Clamp(channel * (1 + brightening), 0, 1) * 255);
    }

    int NextPaint() => Paints[random.Next(Paints.Length)];
    float NextInRange(float min, float max) => min + (max - min) * random.NextSingle();
    float NextJitter(float amplitude) => NextInRange(-amplitude, amplitude);
}
