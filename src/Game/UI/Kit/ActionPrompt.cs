using Engine;

namespace Game;

/// <summary>A plate with the glyphs of some buttons, or a hand for touch, and what they do.</summary>
public sealed class ActionPrompt : Tag
{
    readonly Image hand;
    readonly Label glyphs, verb;

    public ActionPrompt() : this(
        new Image("icons/hand") { Size = new(36, 36) },
        new BodyText { FontSize = 24, WordWrap = false },
        new BodyText { FontSize = 26, WordWrap = false })
    {
    }

    ActionPrompt(Image hand, Label glyphs, Label verb) : base(hand, glyphs, verb)
    {
        this.hand = hand;
        this.glyphs = glyphs;
        this.verb = verb;
        Height = 54;
    }

    /// <param name="buttons">A text with action tokens, or null for a finger.</param>
    public void Show(string? buttons, string verbKey)
    {
        hand.Active = buttons is null;
        glyphs.Active = buttons is not null;
        glyphs.Text = Text.Plain(buttons ?? "");
        verb.Text = Text.Key(verbKey);
    }
}
