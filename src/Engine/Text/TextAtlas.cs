using SkiaSharp;

namespace Engine;

/// <summary>
/// Rasterizes short texts and icons in white into one texture atlas, for shaders that print them on many objects, such
/// as book spines. Coordinates are in pixels from the top left.
/// </summary>
public sealed class TextAtlas : IDisposable
{
    const float FontSizePerCellHeight = 0.85f;
    const float MaxLineWidth = 0.95f;           // of the cell's width
    const float WrapThreshold = 1.35f;          // a text that is wider than this many cells at full size is wrapped

    readonly SKBitmap bitmap;
    readonly SKCanvas canvas;
    readonly SKPaint white = new() { Color = SKColors.White, IsAntialias = true };

    public TextAtlas(int width, int height)
    {
        bitmap = new(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        canvas = new(bitmap);
        canvas.Clear();
    }

    /// <summary>
    /// Draws a text centred in a cell of the texture atlas, as large as fits. A long text takes two lines.
    /// </summary>
    public void DrawText(string text, float x, float y, float width, float height)
    {
        var face = TypefaceFont.Find("OpenSans_Condensed")!.GetFace(FontWeight.Bold, text);
        using var font = new SKFont(face, height * FontSizePerCellHeight) { Subpixel = true };
        string[] lines = [text];
        if (font.MeasureText(text) > width * WrapThreshold && text.Contains(' '))
        {
            lines = SplitAtMiddleSpace(text);
            font.Size = height / 2;
        }

        font.Size *= MathF.Min(1, width * MaxLineWidth / lines.Max(line => font.MeasureText(line)));
        float lineHeight = height / lines.Length;
        for (int i = 0; i < lines.Length; i++)
        {
            float baseline = y + (i + 0.5f) * lineHeight + font.Size * BodyFont.CapHeight / 2;
            canvas.DrawText(lines[i], x + width / 2, baseline, SKTextAlign.Center, font, white);
        }
    }

    /// <summary>Draws the first shape of an SVG picture from <c>content/pictures</c> into the atlas.</summary>
    /// <param name="size">The height of the picture in the atlas, in pixels.</param>
    public void DrawIcon(string picture, float x, float y, float size)
    {
        using var shape = Contours.LoadShape(picture, out float height);
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(size / height);
        canvas.DrawPath(shape, white);
        canvas.Restore();
    }

    /// <summary>Creates a texture with mipmaps that takes over the atlas's pixels.</summary>
    public Texture ToTexture() => new(bitmap, hasMipmaps: true);

    public void Dispose()
    {
        canvas.Dispose();
        white.Dispose();
    }

    static string[] SplitAtMiddleSpace(string text)
    {
        int space = Enumerable.Range(0, text.Length)
            .Where(i => text[i] == ' ')
            .MinBy(i => Math.Abs(i * 2 - text.Length));
        return [text[..space], text[(space + 1)..]];
    }
}
