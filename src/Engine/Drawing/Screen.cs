using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>The window's picture.</summary>
public static class Screen
{
    static readonly UIPass canvases = new();

    /// <summary>Lies behind the interface, stretched over the window: a camera that draws into it counts as drawing into the window.</summary>
    public static RenderTarget? WorldTarget { get; set; }

    [field: OutlivesRestart("the player's choice")] public static RenderQuality Quality { get; set; } = RenderQuality.High;

    /// <summary>In pixels.</summary>
    public static Vector2 Size => Window.Size;

    /// <summary>A part of the picture, in pixels from the lower left. It is finished when <see cref="Frame.IsEndOfFrame"/>, at the end of a frame.</summary>
    public static byte[] CapturePng(Rectangle area) => Capture(area, SKEncodedImageFormat.Png, 100);

    /// <param name="quality">From 0 to 100.</param>
    public static byte[] CaptureJpeg(Rectangle area, int quality) => Capture(area, SKEncodedImageFormat.Jpeg, quality);

    static byte[] Capture(Rectangle area, SKEncodedImageFormat format, int quality)
    {
        using var picture = RenderTarget.Window.ReadPixels((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        using var data = picture.Encode(format, quality);
        return data.ToArray();
    }

    internal static void Draw()
    {
        (Gpu.DrawCalls, Gpu.Triangles) = (0, 0);
        GpuHandle.DeleteFinalized();
        if (WorldTarget is null) RenderTarget.Window.Begin(Colour.Black);
        BoneBuffer.Upload();
        foreach (var camera in Camera.Active) camera.Draw();
        WorldTarget?.CopyTo(RenderTarget.Window);
        canvases.Draw();
    }
}
