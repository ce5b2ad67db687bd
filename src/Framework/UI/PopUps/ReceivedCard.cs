using Engine;

namespace Framework;

/// <summary>
/// The card that hands something to the player: its picture on a sunburst, its texts, and a button for thanks. Its
/// upper edge stays in place, and it grows downwards with the text for as long as the screen has room.
/// </summary>
public sealed class ReceivedCard : UIObject
{
    const float Border = 14, TextMargin = 22;
    const float PictureHeight = 258, PictureTop = 34;       // below the ribbon
    const float UnearnedAlpha = 0.3f;
    const float RaysAlpha = 0.24f;
    const float ScreenMargin = 30;                          // below a card with very much text

    static readonly Colour ochre = "#F2B642";

    readonly Image image = CreatePicture(null), stampPlace = CreatePicture("kit/stamp-place");
    readonly Panel panel;
    readonly SmallText descriptionText = new() { Align = Anchors.Top };

    /// <param name="ribbon">The word on the ribbon, such as "For you".</param>
    public ReceivedCard(Text ribbon) : base("ReceivedCard")
    {
        Size = new(440, 520);
        stampPlace.Active = false;
        panel = Add(new Panel
        {
            Kind = PanelKind.Card, Anchor = Anchors.StretchTop,
            Children =
            [
                new Column
                {
                    Anchor = Anchors.StretchHorizontal, Padding = new(Border, Border, Border, 30), Spacing = 22,
                    Align = Anchors.StretchTop,
                    Children =
                    [
                        CreatePictureFrame(),
                        new Column
                        {
                            Padding = new(TextMargin, 0), Align = Anchors.StretchTop, Children = [descriptionText],
                        },
                        new UIObject { Children = [Button] },
                    ],
                },
                new Ribbon(ribbon, isTeal: true)
                {
                    Anchor = Anchors.TopLeft, Offset = new(-24, 12), IgnoresLayout = true,
                },
            ],
        });
    }

    /// <summary>The button for thanks, which does nothing by itself.</summary>
    public TextButton Button { get; } = new(Text.Key("Notice_Thanks"))
    {
        IsPrimary = true, Icon = "heart", Hotkey = new(InputActionIds.UISubmit),
    };

    /// <summary>Fills the card with a picture, or none, and the texts of something.</summary>
    public void Show(ITooltip source) => Show(source.GetSprite(), source.GetTooltipData());

    /// <summary>Fills the card with a picture, or none, and a title with two texts below it.</summary>
    public void Show(Picture? picture, string title, string text, string furtherText) =>
        Show(picture, new($"{title}", $"{text}<br><br>{furtherText}"));

    /// <summary>Shows the card's picture as a stamp that is still to be earned, pale in its empty place.</summary>
    public void MarkAsUnearned()
    {
        stampPlace.Active = true;
        image.Alpha = UnearnedAlpha;
    }

    /// <summary>Lets the card's picture come down like a rubber stamp.</summary>
    public void StampDown() => image.StampDown();

    void Show(Picture? picture, TooltipData texts)
    {
        image.Active = picture is not null;
        image.Picture = picture;
        descriptionText.Text = Text.Plain(texts.GetPopUpFormatted());

        panel.LayOut();
        float roomBelowTop = (Canvas!.Height + Height) / 2 - ScreenMargin;
        panel.Offset = new(0, MathF.Max(0, panel.Height - roomBelowTop));
    }

    UIObject CreatePictureFrame() => new()
    {
        Height = PictureHeight, ClipsChildren = true,
        Children =
        [
            new SolidRectangle { Anchor = Anchors.Fill, Colour = ochre },
            new Image("kit/rays") { Anchor = Anchors.Fill, Fit = Fit.Cover, Alpha = RaysAlpha },
            stampPlace,
            image,
        ],
    };

    static Image CreatePicture(Picture? picture) => new(picture)
    {
        Anchor = Anchors.Fill, Size = new(0, -PictureTop), Offset = new(0, -PictureTop / 2), IsHitTarget = false,
    };
}
