using Engine;
using Framework;

namespace Game;

/// <summary>
/// The screen on which the player reports a problem. Builds without the flag "AllowPlayerBugReport" have no way to open
/// it.
/// </summary>
public sealed class BugReportScreen : OverlayScreen
{
    readonly ScriptableToggle isOpenToggle = CMSManager.Get<ScriptableToggle>("toggle_BugReport");
    readonly BugReportSheet sheet;
    readonly UIObject desk;

    public BugReportScreen() : base("BugReport")
    {
        Add(new NavigatableGroup { resetLastOnDisable = true, moveBehavior = null, onCancel = new(Close) });
        sheet = new(Close);
        desk = Add(new UIObject("Desk")
        {
            Anchor = Anchors.Fill, Active = false,
            Children =
            [
                new Desk(),
                sheet,
            ],
        });
    }

    /// <summary>Creates a button that opens the screen. It is hidden in builds that do not allow bug reports.</summary>
    public static TextButton CreateButton(bool isCompact = false) => new(Text.Key("BugReport_Open"))
    {
        IsCompact = isCompact,
        Active = BuildOptions.AllowPlayerBugReport.IsActive(),
        OnSubmit = static () => UIManager.GetScreen<BugReportScreen>().Open(),
    };

    public override void Open() => OpenAfter(0);

    /// <summary>
    /// Opens the screen when something that lies over the game has gone, so that the picture shows the game as the player
    /// saw it. The game stands still meanwhile.
    /// </summary>
    /// <param name="seconds">How long that takes, in real time.</param>
    public async void OpenAfter(float seconds)
    {
        if (isOpenToggle.on) return;

        isOpenToggle.SetState(true);
        IsLeaving = false;                              // it may still fade out from the last time
        Alpha = 1;
        desk.Active = false;
        Active = true;
        if (seconds > 0) await new RealSeconds(seconds);
        if (!isOpenToggle.on) return;                   // cancelled

        ScriptableEvent.TryInvoke("event_OnRequestedBugPanel");
        sheet.Report.CreateScreenshot();
        await new EndOfFrame();

        UISounds.Play("sound_PageTurn");
        _ = desk.FadeIn(FadeSeconds);
    }

    /// <inheritdoc cref="BugReportSheet.FinishSending"/>
    public Task FinishSending() => sheet.FinishSending();

    public override void Close()
    {
        isOpenToggle.SetState(false);
        base.Close();
    }

    protected override void OnHidden() => desk.Active = false;
}
