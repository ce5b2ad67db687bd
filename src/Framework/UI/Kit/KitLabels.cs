using Engine;

namespace Framework;

/// <summary>A single-line label for headings, in the display font. Its font size is the height of a capital.</summary>
public class Title : Label
{
    public Title(Text? text = null, float size = 34) : base(text)
    {
        Font = DisplayFont.Instance;
        FontSize = size;
        Colour = UIColours.Ink;
        WordWrap = false;
    }
}

/// <summary>
/// A very large heading whose letters are drawn as pieces of card, for the name of the game or a screen.
/// </summary>
public class CardTitle : Title
{
    public CardTitle(Text? text = null, float size = 104) : base(text, size)
    {
        Colour = "#F2B45C";
        CardStyle = new(EdgeColour: "#FFE9BD", SideColour: "#A5681F");
    }
}

/// <summary>A label in the style for running text.</summary>
public class BodyText : Label
{
    public BodyText(Text? text = null) : base(text) => Colour = UIColours.Ink;
}

/// <summary>A label in a smaller, paler style for secondary lines and hints.</summary>
public class SmallText : Label
{
    public SmallText(Text? text = null) : base(text)
    {
        FontSize = 25;
        Colour = UIColours.SoftInk;
    }
}

/// <summary>A label in the bold style for the captions of buttons and list rows.</summary>
public class NameText : Label
{
    public NameText(Text? text = null) : base(text)
    {
        FontSize = 30;
        Weight = FontWeight.Bold;
        Colour = UIColours.Ink;
    }
}

/// <summary>A label in the extra-bold style for amounts and counts.</summary>
public class NumberText : Label
{
    public NumberText(Text? text = null) : base(text)
    {
        FontSize = 32;
        Weight = FontWeight.ExtraBold;
        Colour = UIColours.Ink;
    }
}
