using Engine;

namespace Game;

/// <summary>
/// Things of one kind under one parent, used again instead of made anew: rows of a list, icons, puffs of smoke. One that is
/// switched off is free.
/// </summary>
public sealed class PoolProvider<T>(SceneObject root, Func<T> template) where T : SceneObject
{
    readonly List<T> items = [];

    /// <summary>One that nobody uses, switched on.</summary>
    public T Get()
    {
        var item = GetWhere(static item => !item.Active);
        item.Active = true;
        return item;
    }

    /// <summary>The first that fits, or a new one.</summary>
    public T GetWhere(Predicate<T> fits)
    {
        items.RemoveAll(static item => item.IsDestroyed);
        return items.Find(fits) ?? Make();
    }

    /// <summary>Switches all off and gives back as many as asked for: whoever fills one switches it on.</summary>
    public IReadOnlyList<T> GetAmountAndReset(int amount)
    {
        HideAll();
        while (items.Count < amount) Make();
        return items[..amount];
    }

    public void HideAll()
    {
        items.RemoveAll(static item => item.IsDestroyed);
        foreach (var item in items) item.Active = false;
    }

    T Make()
    {
        var item = template();
        item.Active = false;
        items.Add(item);
        root.Add(item);
        return item;
    }
}
