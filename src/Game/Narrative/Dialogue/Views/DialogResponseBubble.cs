using Engine;

namespace Game;

/// <summary>One answer that the player can give in a dialogue.</summary>
public sealed class DialogResponseBubble : PaperButton
{
    readonly Label label = new NameText { Anchor = Anchors.Fill, Size = new(-48, 0), Align = Anchors.Left };

    public DialogResponseBubble(string name) : base(name)
    {
        Active = false;
        Add(new Image("kit/answer") { Anchor = Anchors.Fill });
        Add(label);
    }

    /// <summary>The answer that the bubble shows, or null.</summary>
    public DialogueOption? Option { get; private set; }

    public void Show(DialogueOption option)
    {
        Option = option;
        label.Text = Text.Plain(option.Line.Text);
        Active = true;
    }

    public void RequestDisable() => Active = false;
}
