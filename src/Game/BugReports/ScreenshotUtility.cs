using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// Takes pictures of what the screen shows at the end of the current frame. Without a window they are empty.
/// </summary>
public static class ScreenshotUtility
{
    const int MarginQuality = 75;

    /// <summary>Returns the whole screen as a JPEG.</summary>
    /// <param name="quality">From 0 to 100.</param>
    public static async Task<byte[]> CreateScreenshot(int quality)
    {
        await new EndOfFrame();
        return Gpu.IsReady ? await Screen.CaptureJpeg(new(default, Screen.Size), quality) : [];
    }

    /// <summary>Returns the whole screen as a PNG.</summary>
    public static async Task<byte[]> CreateScreenshotPNG()
    {
        await new EndOfFrame();
        return Gpu.IsReady ? await Screen.CapturePng(new(default, Screen.Size)) : [];
    }

    /// <summary>Returns the screen without its margins, which are fractions of its size, as a JPEG.</summary>
    public static async Task<byte[]> CreateMarginScreenshot(float top, float right, float bottom, float left)
    {
        await new EndOfFrame();
        var area = GetAreaWithin(Screen.Size, top, right, bottom, left);
        return Gpu.IsReady ? await Screen.CaptureJpeg(area, MarginQuality) : [];
    }

    /// <summary>Returns what margins leave of a screen, in whole pixels from its bottom left.</summary>
    public static Rectangle GetAreaWithin(Vector2 screen, float top, float right, float bottom, float left) => new(
        MathF.Round(left * screen.X),
        MathF.Round(bottom * screen.Y),
        MathF.Round((1 - left - right) * screen.X),
        MathF.Round((1 - top - bottom) * screen.Y));
}
