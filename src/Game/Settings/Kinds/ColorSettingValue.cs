using Engine;

namespace Game;

/// <summary>The setting for a book genre's colour, which applies to texts and to models.</summary>
public sealed class ColorSettingValue : BaseSettingValue<Colour>
{
    public string paint = "";                   // name of the palette entry that this colour overrides

    protected override void OnValueChanged()
    {
        PaintPalette.SetOverride(ModelLibrary.Moods.PaintIndexOf(paint), Value);
        Label.RefreshAll();
    }

    protected override string Format(Colour value) => SaveJson.Write(value);

    /// <summary>Parses a colour from hex notation ("#9C2B35", as in content) or from its saved JSON.</summary>
    protected override bool TryParse(string text, out Colour value) =>
        (Colour.TryParse(text, out value) || SaveJson.TryRead(text, out value))
        && float.IsFinite(value.R + value.G + value.B + value.A);
}
