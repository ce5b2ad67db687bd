using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>Draws each frame into the window, first the cameras and then the UI, and takes screenshots.</summary>
public static class Screen
{
    static readonly UIPass uiPass = new();

    /// <summary>
    /// An optional off-screen target for the 3D world, which is stretched over the window behind the UI. Cameras that
    /// would draw into the window draw into this target instead.
    /// </summary>
    public static RenderTarget? WorldTarget { get; set; }

    /// <summary>The colour of the window where neither a camera nor the UI draws.</summary>
    public static Colour Background { get; set; } = Colour.Black;

    /// <summary>The render quality that all cameras use.</summary>
    [field: OutlivesRestart("it is the player's choice")]
    public static RenderQuality Quality { get; set; } = RenderQuality.High;

    /// <summary>The size of the window in pixels.</summary>
    public static Vector2 Size => Window.Size;

    /// <summary>
    /// Takes a PNG screenshot of an area of the window, given in pixels from the bottom left. Call while
    /// <see cref="Frame.IsEndOfFrame"/> is true, when the image is complete. It is compressed by a worker.
    /// </summary>
    public static Task<byte[]> CapturePng(Rectangle area) => Capture(area, SKEncodedImageFormat.Png, 100);

    /// <summary>Takes a JPEG screenshot, as <see cref="CapturePng"/> does, with a quality from 0 to 100.</summary>
    public static Task<byte[]> CaptureJpeg(Rectangle area, int quality) =>
        Capture(area, SKEncodedImageFormat.Jpeg, quality);

    internal static void Draw()
    {
        Gpu.DrawCalls = 0;
        Gpu.Triangles = 0;
        GpuHandle.DeleteFinalized();

        if (WorldTarget is null) RenderTarget.Window.Begin(Background);
        BoneBuffer.Upload();
        foreach (var camera in Camera.Active) camera.Draw();
        WorldTarget?.CopyTo(RenderTarget.Window);

        uiPass.Draw();
    }

    static Task<byte[]> Capture(Rectangle area, SKEncodedImageFormat format, int quality)
    {
        var bitmap = RenderTarget.Window.ReadPixels((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        return Task.Run(() =>
        {
            using (bitmap)
            {
                using var data = bitmap.Encode(format, quality);
                return data.ToArray();
            }
        });
    }
}
