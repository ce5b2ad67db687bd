using Engine;
using Framework;

namespace Game;

/// <summary>
/// A component that fills its UI element with one icon for each running gameplay effect of one display type, those of
/// the highest priority first. Others can add icons of their own. The element fades in with the first icon, and out with
/// the last.
/// </summary>
/// <param name="createIcon">Creates the icon of a gameplay effect. Icons are reused.</param>
public sealed class GameplayEffectDisplayManager(
    GameplayEffect.DisplayType type, Func<GameplayIconBase> createIcon) : Component
{
    const float FadeSeconds = 0.25f;

    readonly Dictionary<ISpriteDataSource, GameplayIconBase> displayedIcons = [];
    PoolProvider<GameplayIconBase>? effectIcons;

    /// <summary>Raised by <see cref="Prepare"/>, for those who add icons of their own.</summary>
    public event Action? OnPreparing;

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

    /// <summary>
    /// Creates the icons that the coming shop day begins with, with their pictures, before the element is first shown.
    /// </summary>
    public void Prepare()
    {
        if (IsRunning) return;

        PrepareIcons(GameplayEffect.activeEffects, EffectIcons);
        OnPreparing?.Invoke();
    }

    /// <summary>Creates hidden icons with the pictures of what the element may have to show.</summary>
    public void PrepareIcons(IEnumerable<ISpriteDataSource> sources, PoolProvider<GameplayIconBase> icons)
    {
        foreach (var source in sources.Where(CanDisplay)) icons.Get().SetPictures(source);
        icons.HideAll();
    }

    /// <summary>Adds an icon for something, unless it has one or is of another display type.</summary>
    /// <param name="icons">Where the icon comes from. They are children of the element.</param>
    public void AddDisplay(ISpriteDataSource source, PoolProvider<GameplayIconBase> icons)
    {
        if (!CanDisplay(source) || displayedIcons.ContainsKey(source)) return;

        int priority = source.GetData().priority;
        var icon = icons.Get();
        icon.SiblingIndex = displayedIcons.Keys.Count(other => other.GetData().priority > priority);
        icon.Init(source, locked: !areItemsInteractable.Evaluate());
        displayedIcons.Add(source, icon);

        if (displayedIcons.Count == 1 && fadeCanvasGroup) Root.FadeIn(FadeSeconds);
        OnDisplayChanged?.Invoke();
    }

    /// <summary>Removes the icon of something, if it has one.</summary>
    public void Remove(ISpriteDataSource source)
    {
        if (!displayedIcons.Remove(source, out var icon)) return;

        icon.Disable();
        icon.SiblingIndex = Root.Children.Count;        // behind those that are shown
        if (displayedIcons.Count == 0 && fadeCanvasGroup) Root.FadeOut(FadeSeconds, turnOffAfter: false);
        OnDisplayChanged?.Invoke();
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

    void AddDisplay(GameplayEffect effect) => AddDisplay(effect, EffectIcons);

    void UpdateInteractibility(bool interactable)
    {
        foreach (var icon in displayedIcons.Values.OfType<GameplayIcon>())
            icon.gameplayActionInspector?.SetLocked(!interactable);

        (interactable ? onInteractable : onNotInteractable)?.Invoke();
    }
}
