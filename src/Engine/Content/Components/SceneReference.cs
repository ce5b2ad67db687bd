namespace Engine;

/// <summary>The name of an object in a scene, as content refers to it.</summary>
/// <param name="Name">Empty for the object of the component that refers to it.</param>
/// <param name="Location">The place of the name in the files, for error messages.</param>
public sealed record SceneReference(string Name, string Location)
{
    /// <summary>
    /// The asset that refers to the object, or null for code. Of several components that fit, it means its own.
    /// </summary>
    internal Asset? Source { get; init; }

    /// <summary>Refers to an object from code.</summary>
    public static implicit operator SceneReference(string name) => new(name, "");

    /// <summary>
    /// Finds the object, or the component of a type that it or something below it has, such as the body of a visitor.
    /// Of several objects with the name, the nearest in the tree counts.
    /// </summary>
    /// <exception cref="ContentError">There is no such object, or it has no such component.</exception>
    internal object Find(Type type, SceneObject from) =>
        (GetObject(from) is { } found ? FindAtOrBelow(found, type) : null) ?? throw CreateError(type, from);

    /// <summary>
    /// Finds all objects that have the name and are nearest together in the tree, or their components of a type.
    /// </summary>
    /// <exception cref="ContentError">There is no such object, or none has such a component.</exception>
    internal object[] FindAll(Type type, SceneObject from)
    {
        var named = Name == "" ? [from] : from.FindAllNearest(Name);
        object[] found = [.. named.Select(one => FindAtOrBelow(one, type)).OfType<object>()];
        return found.Length > 0 ? found : throw CreateError(type, from);
    }

    /// <summary>Finds the object, or its own component of a type. Returns null if there is none.</summary>
    internal object? TryFind(Type type, SceneObject from) => GetObject(from) is { } found ? FindOn(found, type) : null;

    SceneObject? GetObject(SceneObject from) => Name == "" ? from : from.FindNearest(Name);

    object? FindOn(SceneObject found, Type type)
    {
        if (type.IsInstanceOfType(found)) return found;

        var attached = found.Get<ComponentHost>();
        return attached?.Find(type, Source)
            ?? found.Components.FirstOrDefault(type.IsInstanceOfType)
            ?? attached?.Find(type);
    }

    object? FindAtOrBelow(SceneObject found, Type type) =>
        FindOn(found, type)
        ?? found.Children.Select(child => FindAtOrBelow(child, type)).FirstOrDefault(static match => match is not null);

    ContentError CreateError(Type type, SceneObject from) =>
        new($"'{(Name == "" ? from.Name : Name)}' is not there, or has no {type.Name}", Location);
}
