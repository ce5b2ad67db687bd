using Engine;
using Framework;
using static Engine.InputEventType;
using static Framework.InputActionIds;

namespace Game;

/// <summary>
/// The escape menu, which pauses the game. From it the player continues, or saves and returns to the main menu or
/// quits.
/// </summary>
public sealed class EscapeMenu : LocalUIManager
{
    readonly ScriptableToggle _toggle = CMSManager.Get<ScriptableToggle>("toggle_EscapeMenu");
    readonly Conditional setOnConditional = new ScriptableCondition
    {
        conditionContainer = CMSManager.Get<ScriptableConditionContainer>("condition_CanOpenEscapeMenu"),
    };
    readonly UnfinishedDayNote unfinishedDayNote = new();
    LocalUIManager? hiddenScreen;

    public EscapeMenu() : base("EscapeMenu")
    {
        IsHitTarget = true;
        Add(new ConditionalCanvas(_toggle)
        {
            fadeInTime = UIMotion.UnfoldSeconds,
            fadeOutTime = UIMotion.FoldSeconds,
            onValueChanged = OnToggled,
        });
        var reportButton = BugReportScreen.CreateButton();
        reportButton.OnSubmit = MakeWayForReport;
        var dialog = new ConfirmationDialog(Text.Key("Escape_Title"), Close,
            new TextButton(Text.Key("Escape_Continue"))
            {
                IsPrimary = true, OnSubmit = Close, Hotkey = new(ToggleEscMenu),
            },
            new TextButton(Text.Key("Menu_Settings"))
            {
                Icon = "settings", OnSubmit = static () => UIManager.GetScreen<SettingsScreen>().Open(),
            },
            new TextButton(Text.Key("Achievements_Title"))
            {
                Icon = "star", OnSubmit = static () => GameAccount.Service.ShowAchievements(),
            },
            reportButton,
            new TextButton(Text.Key("Menu_To_Menu")) { OnSubmit = GameInitializerManaged.SaveAndReset },
            new TextButton(Text.Key("Menu_Quit")) { OnSubmit = GameInitializerManaged.SaveAndQuit },
            unfinishedDayNote);
        Add(new UIObject
        {
            // In the large interface, today's sales would make the dialog as high as the screen.
            Anchor = Anchors.Fill, Components = [new LargeUIScale(0.9f)],
            Children = [dialog],
        });
    }

    /// <summary>
    /// Opens the escape menu, which pauses the game. Does nothing while content forbids it, as in the main menu, or
    /// where the player could not use the escape menu: behind a loading screen or an alert, or while the UI is hidden.
    /// </summary>
    public void Open()
    {
        bool isUsable = !UIManager.IsHidden && !ModalStack.IsBlocked(this);
        if (!isUsable || !setOnConditional.Evaluate()) return;

        _toggle.SetState(true);
        UISounds.Play("sound_Popup");
    }

    public void Close()
    {
        if (!_toggle.on) return;

        _toggle.SetState(false);
        UISounds.Play("sound_Fold");
    }

    protected override void Setup()
    {
        InputPlayer.Instance![ToggleEscMenu].Subscribe(ButtonJustPressed, OnEscToggle);
        SceneLoader.OnLocationLoadingStateChanged += CloseOnSceneChange;
        UIManager.OnHidingAll += Close;             // it would keep the game paused unseen
    }

    protected override void Dispose()
    {
        InputPlayer.Instance![ToggleEscMenu].Unsubscribe(ButtonJustPressed, OnEscToggle);
        SceneLoader.OnLocationLoadingStateChanged -= CloseOnSceneChange;
        UIManager.OnHidingAll -= Close;
    }

    /// <summary>Opens the screen for a bug report, whose picture is to show the game and not the menu.</summary>
    void MakeWayForReport()
    {
        UIManager.GetScreen<BugReportScreen>().OpenAfter(UIMotion.UnfoldSeconds);
        Close();
    }

    void OnEscToggle(InputEvent e)
    {
        if (ModalStack.HasTopChanged) return;

        var response = ModalStack.Top?.Escape ?? EscapeResponse.PassThrough;
        if (response is EscapeResponse.PassThrough) Open();
        else if (response is EscapeResponse.Cancel) NavigatableGroup.OfTopModal?.HandleCancelInput();
    }

    void CloseOnSceneChange(SceneLoader.SceneLoadingState state) => Close();

    void OnToggled(bool isOpen)
    {
        if (isOpen) unfinishedDayNote.Refresh();

        // Content can set the toggle directly, without the checks in Open.
        if (isOpen && UIManager.IsHidden) Close();
        else HideScreenBehind(isOpen);
    }

    /// <summary>Fades the current screen out while the escape menu is open, and back in when the menu closes.</summary>
    void HideScreenBehind(bool isOpen)
    {
        var screen = UIManager.currentLocalUIManager;
        if (hiddenScreen == screen) hiddenScreen?.FadeIn(UIMotion.UnfoldSeconds);

        hiddenScreen = isOpen && screen is { Active: true, IsLeaving: false } ? screen : null;
        hiddenScreen?.FadeOut(UIMotion.FoldSeconds, turnOffAfter: false);
    }
}
