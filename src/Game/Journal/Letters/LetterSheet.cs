using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>The sheet of paper on which the player reads a letter.</summary>
sealed class LetterSheet : Image
{
    const float Margin = 52, TextTop = 128, TitleTop = 48, TitleHeight = 76;
    const float StampSize = 168, StampAngle = -5;
    const float LargeUILineSpacing = -7;

    static readonly Vector2 sheetSize = new(712, 826);

    readonly Title heading = new(size: 30)
    {
        WordWrap = true, MinFontSize = 22, Align = Anchors.BottomLeft, Anchor = Anchors.TopLeft,
        Offset = new(Margin, -TitleTop), Size = new(sheetSize.X - 2 * Margin - StampSize, TitleHeight),
    };

    readonly ReadingText body = new()
    {
        MinFontSize = 24,
        Anchor = Anchors.Fill, Offset = new(0, (Margin - TextTop) / 2),
        Size = -new Vector2(2 * Margin, TextTop + Margin),
        Components = [ObjectAdjuster.ForMobileUI(new SetFontSpacingLine(LargeUILineSpacing))],
    };

    readonly Image iconTarget = new()
    {
        Anchor = Anchors.TopRight, Offset = new(-28, -34), Size = new(StampSize), LocalAngles = new(0, 0, StampAngle),
        IsHitTarget = false,
    };

    public LetterSheet() : base("kit/letter-sheet", "LetterSheet")
    {
        Size = sheetSize;
        Fit = Fit.Stretch;
        Add(heading);
        Add(iconTarget);
        Add(body);
    }

    public void Show(Letter letter)
    {
        heading.Text = letter.title;
        body.Text = Text.Plain(letter.GetDescription());
        iconTarget.Picture = letter.GetSprite();
        iconTarget.Active = iconTarget.Picture is not null;
    }
}
