using Engine;

namespace Framework;

/// <summary>The tooltip panel: a heading above a body text, as wide as they need within its size limits.</summary>
public sealed class TooltipCard : Image
{
    const string LineBreak = "<br>";        // ends a heading, and is one line too many without a body

    readonly Label tooltipText = new() { FontSize = 25, Colour = UIColours.Cream };

    public TooltipCard() : base("kit/tooltip")
    {
        MinSize = new(75, 0);
        MaxSize = new(400, float.PositiveInfinity);
        Add(new Column { Anchor = Anchors.Fill, Padding = new(24, 16), Children = [tooltipText] });
    }

    /// <summary>Fills the tooltip with a subject's texts and lays it out at once, so that its size is known.</summary>
    public void Show(ITooltip subject)
    {
        // A subject may word itself differently each time it is asked, so it is asked again only in another language.
        string language = "", text = "";
        tooltipText.Text = Text.Computed(GetText);
        LayOut();

        string GetText()
        {
            if (language == LocalizationManager.currentLanguage) return text;

            language = LocalizationManager.currentLanguage;
            text = subject.GetTooltipData().GetTooltipFormatted();
            if (text.EndsWith(LineBreak, StringComparison.Ordinal)) text = text[..^LineBreak.Length];
            return text;
        }
    }
}
