namespace Engine;

/// <summary>Finding neighbours by what they are: a component, a kind of object, or an interface either of them has.</summary>
public partial class SceneObject
{
    /// <summary>The first T on this object itself, in the order of its components.</summary>
    public T? Get<T>() where T : class
    {
        if (this is T self) return self;
        foreach (var component in components)
            if (component is T found) return found;
        return null;
    }

    /// <summary>The nearest T on this object or above it.</summary>
    public T? GetInParents<T>() where T : class => Get<T>() ?? Parent?.GetInParents<T>();

    /// <summary>The first T on this object or below it, inactive ones included, parents before children.</summary>
    public T? GetInChildren<T>() where T : class
    {
        if (Get<T>() is { } found) return found;
        foreach (var child in children)
            if (child.GetInChildren<T>() is { } below) return below;
        return null;
    }

    /// <summary>Every T on this object and below it, parents before children: a list of its own, so the tree may change meanwhile.</summary>
    /// <param name="activeOnly">Leaves out what is switched off.</param>
    public List<T> GetAll<T>(bool activeOnly = false) where T : class
    {
        var found = new List<T>();
        Collect(found, activeOnly);
        return found;
    }

    /// <summary>The first object of that name, this one or below it.</summary>
    public SceneObject? Find(string name, bool activeOnly = false)
    {
        if (activeOnly && !active) return null;
        if (Name == name) return this;
        foreach (var child in children)
            if (child.Find(name, activeOnly) is { } found) return found;
        return null;
    }

    internal void Collect<T>(List<T> found, bool activeOnly) where T : class
    {
        if (activeOnly && !active) return;
        if (this is T self) found.Add(self);
        foreach (var component in components)
            if (component is T one && (component.Enabled || !activeOnly)) found.Add(one);
        foreach (var child in children) child.Collect(found, activeOnly);
    }
}
