using Engine;
using Framework;

namespace Game;

/// <summary>A note at the right of the advice screen. The notes take turns in the same place.</summary>
public class AdviceNote : PinnedNote
{
    public const float ColumnWidth = 416;

    /// <summary>The height of a note that ends just above the buttons.</summary>
    public const float MaxHeight = 872;

    /// <summary>The height of a book's cover on a note.</summary>
    protected const float CoverHeight = 290;

    public AdviceNote(string name, params UIObject[] lines) : base(name)
    {
        Anchor = Anchors.TopRight;
        Offset = new(-64, -62);
        Width = ColumnWidth;
        foreach (var line in lines) Lines.Add(line);
    }

    /// <summary>Hides the note at once.</summary>
    public virtual void Clear()
    {
        Tween.FinishAll(this);
        Active = false;
    }
}
