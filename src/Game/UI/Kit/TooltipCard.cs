using Engine;

namespace Game;

/// <summary>Says what something is: as wide as its words need, up to a limit.</summary>
public class TooltipCard : Image
{
    const float Narrowest = 75, Widest = 400;

    readonly Label heading = new() { FontSize = 28, Weight = FontWeight.Bold, Colour = UIColours.Cream };
    readonly Label body = new() { FontSize = 25, Colour = UIColours.Cream };

    public TooltipCard() : base("kit/tooltip")
    {
        (MinSize, MaxSize) = (new(Narrowest, 0), new(Widest, float.PositiveInfinity));
        Add(new Column { Anchor = Anchors.Fill, Padding = new(24, 16), Spacing = 4, Children = [heading, body] });
    }

    /// <summary>Its size is known at once.</summary>
    public void Show(ITooltip subject)
    {
        heading.Text = Text.Computed(() => subject.GetTooltipData().H1);
        body.Text = Text.Computed(() => subject.GetTooltipData().Body);
        heading.Active = heading.CharacterCount > 0;
        body.Active = body.CharacterCount > 0;
        LayOut();
    }
}
