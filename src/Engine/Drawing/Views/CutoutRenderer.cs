using SkiaSharp;

namespace Engine;

/// <summary>
/// Renders what a camera sees with a transparent background. The camera takes one image over black and one over white,
/// and the difference between them gives the opacity of each pixel (difference matting).
/// </summary>
/// <param name="camera">A disabled camera, whose background and target the renderer sets.</param>
/// <param name="size">The width and height of the image in pixels.</param>
public sealed class CutoutRenderer(Camera camera, int size) : IDisposable
{
    // The paper's grain darkens an empty white background by up to this fraction.
    const float MaxGrain = 0.05f;

    readonly RenderTarget onBlack = new(size, size), onWhite = new(size, size);

    /// <summary>Starts to render the image in the light of a mood.</summary>
    public void Render(Mood light) => light.ApplyDuring(() =>
    {
        RenderOver(Colour.Black, onBlack);
        RenderOver(Colour.White, onWhite);
    });

    /// <summary>
    /// Reads the rendered image back into a new bitmap. Call it a frame after <see cref="Render"/>, because it waits
    /// for the graphics card.
    /// </summary>
    public async Task<SKBitmap> Read()
    {
        var black = onBlack.ReadPixels();
        using var white = onWhite.ReadPixels();
        await Task.Run(() => SetAlpha(black, white));
        return black;
    }

    public void Dispose()
    {
        onBlack.Dispose();
        onWhite.Dispose();
    }

    void RenderOver(Colour background, RenderTarget target)
    {
        camera.Background = background;
        camera.Target = target;
        camera.Render();
    }

    /// <summary>
    /// Sets the alpha of an image that was rendered over black from the same image over white. Over black, colours are
    /// already premultiplied.
    /// </summary>
    static void SetAlpha(SKBitmap black, SKBitmap white)
    {
        var pixels = black.GetPixelSpan();
        var whitePixels = white.GetPixelSpan();
        for (int i = 0; i < pixels.Length; i += 4)
        {
            int difference = 0;
            for (int channel = 0; channel < 3; channel++) difference += whitePixels[i + channel] - pixels[i + channel];

            float opacity = 1 - difference / (3 * 255f);
            opacity = Math.Clamp((opacity - MaxGrain) / (1 - MaxGrain), 0, 1);
            byte alpha = (byte)MathF.Round(opacity * 255);
            for (int channel = 0; channel < 3; channel++) pixels[i + channel] = Math.Min(pixels[i + channel], alpha);
            pixels[i + 3] = alpha;
        }
    }
}
