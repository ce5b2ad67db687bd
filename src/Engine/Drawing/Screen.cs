using System.Numerics;
using SkiaSharp;

namespace Engine;

/// <summary>The window's picture.</summary>
public static class Screen
{
    static readonly InterfacePass canvases = new();

    /// <summary>Lies behind the interface, stretched over the window: a camera that draws into it counts as drawing into the window.</summary>
    public static RenderTarget? Backdrop { get; set; }

    [field: OutlivesRestart("the player's choice")] public static Quality Quality { get; set; } = Quality.High;

    /// <summary>In pixels.</summary>
    public static Vector2 Size => Window.Size;

    /// <summary>A part of the picture, in pixels from the lower left. It is finished when <see cref="Frame.IsDrawn"/>, at the end of a frame.</summary>
    public static byte[] CapturePng(Rectangle area) => Capture(area, SKEncodedImageFormat.Png, 100);

    /// <param name="quality">From 0 to 100.</param>
    public static byte[] CaptureJpeg(Rectangle area, int quality) => Capture(area, SKEncodedImageFormat.Jpeg, quality);

    static byte[] Capture(Rectangle area, SKEncodedImageFormat format, int quality)
    {
        using var picture = RenderTarget.Window.Read((int)area.X, (int)area.Y, (int)area.Width, (int)area.Height);
        using var data = picture.Encode(format, quality);
        return data.ToArray();
    }

    internal static void Draw()
    {
        (Gpu.Calls, Gpu.Triangles) = (0, 0);
        GpuObject.DeleteForgotten();
        if (Backdrop is null) RenderTarget.Window.Begin(Colour.Black);
        BoneBuffer.Fill();
        foreach (var camera in Camera.Running) camera.Draw();
        Backdrop?.CopyTo(RenderTarget.Window);
        canvases.Draw();
    }
}
