using Engine;
using Framework;

namespace Game;

/// <summary>
/// The notice at the foot of the screen, which tells the player about something for a few seconds without asking for
/// anything. Several notices come one after another. A press closes the one that is shown.
/// </summary>
public sealed class PopUpUIManager : LocalUIManager
{
    const float ShownSeconds = 4, SlideSeconds = 0.26f;
    const float Foot = 134;                     // above the row of prompts and buttons

    readonly PopUpFilter filter = CMSManager.Get<PopUpFilter>("popUps_Notices");
    readonly List<ITooltip> queuedPopUps = [];
    readonly Image image = new() { Size = new(84, 84) };
    readonly BodyText _text = new() { FontSize = 25, Grow = 1 };
    readonly Panel toolTipObject;
    Tween? delay;

    public PopUpUIManager() : base("Notice")
    {
        toolTipObject = Add(new Panel
        {
            Kind = PanelKind.Card, Anchor = Anchors.Bottom, Width = 520, MinSize = new(0, 108),
            Components = [new CloseOnClick(this)],
            Children =
            [
                new Row
                {
                    Anchor = Anchors.Fill, Padding = new(18, 12, 24, 16), Spacing = 18, Align = Anchors.Left,
                    Children = [image, _text],
                },
            ],
        });
    }

    /// <summary>Whether nothing is announced, because the current screen shows by itself what is new.</summary>
    public static bool IsSilent { get; set; }

    /// <summary>Shows a notice about something, after those that wait already.</summary>
    public void RequestPopUp(ITooltip source)
    {
        queuedPopUps.Add(source);
        if (queuedPopUps.Count == 1) ApplyPopUp(source);
    }

    /// <summary>Slides the shown notice out, if it is not about to go anyway.</summary>
    public void RequestCloseOfPopUp()
    {
        if (delay is null) return;

        delay.Stop();
        delay = null;
        Tween.Run(toolTipObject, SlideSeconds, progress => Slide(1 - progress), Easing.InCubic, done: WrapUpPopUp);
    }

    protected override void Setup()
    {
        Inventory.OnLocationUnlockedTemplate += OnLocationUnlocked;
        Slots.onAddedItemToOwned += OnAddedItemToOwned;
        Challenge.onChallengeActivated += OnChallengeChanged;
        Challenge.onChallengeCompleted += OnChallengeChanged;
    }

    protected override void Dispose()
    {
        Inventory.OnLocationUnlockedTemplate -= OnLocationUnlocked;
        Slots.onAddedItemToOwned -= OnAddedItemToOwned;
        Challenge.onChallengeActivated -= OnChallengeChanged;
        Challenge.onChallengeCompleted -= OnChallengeChanged;
    }

    void OnLocationUnlocked(LocationTemplate location)
    {
        if (MayAnnounce()) RequestPopUp(location);
    }

    void OnAddedItemToOwned(EquipableItem item)
    {
        if (MayAnnounce() && filter.AllowsTagsOf(item)) RequestPopUp(item);
    }

    void OnChallengeChanged(Challenge challenge)
    {
        if (MayAnnounce() && challenge.displayable) RequestPopUp(challenge);
    }

    bool MayAnnounce() => !IsSilent && filter.ifCondition.Evaluate();

    void ApplyPopUp(ITooltip source)
    {
        Active = true;
        UISounds.Play("sound_BadgeNew");
        image.Active = source.hasSprite;
        image.Picture = source.GetSprite();
        _text.Text = Text.Plain(source.GetTooltipData().GetTooltipFormatted());

        toolTipObject.LayOut();
        Tween.StopAll(toolTipObject);
        Tween.Run(toolTipObject, SlideSeconds, Slide, Easing.OutBack);
        delay = Tween.Run(this, ShownSeconds, static _ => { }, done: RequestCloseOfPopUp);
    }

    void WrapUpPopUp()
    {
        queuedPopUps.RemoveAt(0);
        if (queuedPopUps.Count > 0) ApplyPopUp(queuedPopUps[0]);
        else Active = false;
    }

    /// <summary>Places the notice between below the screen's edge (0) and its place above it (1).</summary>
    void Slide(float progress) => toolTipObject.Offset = new(0, float.Lerp(-toolTipObject.Height, Foot, progress));

    /// <summary>Closes the notice when it is pressed. It is no button, so that it never takes the focus.</summary>
    sealed class CloseOnClick(PopUpUIManager notice) : Component, IClickHandler
    {
        void IClickHandler.OnPointerClick(PointerEvent e) => notice.RequestCloseOfPopUp();
    }
}
