using Framework;

namespace Game;

/// <summary>The game's UI: the list of all its screens.</summary>
public sealed class GameUI : UIManager
{
    public GameUI()
    {
        AddDialogManager();
        var dialogShop = new DialogShop();

        // From back to front. Of two open modal layers, the later one here gets the input, whichever opened first.
        var mainMenu = Add(new MainMenuUI());
        Add(new MapUIManager(new EscapeButton()));
        Add(new StockingScreenUIManager(new JournalButton(), new EscapeButton()));
        Add(new CustomizationUIManager(new JournalButton(), new EscapeButton()));
        var day = Add(new LocationUIManager(new JournalButton(), new EscapeButton()));
        Add(new AchievementNotice());
        Add(new RecommendationScreen());
        Add(new NewspaperUIManager());
        Add(new TutorialNoteLayer());
        Add(new FadeToBlackPanel(CMSManager.Get<ScriptableEvent>("event_FadeToBlack")));        // dialogues go on in it
        Add(new DialogBox(dialogShop, () => dialogShop.IsOpen));
        Add(new DialogueClues());
        Add(new JournalUIManager());
        Add(new LetterPopUpUI());
        Add(new CluePopUpDisplay());
        Add(new BookBoxReceivedPopUp());
        Add(new ItemPopUpDisplay());
        Add(new LocationPopUpDisplay());
        Add(new ChallengeStartedPopUp());
        Add(new ChallengeCompletedPopUp());
        Add(new EscapeMenu());
        Add(new SettingsScreen());
        Add(new AchievementsScreen());
        Add(new CreditsScreen());
        Add(new BugReportScreen());
        Add(DeveloperPanels);
        Add(new NavigatableOutline { IsTaken = SaleBubbleLayer.Overlaps });         // a request matters more
        Add(new TooltipControllerCursor());
        Add(new TooltipManager());
        Add(FPSCounter.CreateDisplay());
        Add(new GenericLoadingScreen());
        Add(new LoadingScreenUiManager());

        // What subjects add to the screens of those below them.
        day.Notices.Add(new PopUpUIManager()).SiblingIndex = 0;
        ChallengeHud.AddTo(day);
        if (BuildOptions.EnableDebugUI.IsActive()) mainMenu.Add(RecordingSaves.CreateDropDown());

        ComponentSet.AddToElements(this);
    }

    /// <summary>Adds the manager of the dialogues, which all scenes share, as the UI shows them.</summary>
    void AddDialogManager()
    {
        var runner = DialogueScripts.CreateRunner();
        Add(runner);
        Add(new DialogManager
        {
            dialogueRunner = runner,
            blockingVisitorDialog = new ScriptableCondition
            {
                conditionContainer = CMSManager.Get<ScriptableConditionContainer>("condition_VisitorsWaitToSpeak"),
            },
        });
    }
}
