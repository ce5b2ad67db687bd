using Engine;

namespace Game;

/// <summary>Rows below one another, with a bar beside them as soon as there are more than fit.</summary>
public class PaperList : UIObject
{
    const float BarSpace = 44;

    public PaperList(params UIObject[] rows)
    {
        Add(View = new ScrollView { Anchor = Anchors.Fill, Size = new(-BarSpace, 0), Offset = new(-BarSpace / 2, 0), Content = Rows = new() { Align = Anchors.AcrossTop, Children = rows } });
        View.VerticalBar = Add(new PaperScrollbar { Anchor = Anchors.AlongRight });
    }

    public ScrollView View { get; }
    public Column Rows { get; }
}
