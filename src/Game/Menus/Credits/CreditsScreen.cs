using Engine;
using Framework;

namespace Game;

/// <summary>
/// The screen of the credits, which run over a desk by themselves. It closes when they have ended or the player has
/// seen enough.
/// </summary>
public sealed class CreditsScreen : OverlayScreen
{
    const float FirstView = 0.8f;               // the share of the window that the sheet covers at the start

    readonly AutoScrollingRect scroller;

    public CreditsScreen() : base("Credits")
    {
        var sheet = new CreditsSheet(CMSManager.Get<Credits>("credits"));
        var window = new UIObject { Anchor = Anchors.Fill, ClipsChildren = true, Children = [sheet] };
        scroller = new() { myScrollRect = sheet, viewPortRect = window, onStart = LayOutTitle, onComplete = Close };

        Add(new NavigatableGroup { resetLastOnDisable = true, onCancel = new(Close) });
        Add(scroller);
        Add(new CreditsHandScroller(scroller));
        Add(new Desk());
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

    public override void Open()
    {
        if (IsOpen) return;

        Active = false;                 // if it still fades out, so that the run starts anew
        _ = PicturePreloader.Preload(this);
        base.Open();
    }

    /// <summary>Lets the run begin with the title in view, as an empty desk says nothing.</summary>
    void LayOutTitle()
    {
        scroller.myScrollRect.LayOut();
        float windowHeight = scroller.viewPortRect.Height;
        scroller.normalizedMin = FirstView * windowHeight / (windowHeight + scroller.myScrollRect.Height);
    }
}
