using Engine;

namespace Game;

/// <summary>
/// A component that fills its UI element with one icon for each running gameplay effect of one display type, those of
/// the highest priority first. The element fades in with the first icon, and out with the last.
/// </summary>
/// <param name="createIcon">Creates an icon. Icons are reused.</param>
public sealed class GameplayEffectDisplayManager(
    GameplayEffect.DisplayType type, Func<GameplayIconBase> createIcon) : Component
{
    const float FadeSeconds = 0.25f;

    readonly Dictionary<ISpriteDataSource, GameplayIconBase> displayedIcons = [];
    PoolProvider<GameplayIconBase>? pool;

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
    PoolProvider<GameplayIconBase> Pool => pool ??= new(Root, createIcon);

    /// <summary>
    /// Creates the icons that running gameplay effects need, with their pictures, before the element is first shown.
    /// </summary>
    public void Prepare()
    {
        if (IsRunning) return;

        foreach (var effect in GameplayEffect.activeEffects)
        {
            if (CanDisplay(effect)) Pool.Get().SetPictures(effect);
        }

        Pool.HideAll();
    }

    protected override void OnEnabled()
    {
        GameplayEffect.startedEffect += AddDisplay;
        GameplayEffect.stoppedEffect += Remove;
        foreach (var effect in GameplayEffect.activeEffects) AddDisplay(effect);
        areItemsInteractable.Setup(UpdateInteractibility);
    }

    protected override void OnDisabled()
    {
        GameplayEffect.startedEffect -= AddDisplay;
        GameplayEffect.stoppedEffect -= Remove;
        areItemsInteractable.Dispose();
        foreach (var source in displayedIcons.Keys.ToArray()) Remove(source);
    }

    bool CanDisplay(ISpriteDataSource source) =>
        source.GetData().displayType == type && !Array.Exists(excludeList, excluded => excluded.Get() == source);

    void AddDisplay(ISpriteDataSource source)
    {
        if (!CanDisplay(source) || displayedIcons.ContainsKey(source)) return;

        int priority = source.GetData().priority;
        var icon = Pool.Get();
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
