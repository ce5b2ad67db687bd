using Engine;
using Framework;

namespace Game;

/// <summary>
/// The notice at the foot of a shop day's screen that says what the player has just found, for a few seconds and without
/// asking for anything. Several notices come one after another, and a press closes the one that is shown. No card
/// announces in the morning what the player has read there.
/// </summary>
public sealed class PopUpUIManager : LocalUIManager
{
    const float ShownSeconds = 4, SlideSeconds = 0.26f;
    const float Gap = 16;                       // above whatever else stands at the foot of the screen
    const float MaxFoot = 160;                  // the height of that

    readonly PopUpFilter filter = CMSManager.Get<PopUpFilter>("popUps_Notices");
    readonly Conditional isHudShown = LocationUIManager.CreateIsHudShown();
    readonly List<ITooltip> queuedPopUps = [];
    readonly Image image = new() { Size = new(84, 84) };
    readonly BodyText _text = new() { FontSize = 25, Grow = 1 };
    readonly Panel toolTipObject;
    Tween? delay;

    public PopUpUIManager() : base("Notice")
    {
        Anchor = Anchors.Centre;                // its place is in a column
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
        bool wasRead = isHudShown.Evaluate();
        if (wasRead && queuedPopUps[0] is Asset subject) Announcements.Withdraw(subject);
        Tween.Run(toolTipObject, SlideSeconds, progress => Slide(1 - progress), Easing.InCubic, done: WrapUpPopUp);
    }

    protected override void Setup()
    {
        isHudShown.Setup();
        Inventory.OnLocationUnlockedTemplate += OnLocationUnlocked;
        Slots.onAddedItemToOwned += OnAddedItemToOwned;
        Challenge.onChallengeActivated += OnChallengeChanged;
        Challenge.onChallengeCompleted += OnChallengeChanged;
    }

    protected override void Dispose()
    {
        isHudShown.Dispose();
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
        if (MayAnnounce() && filter.AllowsTags(item.HasAttribute)) RequestPopUp(item);
    }

    void OnChallengeChanged(Challenge challenge)
    {
        if (MayAnnounce() && challenge.displayable && filter.AllowsTags(challenge.tags.Contains))
            RequestPopUp(challenge);
    }

    bool MayAnnounce() => isHudShown.Evaluate() && !Announcements.ComeWithReason && filter.ifCondition.Evaluate();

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
    void Slide(float progress) =>
        toolTipObject.Offset = new(0, float.Lerp(-toolTipObject.Height - MaxFoot, Gap, progress));

    /// <summary>Closes the notice when it is pressed. It is no button, so that it never takes the focus.</summary>
    sealed class CloseOnClick(PopUpUIManager notice) : Component, IClickHandler
    {
        void IClickHandler.OnPointerClick(PointerEvent e) => notice.RequestCloseOfPopUp();
    }
}
