using Engine;

namespace Game;

/// <summary>Base class of the notes beside the tray of the furnishing screen. They stand on its foot and grow upwards.</summary>
public abstract class FurnishingNote : PinnedNote
{
    public new const float NoteWidth = 444;

    protected FurnishingNote(string name) : base(name, NoteWidth)
    {
        Anchor = Anchors.BottomRight;
        Heading = Lines.Add(new NameText());
    }

    protected NameText Heading { get; }

    /// <summary>Creates the line between two parts of a note.</summary>
    protected static UIObject CreateRule() => new() { Height = 14, Children = [new SolidRectangle
    {
        Anchor = Anchors.StretchHorizontal, Height = 2, Colour = UIColours.Kraft,
    }] };
}
