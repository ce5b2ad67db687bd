using Engine;

namespace Framework;

/// <summary>The game's text input field: an inset panel with a placeholder text while it is empty.</summary>
public class PaperTextField : TextField
{
    public PaperTextField(Text? placeholder = null, string name = "") : base(name)
    {
        Size = new(480, 62);
        Padding = new(24, 8);
        Editor.Colour = UIColours.Ink;
        Editor.FontSize = 28;

        Add(new NavigatableElement());
        Placeholder = Add(new SmallText(placeholder) { Anchor = Anchors.Left, Offset = new(24, 0), WordWrap = false });
    }

    /// <summary>Whether the text stands on an inset panel, as what can be edited does.</summary>
    public bool ShowsBackground { get; set => SetAndRedraw(ref field, value); } = true;

    protected override void OnStateChanged()
    {
        // IsMultiline is set by an initializer, after the constructor has placed the placeholder.
        if (!IsMultiline) return;
        Placeholder!.Anchor = Anchors.TopLeft;
        Placeholder.Offset = new(24, -12);
    }

    protected override void OnValueChanged()
    {
        base.OnValueChanged();
        if (Editor is not null && IsTyping) UISounds.Play("sound_TextBlip");
    }

    protected override void Draw(UIBatcher batcher)
    {
        if (ShowsBackground) DrawAllStates(batcher);
    }

    protected override void DrawAllStates(UIBatcher batcher) =>
        batcher.Draw("kit/panel-inset", Rectangle, Colour.White);
}
