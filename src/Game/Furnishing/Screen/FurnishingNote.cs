using Engine;
using Framework;

namespace Game;

/// <summary>Base class of the notes beside the tray of the furnishing screen. They grow upwards.</summary>
public abstract class FurnishingNote : PinnedNote
{
    public const float FixedWidth = 444;

    protected FurnishingNote(string name) : base(name, FixedWidth)
    {
        Anchor = Anchors.BottomRight;
        Heading = Lines.Add(new NameText());
    }

    protected NameText Heading { get; }

    /// <summary>Creates the line between two parts of a note.</summary>
    protected static UIObject CreateRule()
    {
        var line = new SolidRectangle { Anchor = Anchors.StretchHorizontal, Height = 2, Colour = UIColours.Kraft };
        return new() { Height = 14, Children = [line] };
    }
}
