using Engine;

namespace Framework;

/// <summary>
/// An object pool for scene objects of one template under one parent, such as the rows of a list. An inactive object
/// counts as free.
/// </summary>
public sealed class PoolProvider<T>(SceneObject root, Func<T> template) where T : SceneObject
{
    readonly List<T> items = [];

    /// <summary>Activates and returns a free object of the pool, creating one if none is free.</summary>
    public T Get()
    {
        var item = GetWhere(static item => !item.Active);
        item.Active = true;
        return item;
    }

    /// <summary>Returns the first pooled object that passes a test, or else a new, inactive one.</summary>
    public T GetWhere(Predicate<T> match)
    {
        RemoveDestroyed();
        return items.Find(match) ?? CreateItem();
    }

    /// <summary>
    /// Deactivates all pooled objects and returns a number of them. The caller activates those it uses.
    /// </summary>
    public IReadOnlyList<T> GetAmountAndReset(int amount)
    {
        HideAll();
        while (items.Count < amount) CreateItem();
        return items[..amount];
    }

    /// <summary>Deactivates all pooled objects, which makes them free.</summary>
    public void HideAll()
    {
        RemoveDestroyed();
        foreach (var item in items) item.Active = false;
    }

    void RemoveDestroyed() => items.RemoveAll(static item => item.IsDestroyed);

    T CreateItem()
    {
        var item = template();
        item.Active = false;
        items.Add(item);
        root.Add(item);
        return item;
    }
}
