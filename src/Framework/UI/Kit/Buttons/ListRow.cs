using Engine;

namespace Framework;

/// <summary>A button that forms one full-width row of a list and lays out its content from left to right.</summary>
public class ListRow : PaperButton
{
    const float Margin = 28;
    const string NormalPicture = "kit/list-row";
    const string HoverPicture = "kit/list-row-hover";
    const string SelectedPicture = "kit/list-row-selected";

    public ListRow(params UIObject[] content)
    {
        Anchor = Anchors.StretchHorizontal;
        Height = 72;
        Content = Add(new Row
        {
            Anchor = Anchors.Fill, Align = Anchors.Left, Spacing = 16, Padding = new(Margin, 0), Children = content,
        });
    }

    /// <summary>Whether the row is highlighted as the list's current choice, independent of the focus.</summary>
    public bool IsSelected { get; set => SetAndRedraw(ref field, value); }

    protected Row Content { get; }

    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        RequestRedraw();
    }

    protected override void Draw(UIBatcher batcher)
    {
        string picture = State switch
        {
            _ when IsSelected => SelectedPicture,
            ControlState.Hover or ControlState.Pressed => HoverPicture,
            _ => NormalPicture,
        };
        batcher.Draw(picture, Rectangle, Colour.White);
    }

    protected override void DrawAllStates(UIBatcher batcher)
    {
        foreach (string picture in (string[])[NormalPicture, HoverPicture, SelectedPicture])
            batcher.Draw(picture, Rectangle, Colour.White);
    }
}
