using Engine;
using Framework;

namespace Game;

/// <summary>
/// The note about the book that was recommended, with a stamp that says how the visitor took it, and with the wish that
/// would have made a sale perfect.
/// </summary>
public sealed class RecommendedBookDisplay : AdviceNote
{
    const float StampDelay = 0.45f;             // seconds, so that the visitor reacts first
    const float StampSize = 232, LargeUIStampSize = 272, StampRim = 82;

    readonly BookCover cover = new(CoverHeight);
    readonly Image rays = new("kit/sunburst") { Size = new(360, 360), Colour = UIColours.Gilt };
    readonly Label bookTitleOutput = new NumberText
    {
        Align = Anchors.Top, LineSpacing = -5, Hyphenator = static title => title,
    };

    readonly Image stamp = new("kit/stamp")
    {
        Size = new(StampSize), LocalAngles = new(0, 0, 11),
        Components =
        [
            ObjectAdjuster.ForMobileUI(new SetRectWidth(LargeUIStampSize), new SetRectHeight(LargeUIStampSize)),
        ],
    };

    readonly Label verdict = new NumberText
    {
        Anchor = Anchors.Fill, Size = new(-StampRim), Align = Anchors.Centre,
        FontSize = 34, MinFontSize = 24, WordWrap = false,
    };

    readonly Label missedWish = new BodyText { Align = Anchors.Top, LargeFontSize = 32 };

    Tween? stampWait;

    public RecommendedBookDisplay() : base("RecommendedBook")
    {
        Active = false;
        stamp.Add(verdict);
        Lines.Add(new UIObject
        {
            Height = 350, Children = [rays, cover],
            Components = [ObjectAdjuster.ForMobileUI(new SetRectHeight(CoverHeight + 20))],
        });
        Lines.Add(bookTitleOutput);
        Lines.Add(new UIObject { Height = 240, Children = [stamp] });
        Lines.Add(missedWish);
    }

    /// <summary>Unfolds the note for a result and stamps it. There is no note if the player declined.</summary>
    public void Present(RecommendationResult result)
    {
        if (!UpdateDisplay(result)) return;

        stamp.Active = false;
        this.Unfold();
        stampWait = Tween.Run(rays, StampDelay, static _ => { }, done: () => BringStampDown(result));
    }

    /// <summary>Fills the note in for a result, in the current language. Returns false if it has no book.</summary>
    public bool UpdateDisplay(RecommendationResult result)
    {
        if (result.GetBookProfileLocaSafe() is not { } book) return false;

        bool isDelighted = result.emotion is RecommendationResultEmotion.Excited;
        cover.Show(book, result.context.Genre);
        rays.Active = isDelighted;
        bookTitleOutput.Text = Text.Computed(book.GetTitleLocalized);
        stamp.Picture = result.sucess ? "kit/stamp-teal" : "kit/stamp";
        verdict.Colour = result.sucess ? UIColours.GoodNews : UIColours.Stamp;
        verdict.Text = Text.Key(isDelighted ? "Advice_Perfect" : result.sucess ? "Advice_Sold" : "Advice_Not_Sold");

        missedWish.Active = result.MissedWish is not null;
        if (result.MissedWish is { } wish)
            missedWish.Text = Text.Key("Advice_Missed_Wish").With("$Attribute", wish.attributeName);
        return true;
    }

    public override void Clear()
    {
        base.Clear();
        stampWait?.Stop();
    }

    protected override void DrawAllStates(UIBatcher batcher)
    {
        base.DrawAllStates(batcher);
        batcher.Draw("kit/stamp-teal", stamp.Rectangle, Colour.White);
    }

    static string GetStampSound(RecommendationResult result) => result switch
    {
        { emotion: RecommendationResultEmotion.Excited } => "sound_AdvicePerfect",
        { sucess: true } => "sound_AdviceSold",
        _ => "sound_AdviceRefused",
    };

    void BringStampDown(RecommendationResult result)
    {
        stamp.StampDown();
        UISounds.Play(GetStampSound(result));
    }
}
