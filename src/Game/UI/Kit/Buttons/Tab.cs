using Engine;

namespace Game;

/// <summary>An index divider that sticks out behind a page; the active one belongs to the page.</summary>
public class Tab : PaperButton
{
    const float Margin = 34, Lifted = 4;

    readonly Row content;
    readonly NameText label;

    public Tab(Text text, string icon = "") : base(text.Name)
    {
        Height = 72;
        content = Add(new Row { Align = Anchors.Left, Spacing = 12 });
        if (icon.Length > 0) content.Add(new Image("icons/" + icon) { Size = new(42, 42) });
        label = content.Add(new NameText(text));
        Print();
    }

    public bool IsActiveTab { get; set { field = value; Print(); } }

    protected override string PressSound => "sound_Tab";

    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        Print();
    }

    protected override float MeasureWidth() => base.MeasureWidth() + 2 * Margin;

    protected override void Draw(UIBatcher painter) =>
        painter.Draw(IsActiveTab ? "kit/tab-active" : State == ControlState.Normal ? "kit/tab" : "kit/tab-hover", Rectangle, Colour.White);

    protected override void DrawAllStates(UIBatcher painter)
    {
        foreach (string face in (string[])["kit/tab", "kit/tab-hover", "kit/tab-active"]) painter.Draw(face, Rectangle, Colour.White);
    }

    void Print()
    {
        label.Colour = IsActiveTab ? UIColours.Ink : UIColours.SoftInk;
        content.Offset = new(0, State == ControlState.Normal && !IsActiveTab ? 0 : Lifted);
        RequestRedraw();
    }
}
