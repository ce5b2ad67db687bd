using Engine;

namespace Game;

/// <summary>The colours of the interface, named after what they imitate.</summary>
public static class UIColours
{
    public static readonly Colour
        Paper = "#F6EBD6", Cream = "#FFF8EA", Sand = "#E9D8B8", Kraft = "#CDB48A",
        Ink = "#2E2A3A", SoftInk = "#5F5568", FadedInk = "#8B7E78",
        Cloth = "#B94A34", Gilt = "#F3C77A", Gold = "#F7D9A0", Dusk = "#26304C", Night = "#33456B",
        GoodNews = "#1F6863", Warning = "#A43F2C", Stamp = "#7B4B69";

    /// <summary>The colour of words on a ground: whichever can be read better.</summary>
    public static Colour GetTextColourOn(Colour ground)
    {
        var light = ground.ToLinear();
        return 0.2126f * light.R + 0.7152f * light.G + 0.0722f * light.B < 0.224f ? Cream : Ink;
    }
}
