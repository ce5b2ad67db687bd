using Engine;

namespace Game;

/// <summary>Words cut out of card with scissors. The size is the height of a capital.</summary>
public class Title : Label
{
    public Title(string text = "", float size = 34) : base(text) => (Font, FontSize, Colour, Wraps) = (Lettering.Instance, size, Tone.Ink, false);
}

/// <summary>The name of the game, or of a screen, lying on the desk: each letter a piece of card.</summary>
public class CardTitle : Title
{
    public CardTitle(string text = "", float size = 104) : base(text, size) => (Colour, Card) = ("#F2B45C", new(Edge: "#FFE9BD", Under: "#A5681F"));
}

/// <summary>Running text.</summary>
public class BodyText : Label
{
    public BodyText(string text = "") : base(text) => Colour = Tone.Ink;
}

/// <summary>A second line, or a hint.</summary>
public class SmallText : Label
{
    public SmallText(string text = "") : base(text) => (FontSize, Colour) = (25, Tone.SoftInk);
}

/// <summary>What stands on buttons and rows.</summary>
public class NameText : Label
{
    public NameText(string text = "") : base(text) => (FontSize, Weight, Colour) = (30, Weight.Bold, Tone.Ink);
}

public class NumberText : Label
{
    public NumberText(string text = "") : base(text) => (FontSize, Weight, Colour) = (32, Weight.ExtraBold, Tone.Ink);
}
