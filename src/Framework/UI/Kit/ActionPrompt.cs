using Engine;

namespace Framework;

/// <summary>A plate with the glyphs of some buttons or touch gestures, and what they do.</summary>
public sealed class ActionPrompt : Tag
{
    readonly Label glyphs, verb;

    public ActionPrompt() : this(
        new BodyText { FontSize = 24, LargeFontSize = 32, WordWrap = false },
        new BodyText { FontSize = 26, WordWrap = false })
    {
    }

    ActionPrompt(Label glyphs, Label verb) : base(glyphs, verb)
    {
        this.glyphs = glyphs;
        this.verb = verb;
        Height = 54;
    }

    /// <param name="buttons">A text with action tokens.</param>
    public void Show(string buttons, string verbKey)
    {
        glyphs.Text = Text.Plain(buttons);
        verb.Text = Text.Key(verbKey);
    }
}
