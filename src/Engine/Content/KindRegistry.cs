using System.Reflection;

namespace Engine;

/// <summary>
/// The classes that content may name. Each family (an abstract class) has names of its own, so a condition and an
/// asset may both be called "LocationState". Nothing outside the given assembly can be created from a file, and nothing that
/// needs something to be created with.
/// </summary>
public sealed class KindRegistry(Assembly assembly)
{
    readonly Type[] concrete = assembly.GetTypes().Where(type => type is { IsAbstract: false, IsClass: true }).ToArray();
    readonly Dictionary<Type, Dictionary<string, Type>> families = [];

    /// <summary>By their names.</summary>
    public IReadOnlyDictionary<string, Type> GetKinds(Type family)
    {
        if (!families.TryGetValue(family, out var kinds))
            families[family] = kinds = concrete.Where(type => family.IsAssignableFrom(type) && type.GetConstructor([]) is not null).ToDictionary(NameOf);
        return kinds;
    }

    public Type Find(Type family, string kind)
    {
        if (kind == "") throw ContentError.Missing(".kind");
        var kinds = GetKinds(family);
        return kinds.GetValueOrDefault(kind) ?? throw new ContentError($"there is no {family.Name} of kind '{kind}'{Spelling.Suggest(kind, kinds.Keys)}");
    }

    /// <summary>What a type converts from implicitly. An interface has no conversions of its own: its kinds lend it theirs.</summary>
    public Dictionary<Type, MethodInfo> GetImplicitConversions(Type type)
    {
        var conversions = new Dictionary<Type, MethodInfo>();
        foreach (var kind in type.IsInterface ? concrete.Where(type.IsAssignableFrom) : [type])
            foreach (MethodInfo conversion in kind.GetMember("op_Implicit"))
                if (type.IsAssignableFrom(conversion.ReturnType)) conversions.TryAdd(conversion.GetParameters()[0].ParameterType, conversion);
        return conversions;
    }

    public static string NameOf(Type type) => type.GetCustomAttribute<KindAttribute>()?.Name ?? type.Name;
}
