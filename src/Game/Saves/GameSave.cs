namespace Game;

/// <summary>One run of the game as it is saved: its lasting objects, one of each kind.</summary>
public sealed class GameSave
{
    readonly Dictionary<Type, Saveable> objects = [];

    /// <summary>The run that is being played.</summary>
    public static GameSave? Instance { get; set; }

    public bool Holds<T>() where T : Saveable => objects.ContainsKey(typeof(T));

    public T GetOrAddSavable<T>() where T : Saveable, new()
    {
        if (objects.TryGetValue(typeof(T), out var found)) return (T)found;
        var added = new T();
        objects[typeof(T)] = added;
        added.OnPreLoad();
        added.OnPostLoad();
        return added;
    }

    public void Dispose()
    {
        foreach (var saveable in objects.Values) saveable.OnPreDispose();
        objects.Clear();
    }
}
