using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>A slip of paper above a sale bubble with a few words of the visitor's, as large as they need.</summary>
public sealed class BarkCard : Image
{
    const float MaxTextWidth = 224, MaxLongTextWidth = 364;
    const float MaxLinesHeight = 100;       // three lines; a longer text, such as a reply, makes the card wider

    static readonly Edges padding = new(Left: 18, Top: 10, Right: 18, Bottom: 12);

    readonly BodyText label = new() { FontSize = 24, LineSpacing = -1, Align = Anchors.Centre };

    public BarkCard() : base("kit/bark", "Bark")
    {
        Pivot = new(0.5f, 0);
        Active = false;
        Add(new Column { Padding = padding, Children = [label] });
    }

    /// <summary>The words on the card as the player reads them.</summary>
    public string ShownText => label.ShownText;

    /// <summary>Puts a text on the card and fits the card to it at once.</summary>
    public void Show(Text text)
    {
        label.Text = text;
        WrapAt(MaxTextWidth);
        if (label.Height > MaxLinesHeight) WrapAt(MaxLongTextWidth);
        WrapAt(label.ShownLayout.Width);
    }

    void WrapAt(float width)
    {
        label.MaxSize = new(width, float.PositiveInfinity);
        LayOut();
    }
}

/// <summary>The sum that a leaving visitor has paid, on a tag that rises from the sale bubble and fades.</summary>
public sealed class TakingsTag : UIObject
{
    const float Rise = 40, Seconds = 1.35f, FadeFrom = 0.8f;

    readonly NumberText amount = new() { FontSize = 28, Colour = UIColours.GoodNews, WordWrap = false };
    readonly Tag tag;

    public TakingsTag() : base("Takings")
    {
        Pivot = new(0.5f, 0);
        Active = false;
        tag = Add(new Tag(new Image("icons/money") { Size = new(32) }, amount) { Anchor = Anchors.Bottom });
        Height = tag.Height + Rise;
    }

    /// <summary>Writes a sum on the tag and lets it begin to rise.</summary>
    public void Show(int marks)
    {
        amount.Text = Text.Plain($"+{marks.ToString("N0", LocalizationManager.cultureInfo)}");
        LayOut();

        Tween.StopAll(tag);
        Tween.Run(tag, Seconds, Apply, Easing.Linear, usesScaledTime: true);

        void Apply(float progress)
        {
            tag.Offset = UIMotion.IsReduced ? Vector2.Zero : new(0, Rise * Easing.OutQuad(progress));
            tag.Alpha = 1 - Interpolation.SmoothStep(FadeFrom, 1, progress);
        }
    }
}
