using System.Diagnostics.CodeAnalysis;
using Engine;

namespace Framework;

/// <summary>The purposes of the UI bubbles that stick to a point of the world. Each has a pool of its own.</summary>
public enum LocalDialogBubbleType { Dialog, Interactability, LocationButton, ArrowText }

/// <summary>
/// A UI layer that fills the canvas and lends out the bubbles of one type. Code in the world asks for a bubble by its
/// type, without knowing on which screen the pool is.
/// </summary>
public sealed class LocalBubblePool : UIObject
{
    static readonly Dictionary<LocalDialogBubbleType, LocalBubblePool> _localBubblePools = [];

    readonly Func<LocalBubbleDisplay> displayTemplate;
    readonly Queue<LocalBubbleDisplay> availableDisplays = [];
    readonly List<LocalBubbleDisplay> activeDisplays = [];

    /// <param name="displayTemplate">Builds a new bubble when none is free.</param>
    public LocalBubblePool(LocalDialogBubbleType bubbleType, Func<LocalBubbleDisplay> displayTemplate)
        : base($"{bubbleType} bubbles")
    {
        this.displayTemplate = displayTemplate;
        Anchor = Anchors.Fill;
        Add(new Registration(this, bubbleType));
    }

    /// <summary>Whether nearer bubbles are drawn over further ones. Otherwise newer ones are on top.</summary>
    public bool sortByDistance { get; init; }

    /// <summary>The bubbles that are lent out, oldest first.</summary>
    public IReadOnlyList<LocalBubbleDisplay> ActiveDisplays => activeDisplays;

    /// <summary>Finds the pool of a bubble type. Returns false if no screen has one.</summary>
    public static bool TryGetPool(LocalDialogBubbleType type, [NotNullWhen(true)] out LocalBubblePool? pool) =>
        _localBubblePools.TryGetValue(type, out pool);

    /// <summary>Shows a bubble of a type at a point. Returns null if there is no pool of that type.</summary>
    public static LocalBubbleDisplay? Get(
        IViewportPositionProvider position, LocalDialogBubbleType type, float scale = 1) =>
        TryGetPool(type, out var pool) ? pool.Lend(position, scale) : null;

    /// <summary>Hides a bubble and gives it back to its pool. Does nothing if it is not lent out.</summary>
    /// <param name="stopFollowing">True to leave the bubble where it is during its closing animation.</param>
    public static void Return(LocalBubbleDisplay display, bool stopFollowing = false) =>
        (display.Parent as LocalBubblePool)?.TakeBack(display, stopFollowing);

    /// <summary>Builds hidden bubbles until the pool has the given number, so that none is built during play.</summary>
    public void Prewarm(int count)
    {
        while (Children.Count < count) availableDisplays.Enqueue(Add(displayTemplate()));
    }

    /// <summary>Destroys all bubbles of the pool, lent out or not.</summary>
    public void Clear()
    {
        ClearChildren();
        availableDisplays.Clear();
        activeDisplays.Clear();
    }

    static float GetDepth(SceneObject child) =>
        child is LocalBubbleDisplay { PositionProvider: { } position } && position.IsValid()
            ? position.GetPosition().Z
            : float.MaxValue;

    LocalBubbleDisplay Lend(IViewportPositionProvider position, float scale)
    {
        if (!availableDisplays.TryDequeue(out var display)) display = Add(displayTemplate());

        activeDisplays.Add(display);
        display.LocalScale = new(scale);
        display.PositionProvider = position;
        display.SiblingIndex = Children.Count;
        if (sortByDistance) AddSortedChild(display, GetDepth);

        display.Enable();
        return display;
    }

    void TakeBack(LocalBubbleDisplay display, bool stopFollowing)
    {
        if (activeDisplays.Remove(display)) display.Hide(() => availableDisplays.Enqueue(display), stopFollowing);
    }

    /// <summary>Lists a pool under its bubble type for as long as the pool exists.</summary>
    sealed class Registration(LocalBubblePool pool, LocalDialogBubbleType type) : Component
    {
        protected override void OnCreated() => _localBubblePools[type] = pool;

        protected override void OnDestroyed()
        {
            if (_localBubblePools.GetValueOrDefault(type) == pool) _localBubblePools.Remove(type);
        }
    }
}
