using Engine;

namespace Game;

/// <summary>The colour of a genre, in texts and in the world.</summary>
public sealed class ColorSettingValue : BaseSettingValue<Colour>
{
    public string paint = "";                   // what it is called there

    protected override void OnValueChanged()
    {
        PaintPalette.SetOverride(ModelLibrary.Moods.PaintIndexOf(paint), Value);
        Label.RefreshAll();
    }

    protected override string Format(Colour value) => SaveJson.Write(value);

    /// <summary>Whoever writes content says "#9C2B35".</summary>
    protected override bool TryParse(string text, out Colour value) =>
        (Colour.TryParse(text, out value) || SaveJson.TryRead(text, out value)) && float.IsFinite(value.R + value.G + value.B + value.A);
}
