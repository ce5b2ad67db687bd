using SkiaSharp;

namespace Engine;

/// <summary>Paints on a <see cref="GroundPage"/> as if by hand: gouache, paving, planks, ink. All measures are centimetres on the ground.</summary>
public sealed class GroundBrush : IDisposable
{
    const int Seed = 11;
    const float Upright = 0.6f;             // print is seen with at least this share of its height
    static readonly Lazy<SKTypeface> bodyFace = new(() =>
        SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "engine", "fonts", "OpenSans-SemiBold.ttf")));

    readonly SKCanvas canvas;
    readonly GroundPage page;
    readonly Mood mood;
    readonly Random hand = new(Seed);
    readonly SKPaint fill = new() { IsAntialias = true }, line = new() { IsAntialias = true, IsStroke = true };

    internal GroundBrush(GroundPage page, Mood mood, int paper)
    {
        (this.page, this.mood) = (page, mood);
        canvas = new(page.Bitmap);
        canvas.Clear(Ink(paper));
        canvas.SetMatrix(page.CentimetresToPixels);
    }

    /// <summary>The paints of the line that is being painted.</summary>
    public int[] Paints { get; internal set; } = [0];

    /// <summary>A flat patch of gouache: a ragged rim, a darker line where it dried, and the streaks of the brush.</summary>
    public void DrawWash(string outline, float opacity)
    {
        page.BaseWash ??= (Paints[0], mood.Paints[Paints[0]]);
        using var path = SKPath.ParseSvgPathData(outline);
        using var ragged = SKPathEffect.CreateDiscrete(16, 4.5f);
        using var gouache = new SKPaint { IsAntialias = true, PathEffect = ragged, Color = Ink(Paints[0], opacity) };
        canvas.DrawPath(path, gouache);
        canvas.Save();
        canvas.ClipPath(path, antialias: true);
        DrawStreaks(path.Bounds, opacity);
        (gouache.IsStroke, gouache.StrokeWidth, gouache.Color) = (true, 5, Ink(Paints[0], 0.35f * opacity, -0.22f));
        canvas.DrawPath(path, gouache);
        canvas.Restore();
    }

    void DrawStreaks(SKRect area, float opacity)
    {
        using var streak = new SKPaint { IsAntialias = true, IsStroke = true, StrokeCap = SKStrokeCap.Round };
        for (int i = 0; i < area.Width * area.Height / 5200; i++)
        {
            float x = Within(area.Left, area.Right), y = Within(area.Top, area.Bottom), length = Within(40, 190);
            streak.StrokeWidth = Within(4, 20);
            streak.Color = Ink(Paints[0], 0.16f * opacity, Stray(0.16f));
            using var path = new SKPathBuilder();
            path.MoveTo(x, y);
            path.QuadTo(x + length / 2, y + Stray(8), x + length, y + Stray(5));
            using var stroke = path.Detach();
            canvas.DrawPath(stroke, streak);
        }
    }

    /// <summary>Rows of worn paving stones, some of them missing.</summary>
    public void DrawStones(string outline, float size, float missing)
    {
        const float Flat = 0.62f, Joint = 1.5f;
        using var area = SKPath.ParseSvgPathData(outline);
        line.StrokeWidth = 1.6f;
        int row = 0;
        for (float y = area.Bounds.Top; y < area.Bounds.Bottom; y += size * Flat, row++)
            for (float x = area.Bounds.Left - row % 2 * size / 2, width; x < area.Bounds.Right; x += width)
            {
                width = size * Within(0.75f, 1.35f);
                if (!area.Contains(x + width / 2, y + size * 0.3f) || hand.NextSingle() <= missing) continue;
                int paint = AnyPaint();
                using var stone = Pebble(x + Joint, y + Joint, width - 2 * Joint, size * Flat - 2 * Joint);
                fill.Color = Ink(paint, 0.9f, Stray(0.05f));
                line.Color = Ink(paint, 0.45f, -0.26f);
                canvas.DrawPath(stone, fill);
                canvas.DrawPath(stone, line);
            }
    }

    SKPath Pebble(float left, float top, float width, float height)
    {
        float right = left + width, bottom = top + height, round = MathF.Min(width, height) * 0.3f, stray = height * 0.07f;
        using var path = new SKPathBuilder();
        path.MoveTo(left + round, top + Stray(stray));
        path.LineTo(right - round, top + Stray(stray));
        path.QuadTo(right + Stray(stray), top, right + Stray(stray), top + round);
        path.LineTo(right + Stray(stray), bottom - round);
        path.QuadTo(right, bottom + Stray(stray), right - round, bottom + Stray(stray));
        path.LineTo(left + round, bottom + Stray(stray));
        path.QuadTo(left, bottom, left + Stray(stray), bottom - round);
        path.LineTo(left + Stray(stray), top + round);
        path.QuadTo(left, top, left + round, top);
        path.Close();
        return path.Detach();
    }

    /// <summary>Planks side by side, each reaching from the far end of the area to the near one.</summary>
    public void DrawBoards(float plank, SKRect area)
    {
        line.StrokeWidth = 1.8f;
        for (float x = area.Left; x < area.Right - 1; x += plank)
        {
            int paint = AnyPaint();
            float top = area.Top + Stray(8), height = area.Height + Stray(8);
            fill.Color = Ink(paint, 1, Stray(0.07f));
            canvas.DrawRect(x, top, plank - 1.5f, height, fill);
            line.Color = Ink(paint, 0.5f, -0.35f);
            canvas.DrawLine(x, top, x + Stray(1), top + height, line);
            line.Color = Ink(paint, 0.25f, -0.3f);
            for (int grain = 0; grain < 3; grain++)
            {
                float grainX = x + plank * hand.NextSingle(), grainY = top + height * hand.NextSingle();
                canvas.DrawLine(grainX, grainY, grainX + Stray(1), MathF.Min(grainY + 90, top + height), line);
            }
        }
    }

    /// <summary>Leaves, petals, gravel, tufts.</summary>
    public void DrawScatter(string outline, int count, float size)
    {
        using var area = SKPath.ParseSvgPathData(outline);
        for (int i = 0; i < count; i++)
        {
            float x = Within(area.Bounds.Left, area.Bounds.Right), y = Within(area.Bounds.Top, area.Bounds.Bottom), reach = size * Within(0.6f, 1.3f);
            if (!area.Contains(x, y)) continue;
            fill.Color = Ink(AnyPaint(), 0.95f, Stray(0.08f));
            using var path = new SKPathBuilder();
            path.MoveTo(-reach, 0);
            path.QuadTo(0, -reach * 0.8f, reach, 0);
            path.QuadTo(0, reach * 0.8f, -reach, 0);
            using var leaf = path.Detach();
            canvas.Save();
            canvas.Translate(x, y);
            canvas.RotateDegrees(hand.Next(360));
            canvas.DrawPath(leaf, fill);
            canvas.Restore();
        }
    }

    /// <param name="dash">With a gap above 0 the line is broken.</param>
    public void DrawStroke(string path, float width, float opacity, float dash, float gap)
    {
        using var stroke = SKPath.ParseSvgPathData(path);
        using var shaky = SKPathEffect.CreateDiscrete(14, width * 0.12f);
        using var broken = gap > 0 ? SKPathEffect.CreateCompose(shaky, SKPathEffect.CreateDash([dash, gap], 0)) : null;
        using var paint = new SKPaint
        {
            IsAntialias = true, IsStroke = true, StrokeWidth = width, StrokeCap = SKStrokeCap.Round, Color = Ink(Paints[0], opacity), PathEffect = broken ?? shaky,
        };
        canvas.DrawPath(stroke, paint);
    }

    /// <summary>Printed lines, broken at the width.</summary>
    public void DrawText(string text, float x, float y, float size, float width, bool isCentred)
    {
        float stretch = StretchAt(x, y);
        using var font = new SKFont(bodyFace.Value, size * stretch, scaleX: 1 / stretch) { Subpixel = true, LinearMetrics = true, Hinting = SKFontHinting.None };
        fill.Color = Ink(Paints[0]);
        string row = "";
        foreach (string word in text.Split(' '))
        {
            string longer = row == "" ? word : $"{row} {word}";
            if (row != "" && font.MeasureText(longer) > width)
            {
                Print();
                longer = word;
            }
            row = longer;
        }
        Print();

        void Print()
        {
            canvas.DrawText(row, x, y, isCentred ? SKTextAlign.Center : SKTextAlign.Left, font, fill);
            y += font.Size * 1.15f;
        }
    }

    /// <summary>A line in the display alphabet, its capitals of the given size.</summary>
    public void DrawTitle(string text, float x, float y, float height, bool isCentred)
    {
        var letters = DisplayFont.Instance.CreateOutlines(text, 1, out float width);
        fill.Color = Ink(Paints[0]);
        var size = new SKPoint(height / 100, height / 100 * StretchAt(x, y));
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(size);
        if (isCentred) canvas.Translate(-width / 2, 0);
        foreach (var letter in letters) canvas.DrawPath(letter, fill);
        canvas.Restore();
    }

    public void Dispose()
    {
        canvas.Dispose();
        fill.Dispose();
        line.Dispose();
    }

    /// <summary>Print that is seen at a flat angle is drawn out, like the words on a road.</summary>
    float StretchAt(float x, float y)
    {
        var view = canvas.TotalMatrix;
        SKPoint here = view.MapPoint(x, y), across = view.MapPoint(x + 1, y) - here, down = view.MapPoint(x, y + 1) - here;
        return MathF.Max(1, Upright * across.X / down.Y);
    }

    int AnyPaint() => Paints[hand.Next(Paints.Length)];
    float Within(float from, float to) => from + (to - from) * hand.NextSingle();
    float Stray(float reach) => Within(-reach, reach);

    /// <param name="change">Lighter above 0, darker below.</param>
    SKColor Ink(int paint, float opacity = 1, float change = 0)
    {
        var colour = mood.Paints[paint];
        return new(Part(colour.R), Part(colour.G), Part(colour.B), (byte)(opacity * 255));

        byte Part(float value) => (byte)(Math.Clamp(value * (1 + change), 0, 1) * 255);
    }
}
