using Engine;
using Framework;

namespace Game;

/// <summary>An optional shift of a colour's hue, saturation and value, each as a fraction of its full range.</summary>
public sealed class HSLOffset
{
    public bool enabled;
    public float hueOffset;
    public float saturationOffset;
    public float luminosityOffset;

    /// <summary>Returns a colour with the HSV offset applied, or unchanged if the offset is disabled.</summary>
    public Colour Adjust(Colour colour) => enabled ? HSVAdjustColor(colour) : colour;

    /// <summary>Shifts a colour in HSV space, wrapping the hue and clamping the rest. The result is opaque.</summary>
    public Colour HSVAdjustColor(Colour colour)
    {
        var (hue, saturation, value) = colour.ToHsv();
        return Colour.FromHsv(
            Mathg.LoopedClamp01(hue + hueOffset),
            Math.Clamp(saturation + saturationOffset, 0, 1),
            Math.Clamp(value + luminosityOffset, 0, 1));
    }
}
