using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The root canvas of the game's UI, holding every screen, menu and loading screen. It outlives scene changes; each
/// game scene makes its own screen the current one.
/// </summary>
public sealed class UIManager : Canvas
{
    const float FadeSeconds = 0.25f;
    const float HideSeconds = 0.2f;
    const string DeveloperPanelsName = "DeveloperPanels";

    /// <summary>
    /// The reference resolution of the large UI. In a window of 1280 by 720, its smallest letters are 16 pixels high.
    /// </summary>
    static readonly Vector2 largeUIResolution = new(1600, 900);

    static UIManager? instance;

    public UIManager() : base(SceneLoader.UI_SCENE)
    {
        instance = this;
        Add(new SetUpUiComponents());
        var scaler = new UIScaler();
        Add(scaler);
        Add(ObjectAdjuster.ForMobileUI(
            new SetCanvasScalerReferenceResolution(largeUIResolution), new EventOnUndo(scaler.Refresh)));
        Add(new NavigatableControllerGlobal());
        Add(new NavigationBehaviourExecuter(new ScriptableNavigationBehaviour
        {
            template = CMSManager.Get<NavigationBehaviourTemplate>("navigation_OffScreen"),
        }));
        Add(new NavigationBehaviourUpdater(static () => NavigatableControllerGlobal.IsFocusOffScreen));
        Add(new HapticPlayer());
        AddDialogManager();

        // From back to front. Of two open modal layers, the later one here gets the input, whichever opened first.
        Add(new MainMenuUI());
        Add(new MapUIManager());
        Add(new StockingScreenUIManager());
        Add(new CustomizationUIManager());
        Add(new LocationUIManager());
        Add(new AchievementNotice());
        Add(new RecommendationScreen());
        Add(new NewspaperUIManager());
        Add(new TutorialNoteLayer());
        Add(new DialogBox());
        Add(new JournalUIManager());
        Add(new PopUpUIManager());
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
        Add(new UIObject(DeveloperPanelsName) { Anchor = Anchors.Fill });
        Add(new NavigatableOutline());
        Add(new TooltipControllerCursor());
        Add(new TooltipManager());
        Add(FPSCounter.CreateDisplay());
        Add(new FadeToBlackPanel(CMSManager.Get<ScriptableEvent>("event_FadeToBlack")));
        Add(new GenericLoadingScreen());
        Add(new LoadingScreenUiManager());
    }

    /// <summary>The screen that belongs to the scene being played, or null.</summary>
    public static LocalUIManager? currentLocalUIManager { get; private set; }

    public static MainMenuUI mainMenuUIManager => FindScreen<MainMenuUI>();
    public static MapUIManager mapUIManager => FindScreen<MapUIManager>();
    public static StockingScreenUIManager stockingScreenUIManager => FindScreen<StockingScreenUIManager>();
    public static CustomizationUIManager CustomizationUIManager => FindScreen<CustomizationUIManager>();
    public static LocationUIManager locationUIManager => FindScreen<LocationUIManager>();
    public static RecommendationScreen recommendationScreen => FindScreen<RecommendationScreen>();
    public static NewspaperUIManager newspaperUIManager => FindScreen<NewspaperUIManager>();
    public static JournalUIManager journalUIManager => FindScreen<JournalUIManager>();
    public static PopUpUIManager popUpUIManager => FindScreen<PopUpUIManager>();
    public static EscapeMenu escapeMenu => FindScreen<EscapeMenu>();
    public static SettingsScreen SettingsScreen => FindScreen<SettingsScreen>();
    public static AchievementsScreen AchievementsScreen => FindScreen<AchievementsScreen>();
    public static CreditsScreen CreditsScreen => FindScreen<CreditsScreen>();
    public static BugReportScreen BugReportScreen => FindScreen<BugReportScreen>();
    public static LoadingScreenUiManager loadingScreen => FindScreen<LoadingScreenUiManager>();
    public static FadeToBlackPanel fadeToBlackPanel => FindScreen<FadeToBlackPanel>();

    public static TutorialNoteLayer TutorialNotes => FindScreen<TutorialNoteLayer>();
    public static TooltipManager tooltipManager => FindScreen<TooltipManager>();

    public static DialogBox DialogBox => FindScreen<DialogBox>();

    /// <summary>The view that shows the story's dialogues.</summary>
    public static DialogViewMain DialogViewMain => DialogBox.View;

    /// <summary>The layer for the windows of developers and testers, in front of all screens of the game.</summary>
    public static UIObject DeveloperPanels => (UIObject)Instance.Find(DeveloperPanelsName)!;

    /// <summary>Whether the UI exists. It is created during start-up, once the content is loaded.</summary>
    public static bool UIIsReady => instance.Exists();

    /// <summary>Whether the whole UI is hidden, between <see cref="HideAllUI"/> and <see cref="ShowUI"/>.</summary>
    public static bool IsHidden => Instance.IsLeaving;

    static UIManager Instance => instance.Alive ?? throw new InvalidOperationException("the UI is not loaded yet");

    /// <summary>Makes a screen the current one, fading it in while the previous screen fades out.</summary>
    public static void SetUI(LocalUIManager? next, float seconds = FadeSeconds)
    {
        SetUINoFadeIn(next);
        next?.FadeIn(seconds);
    }

    /// <summary>Makes a screen the current one without showing it, and fades the previous screen out.</summary>
    public static void SetUINoFadeIn(LocalUIManager? next)
    {
        if (currentLocalUIManager.Exists() && currentLocalUIManager != next) currentLocalUIManager.FadeOut(FadeSeconds);
        currentLocalUIManager = next;
    }

    /// <summary>
    /// Fades the current screen out for a scene of the story. It returns at the latest when the dialogue is over.
    /// </summary>
    [DialogueCommand]
    public static void HideGameplayUI()
    {
        currentLocalUIManager?.FadeOut(FadeSeconds);
        DialogManager.onDialogComplete -= BringScreenBack;
        DialogManager.onDialogComplete += BringScreenBack;
    }

    /// <summary>Fades the screen of a shop day in again, while visitors come and until the shop closes.</summary>
    [DialogueCommand]
    public static void ShowGameplayUI()
    {
        bool isOpen = Location.Current?.currentState
            is >= LocationStateType.BeforeVisitorPhase and <= LocationStateType.BeforeClosingPhase;
        if (isOpen && currentLocalUIManager is LocationUIManager) BringScreenBack();
    }

    /// <summary>
    /// Fades the whole UI out and lets input through to the world. Closes the escape menu, which would otherwise keep
    /// the game paused unseen.
    /// </summary>
    public static void HideAllUI()
    {
        escapeMenu.Close();
        Instance.BlocksPointer = false;
        Instance.FadeOut(HideSeconds, turnOffAfter: false);
    }

    /// <summary>Fades the whole UI back in after <see cref="HideAllUI"/> and makes it usable again.</summary>
    public static void ShowUI()
    {
        Instance.BlocksPointer = true;
        Instance.FadeIn(FadeSeconds);
    }

    static void BringScreenBack()
    {
        DialogManager.onDialogComplete -= BringScreenBack;
        if (currentLocalUIManager is { IsLeaving: true } or { Active: false })
            currentLocalUIManager.FadeIn(FadeSeconds);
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

    /// <summary>Returns one of the layers that the constructor adds, without searching what they contain.</summary>
    static T FindScreen<T>() where T : UIObject
    {
        var layers = Instance.Children;
        for (int i = 0; i < layers.Count; i++)          // without the allocation of an enumerator
        {
            if (layers[i] is T screen) return screen;
        }
        throw new InvalidOperationException($"the UI has no {typeof(T).Name}");
    }
}
