using Engine;
using Framework;

namespace Game;

/// <summary>
/// The speech bubble of the visitor who asks for advice, with their name. It grows to the right, over the bookcases'
/// tops, so that no book is ever hidden.
/// </summary>
public sealed class RequestBubble : Image
{
    const float MinWidth = 560, MaxWidth = 1340, Margin = 28;

    // Two lines, or three small ones. More would cover a selected book.
    const float TextHeight = 96, LargeUITextHeight = 138;

    const float FilledLines = 1.75f;            // the bubble is as narrow as it can be with this much text
    const float CharactersPerSecond = 110;

    readonly Label personName = new NameText
    {
        FontSize = 26, LargeFontSize = 30, Colour = UIColours.Warning, WordWrap = false, Grow = 1,
    };

    readonly SmallText rule = new(Text.Key("Advice_Rule")) { FontSize = 24, LargeFontSize = 28, WordWrap = false };

    readonly Label dialogOutput = new BodyText
    {
        Name = "Words", FontSize = 29, MinFontSize = 24, LargeFontSize = 36, LineSpacing = -2, Align = Anchors.Left,
    };

    readonly Row header;

    public RequestBubble() : base("kit/bubble-speech", "RequestBubble")
    {
        Anchor = Anchors.TopLeft;
        Offset = new(72, -30);
        Add(ObjectAdjuster.ForMobileUI(new SetAnchoredPositionY(-8)));

        header = new() { Align = Anchors.Left, Spacing = 24, Children = [personName, rule, Difficulty] };
        Add(new Column
        {
            Anchor = Anchors.Fill, Padding = new(Margin, 14, Margin, 18), Spacing = 2, Align = Anchors.StretchTop,
            Children = [header, dialogOutput],
        });
    }

    public RequestDifficultyDisplay Difficulty { get; } = new();

    /// <summary>Whether the bubble says beside the visitor's name what is asked of a book.</summary>
    public bool ShowsRule { set => rule.Alpha = value ? 1 : 0; }

    /// <summary>Shows a request, and how hard it is to answer.</summary>
    public void ShowRequest(RecommendationRequest request)
    {
        var speaker = request.visitorTemplate?.visitorArchetype ?? request.source.archetype;
        personName.Text = speaker is null ? Text.None : Text.Computed(speaker.GetLocalizedName);
        Difficulty.Active = true;
        rule.Active = true;
        Difficulty.UpdateDisplay(request);
        Say(request.description);
    }

    /// <summary>Shows the visitor's reply in place of the request.</summary>
    public void ShowReply(RecommendationResult result)
    {
        Difficulty.Active = false;
        rule.Active = false;
        Say(result.reply);
    }

    /// <summary>Fills the hidden bubble with a text whose letters are to be rasterized ahead of time.</summary>
    public void ShowSample(Text sample)
    {
        Width = MaxWidth;
        dialogOutput.Text = sample;
    }

    /// <summary>Sizes the bubble for some rich text, unfolds it and writes the text out.</summary>
    void Say(string words)
    {
        Tween.FinishAll(this);
        Tween.FinishAll(dialogOutput);
        dialogOutput.Text = Text.Plain(words);
        dialogOutput.MaxSize = new(
            float.PositiveInfinity, SettingID.UpscaleUI.GetValue(false) ? LargeUITextHeight : TextHeight);

        header.LayOut();
        float textWidth = MathF.Max(dialogOutput.PreferredWidth / FilledLines, header.PreferredSize.X);
        Width = Math.Clamp(textWidth + 2 * Margin, MinWidth, MaxWidth);

        this.Unfold();
        if (!UIMotion.IsReduced) dialogOutput.RevealText(CharactersPerSecond * LocalizationManager.charRevealSpeed);
    }
}
