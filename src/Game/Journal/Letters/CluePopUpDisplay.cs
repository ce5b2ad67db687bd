using Engine;
using Framework;

namespace Game;

/// <summary>The pop-up that shows a clue when it is found, or looked at again.</summary>
public sealed class CluePopUpDisplay : StoryPopUpDisplay<Clue>
{
    const float SheetWidth = 776, Margin = 32, MaxTextHeight = 260;

    readonly Image spriteTarget;
    readonly ReadingText body;

    public CluePopUpDisplay()
        : this(new Image { Size = CluesPage.LargePicture, IsHitTarget = false }, CreateBody()) { }

    CluePopUpDisplay(Image spriteTarget, ReadingText body) : base("CluePopUp", CreateSheet(spriteTarget, body))
    {
        this.spriteTarget = spriteTarget;
        this.body = body;
    }

    protected override void Setup() => Clue.OnClueInspected += QueueElement;
    protected override void Dispose() => Clue.OnClueInspected -= QueueElement;

    protected override void ApplyElement(Clue clue)
    {
        spriteTarget.Picture = clue.GetSprite();
        body.Text = Text.Plain(clue.GetDescription());
    }

    static ReadingText CreateBody() => new()
    {
        MinFontSize = 28, Components = [new HeightSizeFitter { maxHeight = MaxTextHeight }],
    };

    static Panel CreateSheet(Image picture, ReadingText text) => new("ClueSheet")
    {
        Width = SheetWidth,
        Children =
        [
            new Column
            {
                Anchor = Anchors.Fill, Padding = new(Margin), Spacing = 12, Align = Anchors.StretchTop,
                Children = [picture, text],
            },
        ],
    };
}
