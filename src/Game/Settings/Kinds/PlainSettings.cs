/*
 * Converts on/off and numeric settings to text and back for the base class, which keeps the old
 * value when parsing fails.
 */
using System.Globalization;

namespace Game;

/// <summary>An on/off setting, saved as "1" or "0".</summary>
public class BoolBaseSettingValue : BaseSettingValue<bool>
{
    const string TRUE_STRING = "1", FALSE_STRING = "0";

    protected override string Format(bool value) => value ? TRUE_STRING : FALSE_STRING;

    protected override bool TryParse(string text, out bool value)
    {
        value = text == TRUE_STRING;
        return text is TRUE_STRING or FALSE_STRING;
    }
}

/// <summary>A numeric setting that is clamped between a minimum and a maximum.</summary>
public class FloatBaseSettingValue : BaseSettingValue<float>
{
    public float min = 0.5f;
    public float max = 1;

    /// <summary>
    /// With the default limits, 0.2 becomes 0.5 and 3 becomes 1.
    /// </summary>
    protected override float Validate(float value) => value < min ? min : MathF.Min(value, max);
    /// <summary>
    /// Culture-independent, so a saved 0.5 reads back under a system language with decimal commas.
    /// </summary>
    protected override string Format(float value) => value.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Refuses NaN, which the clamping in Validate would let through.
    /// </summary>
    protected override bool TryParse(string text, out float value) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);
}
