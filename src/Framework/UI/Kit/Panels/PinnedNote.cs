using Engine;

namespace Framework;

/// <summary>A sheet of paper that is pinned up beside a screen's main part, as high as its column of lines.</summary>
public abstract class PinnedNote : Panel
{
    public const float NoteWidth = 364;

    protected PinnedNote(string name, float width = NoteWidth) : base(name)
    {
        Width = width;
        Lines = Add(new Column
        {
            Anchor = Anchors.Fill, Align = Anchors.StretchTop, Spacing = 6, Padding = new(28, 26, 28, 26),
        });
        Add(new Image("kit/pin") { Anchor = Anchors.Top, Pivot = new(0.5f, 0.5f), IgnoresLayout = true });
    }

    protected Column Lines { get; }
}
