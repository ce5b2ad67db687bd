using Engine;

namespace Game;

/// <summary>
/// Everything that lies before the world: all screens, and what may come over any of them. It stays while game scenes come and
/// go, and each of those makes its own screen the current one.
/// </summary>
public sealed class UIManager : Canvas
{
    const float FadeSeconds = 0.25f, HideSeconds = 0.2f;

    static UIManager? hub;

    public UIManager() : base(SceneLoader.UI_SCENE)
    {
        hub = this;
        Add(new SetUpUiComponents());
        Add(new UIScaler());
        Add(new NavigatableControllerGlobal());
        Add(new MainMenuUI());
        Add(new MapUIManager());
        Add(new LocationUIManager());
        Add(new EscapeMenu());
        Add(new FocusIndicator());
        Add(new FadeToBlackPanel());
        Add(new GenericLoadingScreen());
        Add(new LoadingScreenUiManager());
    }

    public static LocalUIManager? currentLocalUIManager { get; private set; }

    public static MainMenuUI mainMenuUIManager => Find<MainMenuUI>();
    public static MapUIManager mapUIManager => Find<MapUIManager>();
    public static LocationUIManager locationUIManager => Find<LocationUIManager>();
    public static EscapeMenu escapeMenu => Find<EscapeMenu>();
    public static LoadingScreenUiManager loadingScreen => Find<LoadingScreenUiManager>();
    public static FadeToBlackPanel fadeToBlackPanel => Find<FadeToBlackPanel>();

    static UIManager Hub => hub.Alive ?? throw new InvalidOperationException("there is no interface yet");

    /// <summary>The old screen goes while the new one comes.</summary>
    public static void SetUI(LocalUIManager? next, float seconds = FadeSeconds)
    {
        SetUINoFadeIn(next);
        next?.FadeIn(seconds);
    }

    /// <summary>The new screen waits until somebody shows it.</summary>
    public static void SetUINoFadeIn(LocalUIManager? next)
    {
        if (currentLocalUIManager.Exists() && currentLocalUIManager != next) currentLocalUIManager.FadeOut(FadeSeconds);
        currentLocalUIManager = next;
    }

    /// <summary>Leaves the world alone on the screen, until <see cref="ShowUI"/>.</summary>
    public static void HideAllUI()
    {
        Hub.BlocksPointer = false;
        Hub.FadeOut(HideSeconds, turnOffAfter: false);
    }

    public static void ShowUI()
    {
        Hub.BlocksPointer = true;
        Hub.FadeIn(FadeSeconds);
    }

    static T Find<T>() where T : LocalUIManager => Hub.GetInChildren<T>()!;
}
