using Engine;

namespace Game;

/// <summary>Words cut out of card with scissors. The size is the height of a capital.</summary>
public class Title : Label
{
    public Title(Text? text = null, float size = 34) : base(text) => (Font, FontSize, Colour, WordWrap) = (DisplayFont.Instance, size, UIColours.Ink, false);
}

/// <summary>The name of the game, or of a screen, lying on the desk: each letter a piece of card.</summary>
public class CardTitle : Title
{
    public CardTitle(Text? text = null, float size = 104) : base(text, size) => (Colour, CardStyle) = ("#F2B45C", new(EdgeColour: "#FFE9BD", SideColour: "#A5681F"));
}

/// <summary>Running text.</summary>
public class BodyText : Label
{
    public BodyText(Text? text = null) : base(text) => Colour = UIColours.Ink;
}

/// <summary>A second line, or a hint.</summary>
public class SmallText : Label
{
    public SmallText(Text? text = null) : base(text) => (FontSize, Colour) = (25, UIColours.SoftInk);
}

/// <summary>What stands on buttons and rows.</summary>
public class NameText : Label
{
    public NameText(Text? text = null) : base(text) => (FontSize, Weight, Colour) = (30, FontWeight.Bold, UIColours.Ink);
}

public class NumberText : Label
{
    public NumberText(Text? text = null) : base(text) => (FontSize, Weight, Colour) = (32, FontWeight.ExtraBold, UIColours.Ink);
}
