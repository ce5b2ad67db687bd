using System.Numerics;
using Engine;

namespace Framework;

/// <summary>
/// Base class of the root canvas of a game's UI, to which the game adds every screen, menu and loading screen. It
/// outlives scene changes; each game scene makes its own screen the current one.
/// </summary>
public abstract class UIManager : Canvas
{
    const float FadeSeconds = 0.25f;
    const float HideSeconds = 0.2f;

    /// <summary>The reference resolution of the large UI. <see cref="LargeText"/> keeps its letters readable.</summary>
    static readonly Vector2 largeUIResolution = new(1600, 900);

    static UIManager? instance;

    readonly UIObject developerPanels = new("DeveloperPanels") { Anchor = Anchors.Fill };

    protected UIManager() : base(SceneLoader.UI_SCENE)
    {
        instance = this;
        Add(new SetUpUiComponents());
        var scaler = new UIScaler();
        Add(scaler);
        Add(ObjectAdjuster.ForMobileUI(
            new SetCanvasScalerReferenceResolution(largeUIResolution), new EventOnUndo(scaler.Refresh)));
        LargeText.Setup();
        Add(new NavigatableControllerGlobal());
        Add(new NavigationBehaviourExecuter(new ScriptableNavigationBehaviour
        {
            template = CMSManager.Get<NavigationBehaviourTemplate>("navigation_OffScreen"),
        }));
        Add(new NavigationBehaviourUpdater(static () => NavigatableControllerGlobal.IsFocusOffScreen));
        Add(new HapticPlayer());
    }

    /// <summary>Raised before the whole UI is hidden.</summary>
    public static event Action? OnHidingAll;

    /// <summary>The screen that belongs to the scene being played, or null.</summary>
    public static LocalUIManager? currentLocalUIManager { get; private set; }

    public static LoadingScreenUiManager loadingScreen => GetScreen<LoadingScreenUiManager>();
    public static FadeToBlackPanel fadeToBlackPanel => GetScreen<FadeToBlackPanel>();
    public static TooltipManager tooltipManager => GetScreen<TooltipManager>();

    /// <summary>The layer for the windows of developers and testers, in front of all screens of the game.</summary>
    public static UIObject DeveloperPanels => Instance.developerPanels;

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

    /// <summary>Fades the whole UI out and lets input through to the world.</summary>
    public static void HideAllUI()
    {
        OnHidingAll.InvokeSafely(nameof(UIManager));
        Instance.BlocksPointer = false;
        Instance.FadeOut(HideSeconds, turnOffAfter: false);
    }

    /// <summary>Fades the whole UI back in after <see cref="HideAllUI"/> and makes it usable again.</summary>
    public static void ShowUI()
    {
        Instance.BlocksPointer = true;
        Instance.FadeIn(FadeSeconds);
    }

    /// <summary>Fades the current screen in again, if something has hidden it.</summary>
    public static void BringScreenBack()
    {
        if (currentLocalUIManager is { IsLeaving: true } or { Active: false })
            currentLocalUIManager.FadeIn(FadeSeconds);
    }

    /// <summary>Fades the current screen out until <see cref="BringScreenBack"/>.</summary>
    public static void HideScreen() => currentLocalUIManager?.FadeOut(FadeSeconds);

    /// <summary>
    /// Returns the screen or layer of a class, such as <c>UIManager.GetScreen&lt;EscapeMenu&gt;()</c>. Throws if the game
    /// has none.
    /// </summary>
    public static T GetScreen<T>() where T : UIObject
    {
        var layers = Instance.Children;
        for (int i = 0; i < layers.Count; i++)          // without the allocation of an enumerator
        {
            if (layers[i] is T screen) return screen;
        }
        throw new InvalidOperationException($"the UI has no {typeof(T).Name}");
    }
}
