using System.Text.Json.Serialization;
using Engine;

namespace Framework;

/// <summary>
/// A saved list of distinct assets in the order in which they were added. Assets that no longer exist are left out
/// when the list is loaded.
/// </summary>
public sealed class LoadableList<T> : IJsonOnDeserialized where T : Asset
{
    [JsonInclude, JsonPropertyName("paths")] List<T> items = [];
    readonly HashSet<T> members = [];

    public int Count => items.Count;
    public T this[int index] => items[index];

    /// <summary>The assets as a read-only list, for queries. A plain <c>foreach</c> does not need it.</summary>
    public IReadOnlyList<T> Items => items;

    /// <summary>Lets content write the list as a plain list of asset names.</summary>
    public static implicit operator LoadableList<T>(T[] assets)
    {
        var list = new LoadableList<T>();
        list.AddRange(assets);
        return list;
    }

    public bool Contains(T item) => members.Contains(item);

    public void Add(T? item)
    {
        if (item is not null && members.Add(item)) items.Add(item);
    }

    public void AddRange(IEnumerable<T> range)
    {
        foreach (var item in range) Add(item);
    }

    public bool Remove(T item) => members.Remove(item) && items.Remove(item);

    public void Clear()
    {
        items.Clear();
        members.Clear();
    }

    public List<T>.Enumerator GetEnumerator() => items.GetEnumerator();

    void IJsonOnDeserialized.OnDeserialized() => items.RemoveAll(item => item is null || !members.Add(item));
}
