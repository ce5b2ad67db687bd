using SkiaSharp;

namespace Game.Tests;

/// <summary>Collects pictures of one shape, scaled to a width, and lays them out in rows.</summary>
sealed class ContactSheet(int columns, int frameWidth)
{
    static readonly SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    readonly List<SKBitmap> frames = [];

    public int Count => frames.Count;

    public void Add(SKBitmap picture) =>
        frames.Add(picture.Resize(new SKSizeI(frameWidth, frameWidth * picture.Height / picture.Width), smooth));

    /// <summary>Returns the sheet as one picture, and disposes of its frames.</summary>
    public SKBitmap Finish()
    {
        int height = frames[0].Height;
        var sheet = new SKBitmap(frameWidth * columns, height * ((frames.Count + columns - 1) / columns));
        using var canvas = new SKCanvas(sheet);
        foreach (var (i, frame) in frames.Index())
        {
            canvas.DrawBitmap(frame, i % columns * frameWidth, i / columns * height, SKSamplingOptions.Default);
            frame.Dispose();
        }
        frames.Clear();
        return sheet;
    }
}
