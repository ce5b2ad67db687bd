using Engine;
using Framework;

namespace Game;

/// <summary>
/// The entry of one challenge on a page of the journal: its stamp or how far it has come, its name and its task. It
/// follows the challenge while the page is open, and then takes away the "new" mark.
/// </summary>
public sealed class ChallengeEntryDisplay : PaperButton
{
    public const float EntryHeight = 228;

    const float MarkSize = 180, LargeUIMarkSize = 156, MarkMargin = 14;
    const float StampTilt = 9;                  // degrees
    const float TextLeft = 224, LargeUITextLeft = 176, LargeUILineSpacing = -7;
    const float StampDelay = 0.4f;              // while the leaf is still being turned

    const string HighlightPicture = "kit/list-row-hover";

    readonly ChallengeMark mark = new();
    readonly Image stampImage = new()
    {
        Anchor = Anchors.Fill, LocalAngles = new(0, 0, StampTilt), IsHitTarget = false,
    };
    readonly NameText title = new() { FontSize = 30, LargeFontSize = 33 };
    readonly BodyText challengeText = new()
    {
        FontSize = 26, Components = [ObjectAdjuster.ForMobileUI(new SetFontSpacingLine(LargeUILineSpacing))],
    };
    readonly SmallText stateText = new()
    {
        FontSize = 25, Components = [ObjectAdjuster.ForMobileUI(new SetFontSpacingLine(LargeUILineSpacing))],
    };

    public ChallengeEntryDisplay(Challenge challenge) : base(challenge.name)
    {
        this.challenge = challenge;
        Size = new(JournalPage.ColumnWidth, EntryHeight);

        // It is placed from the middle, as the counter must stay legible on a smaller mark too.
        var newBadge = new NewBadge(Text.Key("New"))
        {
            Offset = new(46, 56), Size = new(72), Active = false,
            Components = [ObjectAdjuster.ForMobileUI(new SetAnchoredPosition(new(34, 58)))],
        };
        Add(new UIObject("Mark")
        {
            Anchor = Anchors.Left, Offset = new(MarkMargin, 0), Size = new(MarkSize),
            Children = [mark, stampImage, newBadge],
            Components =
            [
                ObjectAdjuster.ForMobileUI(new SetRectWidth(LargeUIMarkSize), new SetRectHeight(LargeUIMarkSize)),
            ],
        });
        Add(new Column
        {
            Anchor = Anchors.Left, Offset = new(TextLeft, 0), Width = JournalPage.ColumnWidth - TextLeft, Spacing = 2,
            Align = Anchors.StretchTop, Children = [title, challengeText, stateText],
            Components =
            [
                ObjectAdjuster.ForMobileUI(
                    new SetAnchoredPositionX(LargeUITextLeft),
                    new SetLayoutGroupSpacing(-4),
                    new SetRectWidth(JournalPage.ColumnWidth - LargeUITextLeft)),
            ],
        });

        Add(new NewableChallenge(challenge)
        {
            onNew = () => newBadge.Active = true, onNotNew = () => newBadge.Active = false,
        });
        Add(new ChallengeFollower(this));
    }

    public Challenge challenge { get; }

    /// <summary>Whether the player has not seen yet that the challenge began, or that it earned its stamp.</summary>
    public bool IsNew => Newable<Challenge>.Instance.IsNew(challenge);

    protected override string PressSound => "sound_Focus";

    /// <summary>Shows the challenge's present state, in the present language.</summary>
    public void Refresh()
    {
        bool isKnown = challenge.IsActive || challenge.IsCompleted;
        title.Text = isKnown ? challenge.title : Text.Key("LockedChallenge");
        title.Colour = isKnown ? UIColours.Ink : UIColours.SoftInk;

        challengeText.Active = isKnown;
        challengeText.Text = Text.Plain(challenge.GetShortTaskDescription());
        stateText.Text = Text.Plain(challenge.GetStateText());
        stateText.Colour = challenge.WasStampCollected ? UIColours.GoodNews : UIColours.SoftInk;

        stampImage.Picture = challenge.completedStamp;
        stampImage.Active = challenge.WasStampCollected;
        mark.Active = !challenge.WasStampCollected;
        mark.Show(challenge);
    }

    protected override void OnStateChanged()
    {
        base.OnStateChanged();
        RequestRedraw();
    }

    protected override void Draw(UIBatcher batcher)
    {
        if (State is ControlState.Hover or ControlState.Pressed) DrawAllStates(batcher);
    }

    protected override void DrawAllStates(UIBatcher batcher) =>
        batcher.Draw(HighlightPicture, Rectangle, Colour.White);

    /// <summary>Lets a stamp that the player sees for the first time come down.</summary>
    void StampIfNew()
    {
        bool isStampNew = stampImage.Active && IsNew;
        stampImage.Alpha = isStampNew ? 0 : 1;      // the page may have been closed before the last one came down
        if (!isStampNew) return;

        Tween.Run(stampImage, StampDelay, static _ => { }, done: () =>
        {
            stampImage.StampDown();
            UISounds.Play("sound_Stamp");
        });
    }

    /// <summary>Keeps the entry up to date while its page is open.</summary>
    sealed class ChallengeFollower(ChallengeEntryDisplay entry) : Component
    {
        protected override void OnEnabled()
        {
            entry.challenge.onStateUpdated += entry.Refresh;
            entry.challenge.onValueUpdated += entry.Refresh;
            LocalizationManager.onLanguageChanged += entry.Refresh;
            entry.Refresh();
            entry.StampIfNew();
        }

        protected override void OnStarted()
        {
            if (entry.challenge.completedStamp is null)
                Log.Error($"[ChallengeEntryDisplay] Completed Stamp is null. ({entry.challenge.name})");
        }

        protected override void OnDisabled()
        {
            entry.challenge.onStateUpdated -= entry.Refresh;
            entry.challenge.onValueUpdated -= entry.Refresh;
            LocalizationManager.onLanguageChanged -= entry.Refresh;
            Tween.FinishAll(entry.stampImage, silently: true);
            if (GameState.IsSetup) Newable<Challenge>.Instance.Remove(entry.challenge);
        }
    }
}
