namespace Engine;

/// <summary>
/// An object that is reused instead of becoming garbage. Take one with <see cref="Get"/> and give it back with
/// <see cref="Release"/>, after which nothing may use it. For the main thread only.
/// </summary>
public interface IPoolable
{
    /// <summary>The released objects of each class, oldest first.</summary>
    private static readonly Dictionary<Type, Queue<IPoolable>> queue = [];

    /// <summary>Returns a released object of a class, or a new one if there is none.</summary>
    static T Get<T>() where T : IPoolable, new()
    {
        bool isReused = queue.TryGetValue(typeof(T), out var released) && released.Count > 0;
        var item = isReused ? (T)released!.Dequeue() : new();
        item.OnGet();
        return item;
    }

    /// <summary>Keeps an object that is no longer needed for the next one who asks for its class.</summary>
    static void Release(IPoolable item)
    {
        item.OnPreRelease();
        if (!queue.TryGetValue(item.GetType(), out var released)) queue[item.GetType()] = released = new();
        released.Enqueue(item);
    }

    /// <summary>Called when the object is handed out, also when it is new.</summary>
    void OnGet() { }

    /// <summary>Called when the object is given back: the place to drop what it refers to.</summary>
    void OnPreRelease() { }
}
