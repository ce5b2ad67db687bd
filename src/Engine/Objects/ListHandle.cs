namespace Engine;

/// <summary>A list handle: removes an item from every iteration-safe list that holds it, in constant time.</summary>
sealed class ListHandle<T>(T item) where T : class
{
    /// <summary>The item that the handle refers to, or null once it has been removed.</summary>
    public T? Item { get; private set; } = item;

    public void Remove() => Item = null;
}
