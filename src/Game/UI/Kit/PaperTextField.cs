using Engine;

namespace Game;

/// <summary>A place on the page to write on.</summary>
public class PaperTextField : TextField
{
    public PaperTextField(string hint = "", string name = "") : base(name)
    {
        (Size, Padding) = (new(480, 62), new(24, 8));
        Add(new NavigatableElement());
        (Writing.Colour, Writing.FontSize) = (Tone.Ink, 28);
        Hint = Add(new SmallText(hint) { Anchor = Anchors.Left, Offset = new(24, 0), Wraps = false });
    }

    protected override void OnStateChanged()
    {
        if (IsMultiline) (Hint!.Anchor, Hint.Offset) = (Anchors.TopLeft, new(24, -12));
    }

    protected override void Draw(Painter painter) => painter.Draw("kit/panel-inset", Rectangle, Colour.White);
}
