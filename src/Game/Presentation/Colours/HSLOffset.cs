using Engine;

namespace Game;

/// <summary>A change of hue, saturation and value, each as a share.</summary>
public sealed class HSLOffset
{
    public bool enabled;
    public float hueOffset, saturationOffset, luminosityOffset;

    public Colour Adjust(Colour colour) => enabled ? HSVAdjustColor(colour) : colour;

    /// <summary>The result has no transparency.</summary>
    public Colour HSVAdjustColor(Colour colour)
    {
        var (hue, saturation, value) = colour.ToHsv();
        return Colour.FromHsv(Mathg.LoopedClamp01(hue + hueOffset), Math.Clamp(saturation + saturationOffset, 0, 1), Math.Clamp(value + luminosityOffset, 0, 1));
    }
}
