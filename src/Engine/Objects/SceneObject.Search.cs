namespace Engine;

// Searching the hierarchy. A search by type matches both components and the scene objects themselves.
public partial class SceneObject
{
    /// <summary>Returns this object if it is a T, otherwise its first component of type T, or null.</summary>
    public T? Get<T>() where T : class
    {
        if (this is T self) return self;
        foreach (var component in components)
        {
            if (component is T match) return match;
        }
        return null;
    }

    /// <summary>Returns the nearest object or component of type T on this object or its ancestors, or null.</summary>
    public T? GetInParents<T>() where T : class => Get<T>() ?? Parent?.GetInParents<T>();

    /// <summary>
    /// Returns the first object or component of type T on this object or its descendants, or null. Searches depth
    /// first and includes inactive objects.
    /// </summary>
    public T? GetInChildren<T>() where T : class
    {
        if (Get<T>() is { } own) return own;
        foreach (var child in children)
        {
            if (child.GetInChildren<T>() is { } match) return match;
        }
        return null;
    }

    /// <summary>Returns a new list of all objects and components of type T in this subtree, depth first.</summary>
    /// <param name="activeOnly">True to skip inactive objects and disabled components.</param>
    public List<T> GetAll<T>(bool activeOnly = false) where T : class
    {
        var matches = new List<T>();
        Collect(matches, activeOnly);
        return matches;
    }

    /// <summary>Returns the first object with the given name in this subtree, depth first, or null.</summary>
    public SceneObject? Find(string name, bool activeOnly = false)
    {
        if (activeOnly && !active) return null;
        if (Name == name) return this;

        foreach (var child in children)
        {
            if (child.Find(name, activeOnly) is { } match) return match;
        }
        return null;
    }

    /// <summary>
    /// Returns the first object with the given name in this subtree or, if there is none, in that of the nearest
    /// ancestor that has one. Null if the whole tree has none.
    /// </summary>
    public SceneObject? FindNearest(string name) => Find(name) ?? Parent?.FindNearest(name);

    /// <summary>
    /// Returns all objects with the given name in this subtree or, if there are none, in that of the nearest ancestor
    /// that has some.
    /// </summary>
    public List<SceneObject> FindAllNearest(string name)
    {
        var named = GetAll<SceneObject>().FindAll(found => found.Name == name);
        return named.Count > 0 || Parent is null ? named : Parent.FindAllNearest(name);
    }

    /// <summary>Appends all objects and components of type T in this subtree to a list, depth first.</summary>
    internal void Collect<T>(List<T> matches, bool activeOnly) where T : class
    {
        if (activeOnly && !active) return;

        if (this is T self) matches.Add(self);
        foreach (var component in components)
        {
            if (component is T match && (component.Enabled || !activeOnly)) matches.Add(match);
        }
        foreach (var child in children) child.Collect(matches, activeOnly);
    }
}
