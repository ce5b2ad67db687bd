using Engine;

namespace Framework;

/// <summary>Base class of the cards beside a page, which explain something with a heading and a text.</summary>
public abstract class ExplanationCard : Panel
{
    protected ExplanationCard(string name) : base(name)
    {
        Kind = PanelKind.Card;
        Rows = Add(new Column
        {
            Anchor = Anchors.Fill, Align = Anchors.StretchTop, Padding = new(40, 36), Spacing = 18,
            Children = [Heading, Description],
        });
    }

    /// <summary>What stands on the card, from top to bottom: first the heading and the text.</summary>
    protected Column Rows { get; }

    protected Title Heading { get; } = new(size: 38) { MinFontSize = 24 };
    protected BodyText Description { get; } = CreateText();

    /// <summary>Creates a text that is larger in the large UI.</summary>
    protected static BodyText CreateText() => new() { LargeFontSize = 34 };
}
