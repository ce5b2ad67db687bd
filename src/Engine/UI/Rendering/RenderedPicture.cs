using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>
/// A picture that the game renders when it is first shown, such as a view of a 3D model. Until then it has a size for
/// layout, but shows nothing. It is rendered again if it is later shown so large that it would look soft.
/// </summary>
/// <param name="size">The natural size of the picture in canvas units.</param>
/// <param name="render">
/// Renders the picture at a height in pixels. It is called on the main thread, and may take several frames.
/// </param>
public sealed class RenderedPicture(string name, Vector2 size, Func<int, Task<SKBitmap>> render) : Picture(name, size)
{
    const int HeightStep = 320, MaxHeight = 960;        // pixels

    // A restart drops the tasks that are rendering, so it forgets them here too.
    static readonly HashSet<RenderedPicture> inProgress = [];

    volatile SKImage? image;
    bool hasFailed;

    /// <summary>Whether the picture has been rendered, at any size.</summary>
    public bool IsRendered => image is not null;

    internal override bool IsReadyFor(float pixelHeight) =>
        hasFailed || image?.Height >= ChooseHeight(pixelHeight);

    internal override void PrepareFor(float pixelHeight)
    {
        if (!IsReadyFor(pixelHeight) && inProgress.Add(this)) RenderAsync(ChooseHeight(pixelHeight));
    }

    private protected override void Draw(SKCanvas canvas)
    {
        var smooth = new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear);
        if (image is { } rendered) canvas.DrawImage(rendered, new SKRect(0, 0, FullSize.X, FullSize.Y), smooth);
    }

    static int ChooseHeight(float pixelHeight) =>
        Math.Clamp((int)MathF.Ceiling(pixelHeight / HeightStep) * HeightStep, HeightStep, MaxHeight);

    async void RenderAsync(int height)
    {
        try
        {
            using var bitmap = await render(height);

            // Compressed, because there may be many, and each is rasterized for the atlas only once or twice.
            using var compressed = await Task.Run(() => bitmap.Encode(SKEncodedImageFormat.Png, 100));
            image = SKImage.FromEncodedData(compressed);
        }
        catch (Exception error)
        {
            hasFailed = true;
            Log.Exception(this, error);
        }
        inProgress.Remove(this);
        Canvas.NeedsRedraw = true;
    }
}
