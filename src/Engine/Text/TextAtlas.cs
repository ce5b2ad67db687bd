using SkiaSharp;

namespace Engine;

/// <summary>Short white texts and signs in one picture, for shaders that print them onto many things. Places are dots from the upper left.</summary>
public sealed class TextAtlas : IDisposable
{
    static readonly Lazy<SKTypeface> narrow = new(() =>
        SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "engine", "fonts", "OpenSans_Condensed-Bold.ttf")));

    readonly SKBitmap picture;
    readonly SKCanvas canvas;
    readonly SKPaint white = new() { Color = SKColors.White, IsAntialias = true };

    public TextAtlas(int width, int height)
    {
        picture = new(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        canvas = new(picture);
        canvas.Clear();
    }

    /// <summary>In the middle of a cell and as large as fits there; what is long takes two rows.</summary>
    public void DrawText(string text, float x, float y, float width, float height)
    {
        using var font = new SKFont(narrow.Value, height * 0.85f) { Subpixel = true };
        if (font.MeasureText(text) > width * 1.35f && text.Contains(' '))
        {
            int middle = Enumerable.Range(0, text.Length).Where(i => text[i] == ' ').MinBy(i => Math.Abs(i * 2 - text.Length));
            font.Size = height / 2;
            DrawRows(font, [text[..middle], text[(middle + 1)..]], x, y, width, height);
        }
        else DrawRows(font, [text], x, y, width, height);
    }

    /// <summary>The first shape of a drawing in <c>content/pictures</c>.</summary>
    public void DrawIcon(string sign, float x, float y, float size)
    {
        using var shape = Contours.LoadShape(sign, out float height);
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(size / height);
        canvas.DrawPath(shape, white);
        canvas.Restore();
    }

    public Texture ToTexture() => new(picture, hasMipmaps: true);

    public void Dispose()
    {
        canvas.Dispose();
        white.Dispose();
    }

    void DrawRows(SKFont font, string[] rows, float x, float y, float width, float height)
    {
        font.Size *= MathF.Min(1, width * 0.95f / rows.Max(row => font.MeasureText(row)));
        float rowHeight = height / rows.Length;
        for (int i = 0; i < rows.Length; i++)
            canvas.DrawText(rows[i], x + width / 2, y + (i + 0.5f) * rowHeight + font.Size * BodyFont.CapHeight / 2, SKTextAlign.Center, font, white);
    }
}
