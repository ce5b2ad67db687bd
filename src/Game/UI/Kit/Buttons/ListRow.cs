/*
 * Lays the given objects out in a row across the full width, on a picture that Draw picks from
 * selection and state; a change of either asks for a redraw.
 */
using Engine;

namespace Game;

/// <summary>A line of a list. What is in it stands from left to right.</summary>
public class ListRow : PaperButton
{
    const float Margin = 28;

    public ListRow(params UIObject[] content)
    {
        (Anchor, Height) = (Anchors.StretchHorizontal, 72);
        Add(new Row { Anchor = Anchors.Fill, Align = Anchors.Left, Spacing = 16, Padding = new(Margin, 0), Children = content });
    }

    public bool IsSelected { get; set { field = value; RequestRedraw(); } }

    /// <summary>
    /// The base call plays the hover sound.
    /// </summary>
    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        RequestRedraw();
    }

    protected override void Draw(UIBatcher painter)
    {
        // Selection comes first, so a selected row looks the same under the pointer; Disabled gets
        // the plain picture.
        bool isPointedAt = State is ControlState.Hover or ControlState.Pressed;
        painter.Draw(IsSelected ? "kit/list-row-selected" : isPointedAt ? "kit/list-row-hover" : "kit/list-row", Rectangle, Colour.White);
    }

    protected override void DrawAllStates(UIBatcher painter)
    {
        foreach (string face in (string[])["kit/list-row", "kit/list-row-hover", "kit/list-row-selected"]) painter.Draw(face, Rectangle, Colour.White);
    }
}
