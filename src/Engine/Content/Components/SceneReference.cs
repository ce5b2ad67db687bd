namespace Engine;

/// <summary>The name of an object in a scene, as content refers to it.</summary>
/// <param name="Name">Empty for the object of the component that refers to it.</param>
/// <param name="Location">The place of the name in the files, for error messages.</param>
public sealed record SceneReference(string Name, string Location)
{
    /// <summary>
    /// Finds the object, or its component of a type. Of several objects with the name, the nearest in the tree counts.
    /// </summary>
    /// <exception cref="ContentError">There is no such object, or it has no such component.</exception>
    internal object Find(Type type, SceneObject from) => TryFind(type, from)
        ?? throw new ContentError($"'{(Name == "" ? from.Name : Name)}' is not there, or has no {type.Name}", Location);

    /// <summary>Does what <see cref="Find"/> does, but returns null where that would throw.</summary>
    internal object? TryFind(Type type, SceneObject from)
    {
        var found = Name == "" ? from : from.FindNearest(Name);
        if (found is null || type.IsInstanceOfType(found)) return found;

        return found.Components.FirstOrDefault(type.IsInstanceOfType) ?? found.Get<ComponentHost>()?.Find(type);
    }
}
