using System.Collections;

namespace Engine;

/// <summary>
/// An ordered list that can be modified while it is iterated. Removed items are skipped at once, and added items are
/// first visited by the next iteration.
/// </summary>
sealed class IterationSafeList<T> : IEnumerable<T> where T : class
{
    readonly List<ListHandle<T>> handles = [];
    int iterationDepth;

    /// <summary>Appends an item to the list and returns the handle that removes it again.</summary>
    public ListHandle<T> Add(T item)
    {
        var handle = new ListHandle<T>(item);
        AddHandle(handle);
        return handle;
    }

    /// <summary>Appends an item to the list by its existing removal handle, which several lists can share.</summary>
    public void AddHandle(ListHandle<T> handle) => handles.Add(handle);

    /// <summary>Removes the last occurrence of an item by linear search. Its handle does so in constant time.</summary>
    public void Remove(T item) => handles.FindLast(handle => item.Equals(handle.Item))?.Remove();

    /// <summary>Calls an action for each item in order. An exception is logged, and the iteration continues.</summary>
    public void ForEach(Action<T> action)
    {
        foreach (var item in this) Log.Guard(item, action);
    }

    /// <summary>
    /// Removes all items from the list, which also ends any iteration in progress. <see cref="StaticState"/> finds it by
    /// its name.
    /// </summary>
    public void Clear() => handles.Clear();

    public Enumerator GetEnumerator() => new(this);

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>Enumerates the list without allocating, and drops its removed items after the last iteration.</summary>
    public struct Enumerator : IEnumerator<T>
    {
        readonly IterationSafeList<T> list;
        readonly int initialCount;
        int next;
        bool hasRemovedItems;

        public Enumerator(IterationSafeList<T> list)
        {
            this.list = list;
            initialCount = list.handles.Count;
            list.iterationDepth++;
        }

        public T Current { get; private set; } = null!;

        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            while (next < initialCount && next < list.handles.Count)
            {
                if (list.handles[next++].Item is { } item)
                {
                    Current = item;
                    return true;
                }
                hasRemovedItems = true;
            }
            return false;
        }

        readonly void IEnumerator.Reset() => throw new NotSupportedException();

        public readonly void Dispose()
        {
            list.iterationDepth--;
            if (hasRemovedItems && list.iterationDepth == 0)
                list.handles.RemoveAll(static handle => handle.Item is null);
        }
    }
}
