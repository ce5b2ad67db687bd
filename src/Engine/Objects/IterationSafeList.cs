using System.Collections;

namespace Engine;

/// <summary>
/// An ordered list that can be modified during <see cref="ForEach"/>. Removed items are skipped at once, and added
/// items are first visited by the next iteration.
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
        iterationDepth++;
        bool hasRemovedItems = false;
        for (int i = 0, initialCount = handles.Count; i < initialCount && i < handles.Count; i++)
        {
            if (handles[i].Item is { } item) Log.Guard(item, action);
            else hasRemovedItems = true;
        }
        iterationDepth--;

        if (hasRemovedItems && iterationDepth == 0) handles.RemoveAll(static handle => handle.Item is null);
    }

    /// <summary>Removes all items from the list, which also ends any iteration in progress.</summary>
    public void Clear() => handles.Clear();

    public IEnumerator<T> GetEnumerator() => handles.Select(handle => handle.Item).OfType<T>().GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
