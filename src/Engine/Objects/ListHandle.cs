namespace Engine;

/// <summary>
/// A handle to a list item, which removes the item in constant time from every list that shares the handle, even during
/// iteration.
/// </summary>
sealed class ListHandle<T>(T item) where T : class
{
    /// <summary>The list item that this removal handle refers to, or null once the item has been removed.</summary>
    public T? Item { get; private set; } = item;

    public void Remove() => Item = null;
}
