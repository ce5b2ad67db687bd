using System.Reflection;
using Engine;

namespace Framework;

/// <summary>
/// Translates between the classes of persistent objects and the type names in saves. A generic class takes one asset
/// class as its argument and is named like "Newable&lt;Challenge&gt;". A save can name no other classes than these.
/// </summary>
public static class SaveableTypes
{
    static readonly Lazy<ILookup<string, Type>> typesByName = new(FindTypes);

    /// <summary>Returns the type name of a persistent class. Throws if a save could not be read back by it.</summary>
    public static string GetName(Type type)
    {
        string name = NameWithoutArguments(type);
        if (type.IsGenericType) name += $"<{KindRegistry.NameOf(type.GenericTypeArguments[0])}>";

        return Find(name) == type ? name : throw new NotSupportedException($"{type} cannot be saved as '{name}'.");
    }

    /// <summary>Returns the persistent class with a type name, or null if there is none.</summary>
    public static Type? Find(string name)
    {
        if (name.Split('<') is not [var outer, [.. var argument, '>']]) return Find<Saveable>(name, isGeneric: false);

        var definition = Find<Saveable>(outer, isGeneric: true);
        var asset = Find<Asset>(argument, isGeneric: false);
        return asset is null ? null : definition?.MakeGenericType(asset);
    }

    static Type? Find<TBase>(string name, bool isGeneric) => typesByName.Value[name]
        .FirstOrDefault(type => type.IsSubclassOf(typeof(TBase)) && type.IsGenericTypeDefinition == isGeneric);

    static string NameWithoutArguments(Type type) => KindRegistry.NameOf(type).Split('`')[0];

    static ILookup<string, Type> FindTypes() => AppDomain.CurrentDomain.GetAssemblies()
        .Where(IsOrUsesGame)
        .SelectMany(static assembly => assembly.GetTypes())
        .Where(static type => type.IsSubclassOf(typeof(Saveable)) || type.IsSubclassOf(typeof(Asset)))
        .ToLookup(NameWithoutArguments);

    static bool IsOrUsesGame(Assembly assembly)
    {
        var game = typeof(Saveable).Assembly;
        return assembly == game || assembly.GetReferencedAssemblies().Any(name => name.FullName == game.FullName);
    }
}
