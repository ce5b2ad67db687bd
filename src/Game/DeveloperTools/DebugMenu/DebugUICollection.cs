namespace Game;

/// <summary>What a display needs to know of an entry with a list, whatever the list holds.</summary>
public interface IDebugUICollection
{
    string CurrentName { get; }
    int CurrentIndex { get; }

    /// <summary>Chooses the first item.</summary>
    void Reset();

    /// <summary>Chooses the next item, or the first one after the last.</summary>
    void Next();

    /// <summary>Chooses the previous item, or the last one before the first.</summary>
    void Previous();

    /// <summary>Chooses an item. Numbers beyond the end wrap around, and negative ones choose the last item.</summary>
    void SetCurrent(int index);

    /// <summary>The names of all items, in order.</summary>
    IReadOnlyList<string> GetDisplayNames();

    /// <summary>Whether a choice acts at once, without a button.</summary>
    bool IsAutoApply { get; }
}

/// <summary>An entry of the debug menu with a list from which one item is chosen.</summary>
public class DebugUICollection<T> : DebugUIEntryInput<T>, IDebugUICollection
{
    IReadOnlyList<T> _list = [];
    IReadOnlyList<string> _entryNames = [];

    /// <summary>The chosen item.</summary>
    public override T Value => _list[CurrentIndex];

    public string CurrentName => _entryNames[CurrentIndex];
    public int CurrentIndex { get; private set; }
    public bool IsAutoApply => autoApply;

    /// <summary>Replaces the items. The index of the chosen one stays, and open menus keep the old names.</summary>
    public void SetList(IReadOnlyList<T> list, IReadOnlyList<string> names)
    {
        _list = list;
        _entryNames = names;
    }

    /// <inheritdoc cref="SetList(IReadOnlyList{T}, IReadOnlyList{string})"/>
    public void SetList(IReadOnlyList<T> list, Func<T, string> getName) => SetList(list, [.. list.Select(getName)]);

    public IReadOnlyList<string> GetDisplayNames() => _entryNames;

    public void Reset() => SetCurrent(0);
    public void Next() => SetCurrent(CurrentIndex + 1);
    public void Previous() => SetCurrent(CurrentIndex - 1);

    public void SetCurrent(int index)
    {
        if (index < 0) index = _list.Count - 1;
        CurrentIndex = _list.Count > 0 ? index % _list.Count : index;
        OnValueChanged();
    }

    /// <summary>Applies the chosen item. Does nothing if the list is empty.</summary>
    public override void Apply()
    {
        if (_list.Count > 0) base.Apply();
    }
}
