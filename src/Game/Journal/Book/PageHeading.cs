using Engine;
using Framework;

namespace Game;

/// <summary>The heading of a journal page, with a rule below it. It begins at the left end of its column.</summary>
public sealed class PageHeading : UIObject
{
    /// <summary>From the top of the screen to the heading, and to what follows below its rule.</summary>
    public const float Top = 160, Bottom = 232;

    /// <param name="note">What stands at the right end of the heading's line, if anything.</param>
    public PageHeading(Text text, UIObject? note = null) : base("Heading")
    {
        Size = new(JournalPage.ColumnWidth, Bottom - Top);
        Add(new Title(text, 36) { Anchor = Anchors.Left });
        Add(CreateRule());
        if (note is null) return;

        note.Anchor = Anchors.Right;
        Add(note);
    }

    /// <summary>Creates a thin line across the lower end of a column's element.</summary>
    public static SolidRectangle CreateRule() => new()
    {
        Anchor = Anchors.StretchBottom, Height = 2, Colour = UIColours.Kraft,
    };
}
