using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The notice at the top of the screen that an achievement is earned. Several come one after another. They wait until
/// the screen is free: not in the main menu, nor during a dialogue or a loading screen, nor behind anything that covers
/// the game. What has waited when the game ends comes in the next one.
/// </summary>
public sealed class AchievementNotice : UIObject
{
    const float CardWidth = 528, MinCardHeight = 100, BadgeSize = 118;
    const float TopMargin = 16, TopMarginOnMap = 150;       // above offers, and below the map's buttons
    const float ShownSeconds = 4, InSeconds = 0.18f, OutSeconds = 0.16f;

    /// <summary>How long the screen must be free before a notice appears.</summary>
    const float CalmSeconds = 0.6f;

    /// <summary>A notice that is covered before the player has had this long to read it comes again.</summary>
    const float ReadingSeconds = 1.5f;

    readonly Image badge = new() { Anchor = Anchors.Left, Offset = new(-4, -2), Size = new(BadgeSize) };
    readonly NameText title = new() { MinFontSize = 24, WordWrap = false, Colour = UIColours.Gold };
    readonly BodyText description = new() { FontSize = 25, Colour = UIColours.Cream };
    readonly Panel card;

    public AchievementNotice() : base("AchievementNotice")
    {
        Anchor = Anchors.Fill;
        BlocksPointer = false;
        card = Add(new Panel
        {
            Kind = PanelKind.Night, Anchor = Anchors.Top, Active = false,
            Width = CardWidth, MinSize = new(0, MinCardHeight),
            Children =
            [
                new Column
                {
                    Anchor = Anchors.Fill, Align = Anchors.StretchHorizontal, Padding = new(BadgeSize + 10, 10, 24, 14),
                    Children = [title, description],
                },
                badge,
            ],
        });
        Add(new Routine(this));
    }

    static float Top => UIManager.currentLocalUIManager is MapUIManager ? TopMarginOnMap : TopMargin;

    static Achievement? FindUnannounced()
    {
        var achievements = AchievementManager.achievements;
        for (int i = 0; i < achievements.Count; i++)        // a foreach would allocate in every frame
        {
            if (achievements[i].Record is { IsUnlocked: true, IsAnnounced: false }) return achievements[i];
        }
        return null;
    }

    /// <summary>Places the card between above the screen's edge (0) and its place below it (1).</summary>
    void Slide(float progress) => card.Offset = new(0, float.Lerp(card.Height, -Top, progress));

    void Show(Achievement achievement)
    {
        badge.Picture = achievement.badge;
        title.Text = achievement.Title;
        description.Text = achievement.Description;
        card.Active = true;
        card.LayOut();
        UISounds.Play("sound_Achievement");
    }

    /// <summary>Shows the notices that are due, in turn.</summary>
    sealed class Routine(AchievementNotice notice) : Component
    {
        readonly Conditional isHudShown = LocationUIManager.CreateIsHudShown();

        bool IsScreenFree =>
            UIManager.currentLocalUIManager is { Active: true, IsLeaving: false }
            && !SceneLoader.IsCurrentScene(SceneLoader.MAIN_MENU_SCENE)
            && !UIManager.IsHidden
            && !InputBlocker.IsGameBusy
            && !DialogManager.IsDialogRunning
            && !ModalStack.IsBlocked(notice)
            && (Location.Current is null || isHudShown.Evaluate());

        protected override void OnEnabled()
        {
            isHudShown.Setup();
            StartCoroutine(ShowAll());
        }

        protected override void OnDisabled() => isHudShown.Dispose();

        IEnumerator ShowAll()
        {
            while (true)
            {
                yield return null;
                if (FindUnannounced() is not { } achievement) continue;

                // A new scene looks free for a moment before its dialogue begins.
                double calmEnd = Clock.UnscaledTime + CalmSeconds;
                while (IsScreenFree && Clock.UnscaledTime < calmEnd) yield return null;
                if (!IsScreenFree) continue;

                notice.Show(achievement);
                double start = Clock.UnscaledTime;
                yield return Tween.Run(notice, InSeconds, notice.Slide, Easing.OutBack);
                while (IsScreenFree && Clock.UnscaledTime < start + ShownSeconds) yield return null;

                if (Clock.UnscaledTime >= start + ReadingSeconds) achievement.SetAnnounced();
                yield return Tween.Run(notice, OutSeconds, progress => notice.Slide(1 - progress), Easing.InQuad);
                notice.card.Active = false;
            }
        }
    }
}
