using Engine;

namespace Framework;

/// <summary>The saved list of the assets of one class that are marked as new to the player.</summary>
public sealed class Newable<T> : SaveableSingleton<Newable<T>> where T : Asset
{
    public LoadableList<T> newEntries = new();

    /// <summary>Raised with an asset when its mark has been set or cleared.</summary>
    public event Action<T>? onNewnessChanged;

    public bool IsNew(T item) => newEntries.Contains(item);

    /// <summary>Marks an asset as new. Does nothing if it is marked already.</summary>
    public void Add(T item)
    {
        if (IsNew(item)) return;

        newEntries.Add(item);
        Announce(item, AssetOccurrenceExtension.OC_NEW);
    }

    /// <summary>Clears an asset's mark. Does nothing if it has none.</summary>
    public void Remove(T item)
    {
        if (newEntries.Remove(item)) Announce(item, AssetOccurrenceExtension.OC_NOT_NEW);
    }

    /// <summary>Clears all marks without telling anybody.</summary>
    public void DisposeThis() => newEntries.Clear();

    void Announce(T item, string occurrence)
    {
        onNewnessChanged.InvokeSafely(item, item);
        (item as IGenericNewable)?.onNewnessChanged.InvokeSafely(item);
        item.SetOccured(occurrence);
    }
}
