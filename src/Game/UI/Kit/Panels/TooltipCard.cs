using Engine;

namespace Game;

/// <summary>The tooltip panel: a heading above a body text, as wide as they need within fixed limits.</summary>
public class TooltipCard : Image
{
    const float MinWidth = 75, MaxWidth = 400;

    readonly Label heading = new() { FontSize = 28, Weight = FontWeight.Bold, Colour = UIColours.Cream };
    readonly Label body = new() { FontSize = 25, Colour = UIColours.Cream };

    public TooltipCard() : base("kit/tooltip")
    {
        MinSize = new(MinWidth, 0);
        MaxSize = new(MaxWidth, float.PositiveInfinity);
        Add(new Column { Anchor = Anchors.Fill, Padding = new(24, 16), Spacing = 4, Children = [heading, body] });
    }

    /// <summary>Fills the tooltip with a subject's texts and lays it out at once, so that its size is known.</summary>
    public void Show(ITooltip subject)
    {
        heading.Text = Text.Computed(() => subject.GetTooltipData().H1);
        body.Text = Text.Computed(() => subject.GetTooltipData().Body);
        heading.Active = heading.CharacterCount > 0;
        body.Active = body.CharacterCount > 0;
        LayOut();
    }
}
