using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The notice at the foot of a shop day's screen that a challenge is done. Several come one after another, and wait
/// while something covers the shop; one that is covered half-way comes again. The closed journal turns to the
/// challenge, and a button opens it there.
/// </summary>
public sealed class ChallengeCompletedBanner : UIObject
{
    const string EmoteName = "Show", SlideIn = "In", SlideOut = "Out";
    const float ShownSeconds = 4, InSeconds = 0.18f, OutSeconds = 0.16f;
    const float Foot = 16;          // above the line on which the doors have their notice

    readonly ChallengeFilter filter = CMSManager.Get<ChallengeFilter>("popUps_ChallengeBanner");
    readonly List<Challenge> _challenges = [];      // the first is being shown
    readonly Image stamp = new() { Size = new(84), IsHitTarget = false };
    readonly NameText text = new() { FontSize = 28, MinFontSize = 22, WordWrap = false };
    readonly Panel card;

    public ChallengeCompletedBanner() : base("ChallengeBanner")
    {
        Size = new(660, 108);
        card = Add(new Panel
        {
            Kind = PanelKind.Card, Anchor = Anchors.Fill, Active = false,
            Children =
            [
                new Row
                {
                    Anchor = Anchors.Fill, Padding = new(18, 8, 32, 12), Spacing = 18, Align = Anchors.Left,
                    Children =
                    [
                        stamp,
                        new Column
                        {
                            Width = 0, Grow = 1, Align = Anchors.StretchTop,
                            Children =
                            [
                                new NameText(Text.Key("Notice_Challenge_Done"))
                                {
                                    FontSize = 25, Colour = UIColours.GoodNews, WordWrap = false,
                                },
                                text,
                            ],
                        },
                        CreateButton(),
                    ],
                },
            ],
        });

        Add(new TweenAnimation
        {
            Factories =
            {
                [SlideIn] = () => new(card, InSeconds, Slide) { Ease = Easing.OutBack },
                [SlideOut] = () => new(card, OutSeconds, progress => Slide(1 - progress)) { Ease = Easing.InQuad },
            },
        });
        Add(new EmoteActor { emotes = [new() { name = EmoteName, emoteMember = CreateSequence() }] });
        Add(new ShowRoutine(this));
    }

    /// <summary>Called when the screen is left in the middle of a notice.</summary>
    public Action? onSwitchedOffWhilePlaying { get; init; }

    Challenge? Current => _challenges.Count > 0 ? _challenges[0] : null;

    /// <summary>Opens the journal at the page of the challenge that is being shown, if it has one.</summary>
    public void TryOpenInJournal()
    {
        if (Current is not { journalPageName: not "" } challenge) return;

        UIManager.GetScreen<JournalUIManager>().SetCurrentPage(challenge.journalPageName);
        UIManager.GetScreen<JournalUIManager>().Open();
    }

    static SequenceEmote CreateSequence() => new()
    {
        _emoteMembersInOrder =
        [
            new TweenEmoteAction { id = SlideIn },
            new TimedCompletionYielder { waitTime = ShownSeconds },
            new TweenEmoteAction { id = SlideOut },
        ],
    };

    // Keys and gamepad have the hotkey, which is that of the corner's journal button as well. Either button opens the
    // journal at the challenge. The notice never takes the focus from the shop.
    RoundButton CreateButton() =>
        new RoundButton("journal") { Hotkey = new(InputActionIds.Inspect), OnSubmit = TryOpenInJournal }
            .ForPointerOnly();

    /// <summary>Places the card between below the screen's edge (0) and its place above it (1).</summary>
    void Slide(float progress)
    {
        card.Active = true;
        card.Offset = new(0, float.Lerp(-2 * Height, Foot, progress));
    }

    /// <summary>Collects the completed challenges while the screen is shown, and shows them in turn.</summary>
    sealed class ShowRoutine(ChallengeCompletedBanner banner) : Component
    {
        readonly Conditional isShopVisible = LocationUIManager.CreateIsHudShown();
        bool _isPlaying;

        bool IsShowing => EmoteManager.IsEmoteActive($"{banner.Name}_{EmoteName}");

        protected override void OnEnabled()
        {
            isShopVisible.Setup();
            Challenge.onChallengeCompleted += OnChallengeCompleted;
        }

        protected override void OnDisabled()
        {
            Challenge.onChallengeCompleted -= OnChallengeCompleted;
            isShopVisible.Dispose();
            banner._challenges.Clear();
            banner.card.Active = false;
            if (!_isPlaying) return;

            _isPlaying = false;
            banner.Get<EmoteActor>()!.StopEmote(EmoteName);
            banner.onSwitchedOffWhilePlaying?.Invoke();
        }

        void OnChallengeCompleted(Challenge challenge)
        {
            if (!banner.filter.IsElementAllowed(challenge) || !banner.filter.condition.Evaluate()) return;

            banner._challenges.Add(challenge);
            if (!_isPlaying) StartCoroutine(ShowAll());
        }

        IEnumerator ShowAll()
        {
            _isPlaying = true;
            while (banner.Current is { } challenge)
            {
                while (!isShopVisible.Evaluate() || GameTimeManager.IsPaused) yield return null;

                UIManager.GetScreen<JournalUIManager>().SetCurrentPage(challenge.journalPageName);
                banner.stamp.Picture = challenge.completedStamp;
                banner.text.Text = challenge.title;
                UISounds.Play("sound_ChallengeDone");
                var actor = banner.Get<EmoteActor>()!;
                actor.PlayEmote(EmoteName);
                while (IsShowing && isShopVisible.Evaluate()) yield return null;

                if (IsShowing)
                {
                    // Something covers the shop, so the notice makes way and comes again afterwards.
                    actor.StopEmote(EmoteName);
                    yield return banner.Get<TweenAnimation>()!.Rebuild(SlideOut)!.Play();
                }
                else
                {
                    banner._challenges.RemoveAt(0);
                }

                banner.card.Active = false;
            }

            _isPlaying = false;
        }
    }
}
