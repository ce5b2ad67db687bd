using Engine;

namespace Framework;

/// <summary>The colour palette of the UI.</summary>
public static class UIColours
{
    const float DarkBelowLuminance = 0.224f;        // cream and ink have the same contrast on this background
    const float EasyContrast = 6;

    public static readonly Colour
        Paper = "#F6EBD6", Cream = "#FFF8EA", Sand = "#E9D8B8", Kraft = "#CDB48A",
        Ink = "#2E2A3A", SoftInk = "#5F5568", FadedInk = "#8B7E78",
        Cloth = "#B94A34", Gilt = "#F3C77A", Gold = "#F7D9A0", Dusk = "#26304C", Night = "#33456B",
        GoodNews = "#1F6863", Warning = "#A43F2C", Stamp = "#7B4B69";

    /// <summary>Returns the text colour, cream or ink, that has the higher contrast on a background colour.</summary>
    public static Colour GetTextColourOn(Colour background) =>
        GetLuminance(background) < DarkBelowLuminance ? Cream : Ink;

    /// <summary>Mixes a background colour with as much ink as cream text on it needs to be easy to read.</summary>
    public static Colour DarkenForCream(Colour background)
    {
        const float Step = 0.02f;
        float ink = 0;
        while (GetContrast(Cream, Colour.Lerp(background, Ink, ink)) < EasyContrast && ink < 1) ink += Step;
        return Colour.Lerp(background, Ink, ink);
    }

    static float GetContrast(Colour light, Colour dark) => (GetLuminance(light) + 0.05f) / (GetLuminance(dark) + 0.05f);

    static float GetLuminance(Colour colour)
    {
        var linear = colour.ToLinear();
        return 0.2126f * linear.R + 0.7152f * linear.G + 0.0722f * linear.B;
    }
}
