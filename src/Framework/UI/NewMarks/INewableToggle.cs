using Engine;

namespace Framework;

/// <summary>
/// Base class of the components that show and hide a "new" badge through two callbacks. Put one on an object that stays
/// active, not on the badge itself: it listens only while it is enabled.
/// </summary>
public abstract class INewableToggle<T> : Component where T : Asset, INewable<T>
{
    Newable<T>? store;          // null while not listening
    bool? shownNewness;

    /// <summary>Called when the badge is to appear.</summary>
    public Action? onNew { get; init; }

    /// <summary>Called when the badge is to disappear, and at set-up if there is no mark.</summary>
    public Action? onNotNew { get; init; }

    /// <summary>The asset whose mark the badge shows, or null if it shows that of several or of none.</summary>
    public T? Source { get; private set; }

    /// <summary>Points the badge at an asset. The component remembers it while it is disabled.</summary>
    public void Setup(T? source)
    {
        Source = source;
        shownNewness = null;
        if (store is not null) AdjustNewness(IsAnyNew(store));
    }

    /// <summary>Clears the mark that the badge shows, as when the player has looked at the thing.</summary>
    public void MarkThisAsNotNew() => Source?.Remove();

    /// <summary>Returns whether the badge is to show. By default that is while its own asset is marked.</summary>
    protected virtual bool IsAnyNew(Newable<T> marks) => Source is not null && marks.IsNew(Source);

    /// <summary>Calls the callback for a state, unless the badge shows that state already.</summary>
    protected virtual void AdjustNewness(bool isNew)
    {
        if (isNew == shownNewness) return;

        shownNewness = isNew;
        (isNew ? onNew : onNotNew)?.Invoke();
    }

    protected override void OnEnabled()
    {
        store = Newable<T>.Instance;
        store.onNewnessChanged += OnNewnessChanged;
        Setup(Source);
    }

    protected override void OnDisabled()
    {
        store?.onNewnessChanged -= OnNewnessChanged;
        store = null;
    }

    void OnNewnessChanged(T changed)
    {
        if (store is not null) AdjustNewness(IsAnyNew(store));
    }
}
