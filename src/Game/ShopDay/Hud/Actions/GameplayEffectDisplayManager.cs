using Engine;
using Framework;

namespace Game;

/// <summary>
/// A component that fills its UI element with one icon for each running gameplay effect and each challenge under test
/// of one display type, those of the highest priority first. The element fades in with the first icon, and out with the
/// last.
/// </summary>
/// <param name="createIcon">Creates the icon of a gameplay effect. Icons are reused.</param>
public sealed class GameplayEffectDisplayManager(
    GameplayEffect.DisplayType type, Func<GameplayIconBase> createIcon) : Component
{
    const float FadeSeconds = 0.25f;

    readonly Dictionary<ISpriteDataSource, GameplayIconBase> displayedIcons = [];
    PoolProvider<GameplayIconBase>? effectIcons, challengeIcons;

    /// <summary>Whether the element fades in and out with its icons.</summary>
    public bool fadeCanvasGroup { get; init; } = true;

    /// <summary>The condition without which the icons ignore presses.</summary>
    public Conditional areItemsInteractable { get; init; } = new();

    /// <summary>What never gets an icon.</summary>
    public SpriteDataSourceReference[] excludeList { get; init; } = [];

    public Action? onInteractable { get; init; }
    public Action? onNotInteractable { get; init; }

    /// <summary>Called after every icon that was added or removed.</summary>
    public Action? OnDisplayChanged { get; init; }

    UIObject Root => (UIObject)Object;
    PoolProvider<GameplayIconBase> EffectIcons => effectIcons ??= new(Root, createIcon);

    PoolProvider<GameplayIconBase> ChallengeIcons =>
        challengeIcons ??= new(Root, static () => new ChallengeIcon());

    /// <summary>
    /// Creates the icons that the coming shop day begins with, and those of the challenges that it may begin, with
    /// their pictures, before the element is first shown.
    /// </summary>
    public void Prepare()
    {
        if (IsRunning) return;

        var challenges = CMSManager.GetAtomsOfType<Challenge>()
            .Where(static challenge => !challenge.IsCompleted)
            .Where(static challenge => challenge.location is null || challenge.location == Location.Template);
        foreach (var source in GameplayEffect.activeEffects.Concat<ISpriteDataSource>(challenges))
        {
            if (CanDisplay(source)) GetPool(source).Get().SetPictures(source);
        }

        EffectIcons.HideAll();
        ChallengeIcons.HideAll();
    }

    protected override void OnEnabled()
    {
        GameplayEffect.startedEffect += AddDisplay;
        GameplayEffect.stoppedEffect += Remove;
        Challenge.onChallengeStartedTesting += AddDisplay;
        Challenge.onChallengeStoppedTesting += Remove;
        foreach (var effect in GameplayEffect.activeEffects) AddDisplay(effect);
        foreach (var challenge in ChallengeData.Instance.activeChallenges)
        {
            if (challenge.IsTesting) AddDisplay(challenge);
        }

        areItemsInteractable.Setup(UpdateInteractibility);
    }

    protected override void OnDisabled()
    {
        GameplayEffect.startedEffect -= AddDisplay;
        GameplayEffect.stoppedEffect -= Remove;
        Challenge.onChallengeStartedTesting -= AddDisplay;
        Challenge.onChallengeStoppedTesting -= Remove;
        areItemsInteractable.Dispose();
        foreach (var source in displayedIcons.Keys.ToArray()) Remove(source);
    }

    bool CanDisplay(ISpriteDataSource source) =>
        source.GetData().displayType == type && !Array.Exists(excludeList, excluded => excluded.Get() == source);

    PoolProvider<GameplayIconBase> GetPool(ISpriteDataSource source) =>
        source is Challenge ? ChallengeIcons : EffectIcons;

    void AddDisplay(ISpriteDataSource source)
    {
        if (!CanDisplay(source) || displayedIcons.ContainsKey(source)) return;

        int priority = source.GetData().priority;
        var icon = GetPool(source).Get();
        icon.SiblingIndex = displayedIcons.Keys.Count(other => other.GetData().priority > priority);
        icon.Init(source, locked: !areItemsInteractable.Evaluate());
        displayedIcons.Add(source, icon);

        if (displayedIcons.Count == 1 && fadeCanvasGroup) Root.FadeIn(FadeSeconds);
        OnDisplayChanged?.Invoke();
    }

    void Remove(ISpriteDataSource source)
    {
        if (!displayedIcons.Remove(source, out var icon)) return;

        icon.Disable();
        icon.SiblingIndex = Root.Children.Count;        // behind those that are shown
        if (displayedIcons.Count == 0 && fadeCanvasGroup) Root.FadeOut(FadeSeconds, turnOffAfter: false);
        OnDisplayChanged?.Invoke();
    }

    void UpdateInteractibility(bool interactable)
    {
        foreach (var icon in displayedIcons.Values.OfType<GameplayIcon>())
            icon.gameplayActionInspector?.SetLocked(!interactable);

        (interactable ? onInteractable : onNotInteractable)?.Invoke();
    }
}
