using System.Collections;
using System.Collections.Concurrent;
using Engine;

namespace Game;

/// <summary>The pool of <see cref="InsertionSortedHashSet{T}"/>.</summary>
public static class InsertionSortedHashSet
{
    [OutlivesRestart("the pooled sets are empty")]
    static readonly ConcurrentDictionary<Type, Stack<object>> pools = [];

    /// <summary>Takes an empty set from the pool. Disposing the set returns it. Main thread only.</summary>
    public static InsertionSortedHashSet<T> Get<T>()
    {
        var pool = pools.GetOrAdd(typeof(T), static _ => []);
        var set = pool.TryPop(out object? pooled) ? (InsertionSortedHashSet<T>)pooled : new();
        set.Pool = pool;
        return set;
    }
}

/// <summary>A hash set that enumerates its entries in the order in which they were added.</summary>
public sealed class InsertionSortedHashSet<T> : ICollection<T>, IDisposable
{
    readonly HashSet<T> hashSet = [];
    readonly List<T> list = [];

    public int Count => list.Count;

    bool ICollection<T>.IsReadOnly => false;

    /// <summary>The pool to which the set is to return, or null while it is not on loan.</summary>
    internal Stack<object>? Pool { get; set; }

    /// <summary>Appends an entry and returns true, unless the set holds it already.</summary>
    public bool TryInsert(T entry)
    {
        if (!hashSet.Add(entry)) return false;

        list.Add(entry);
        return true;
    }

    public bool Contains(T item) => hashSet.Contains(item);
    public bool Remove(T item) => hashSet.Remove(item) && list.Remove(item);

    public void Clear()
    {
        hashSet.Clear();
        list.Clear();
    }

    /// <summary>Empties the set and, if it came from the pool, returns it there once.</summary>
    public void Dispose()
    {
        Clear();
        Pool?.Push(this);
        Pool = null;
    }

    public List<T>.Enumerator GetEnumerator() => list.GetEnumerator();

    void ICollection<T>.Add(T item) => TryInsert(item);
    void ICollection<T>.CopyTo(T[] array, int arrayIndex) => list.CopyTo(array, arrayIndex);
    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
