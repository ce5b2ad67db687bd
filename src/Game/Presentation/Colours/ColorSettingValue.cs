using Engine;
using Framework;

namespace Game;

/// <summary>The setting for a book genre's colour, which applies to texts and to models.</summary>
public sealed class ColorSettingValue : BaseSettingValue<Colour>
{
    public string paint = "";                   // name of the palette entry that this colour overrides

    float _hueHSV, _saturationHSV, _valueHSV;

    /// <summary>What a colour can be changed by: hue, saturation and value, or red, green and blue.</summary>
    public enum Channel { H = 0, S = 1, V = 2, R = 3, G = 4, B = 5 }

    /// <summary>Returns one channel of the colour, from 0 to 1.</summary>
    public float Get(Channel channel) => channel switch
    {
        Channel.H => _hueHSV,
        Channel.S => _saturationHSV,
        Channel.V => _valueHSV,
        Channel.R => Value.R,
        Channel.G => Value.G,
        Channel.B => Value.B,
        _ => 0,
    };

    /// <summary>Changes one channel of the colour. Hue, saturation and value also make it opaque.</summary>
    public void Set(Channel channel, float value) => Value = channel switch
    {
        Channel.H => Colour.FromHsv(value, _saturationHSV, _valueHSV),
        Channel.S => Colour.FromHsv(_hueHSV, value, _valueHSV),
        Channel.V => Colour.FromHsv(_hueHSV, _saturationHSV, value),
        Channel.R => Value with { R = value },
        Channel.G => Value with { G = value },
        Channel.B => Value with { B = value },
        _ => Value,
    };

    public (float Hue, float Saturation, float Value) GetHSV() => (_hueHSV, _saturationHSV, _valueHSV);

    public void SetFromHSV((float Hue, float Saturation, float Value) hsv) =>
        Value = Colour.FromHsv(hsv.Hue, hsv.Saturation, hsv.Value);

    protected override Colour Validate(Colour value) => new(
        Math.Clamp(value.R, 0, 1),
        Math.Clamp(value.G, 0, 1),
        Math.Clamp(value.B, 0, 1));

    protected override void OnValueChanged()
    {
        RecomputeHSV();
        PaintPalette.SetOverride(ModelLibrary.Moods.PaintIndexOf(paint), Value);
        Label.RefreshAll();
    }

    protected override string Format(Colour value) => SaveJson.Write(value);

    /// <summary>Parses a colour from hex notation ("#9C2B35", as in content) or from its saved JSON.</summary>
    protected override bool TryParse(string text, out Colour value) =>
        (Colour.TryParse(text, out value) || SaveJson.TryRead(text, out value))
        && value is { R: >= 0 and <= 1, G: >= 0 and <= 1, B: >= 0 and <= 1, A: 1 };

    /// <summary>
    /// A grey has no hue, and black no saturation either. They keep the former ones, so that a colour that was faded on
    /// the way to another comes back.
    /// </summary>
    void RecomputeHSV()
    {
        var (hue, saturation, value) = Value.ToHsv();
        if (value > 0) _saturationHSV = saturation;
        if (saturation > 0) _hueHSV = hue;
        _valueHSV = value;
    }
}
