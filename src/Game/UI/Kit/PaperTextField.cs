/*
 * Styles a text field as an inset in the page, with a hint whose left offset matches the field's
 * padding of 24.
 */
using Engine;

namespace Game;

/// <summary>A place on the page to write on.</summary>
public class PaperTextField : TextField
{
    public PaperTextField(Text? hint = null, string name = "") : base(name)
    {
        (Size, Padding) = (new(480, 62), new(24, 8));
        Add(new NavigatableElement());
        (Editor.Colour, Editor.FontSize) = (UIColours.Ink, 28);
        Placeholder = Add(new SmallText(hint) { Anchor = Anchors.Left, Offset = new(24, 0), WordWrap = false });
    }

    protected override void OnStateChanged()
    {
        // Several lines start at the top, so the hint moves there from the middle, 12 below the
        // edge.
        if (IsMultiline) (Placeholder!.Anchor, Placeholder.Offset) = (Anchors.TopLeft, new(24, -12));
    }

    protected override void Draw(UIBatcher painter) => painter.Draw("kit/panel-inset", Rectangle, Colour.White);
}
