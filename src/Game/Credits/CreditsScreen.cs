using Engine;

namespace Game;

/// <summary>
/// The screen of the credits, which run over a desk by themselves. It lies over any other screen, and closes when they
/// have ended or the player has seen enough.
/// </summary>
public sealed class CreditsScreen : LocalUIManager
{
    const float FadeSeconds = 0.25f;

    readonly AutoScrollingRect scroller;

    public CreditsScreen() : base("Credits")
    {
        var sheet = new CreditsSheet(CMSManager.Get<Credits>("credits"));
        var window = new UIObject { Anchor = Anchors.Fill, ClipsChildren = true, Children = [sheet] };
        scroller = new() { myScrollRect = sheet, viewPortRect = window, onComplete = Close };

        IsHitTarget = true;
        Add(new Modal());
        Add(new NavigatableGroup { resetLastOnDisable = true, onCancel = new(Close) });
        Add(scroller);
        Add(new CreditsHandScroller(scroller));
        Add(new Image("desk") { Anchor = Anchors.Fill, Fit = Fit.Cover, IsHitTarget = false });
        Add(new Image("mug")
        {
            Anchor = Anchors.TopRight, Offset = new(-20, 100), Size = new(260, 228),
            Components = [ObjectAdjuster.ForMobileUI(new SetEnabled(false))],
        });
        Add(window);
        Add(new TextButton(Text.Key("Back"))
        {
            Anchor = Anchors.BottomLeft, Offset = new(72, 46), Icon = "back", OnSubmit = Close,
            PromptAction = InputActionIds.UICancel,
        });
    }

    /// <summary>Opens the credits over the current screen. Does nothing if they are open.</summary>
    public void Open()
    {
        if (Active && !IsLeaving) return;

        Active = false;                 // if it still fades out, so that the run starts anew
        UISounds.Play("sound_PageTurn");
        _ = PicturePreloader.Preload(this);
        this.FadeIn(FadeSeconds);
    }

    public void Close()
    {
        if (!Active || IsLeaving) return;

        UISounds.Play("sound_Back");
        this.FadeOut(FadeSeconds);
    }
}
