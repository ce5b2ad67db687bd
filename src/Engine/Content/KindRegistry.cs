using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// Maps the type names ("kinds") in JSON content files to C# classes. Each abstract class or interface has its own set
/// of names, so a condition and an asset may both be called "LocationState". A file can only create classes of the
/// given assemblies, and the engine's own assets and components for content. They must not be private, and need a
/// public parameterless constructor.
/// </summary>
public sealed class KindRegistry(params Assembly[] assemblies)
{
    readonly Type[] concreteClasses =
    [
        .. assemblies.SelectMany(static assembly => assembly.GetTypes())
            .Union(typeof(Asset).Assembly.GetTypes().Where(static type =>
                type.IsAssignableTo(typeof(Asset)) || type.IsAssignableTo(typeof(IContentComponent))))
            .Where(type => type.IsClass && !type.IsAbstract && !type.IsNestedPrivate),
    ];
    readonly ConcurrentDictionary<Type, Dictionary<string, Type>> kindsByFamily = [];

    /// <summary>Returns the type name by which JSON content files refer to a C# class.</summary>
    public static string NameOf(Type type) => type.GetCustomAttribute<KindAttribute>()?.Name ?? type.Name;

    /// <summary>
    /// Returns what error messages call the objects of a base class or interface: its name, without the "I" of an
    /// interface.
    /// </summary>
    public static string DescribeFamily(Type family) => family.IsInterface ? family.Name[1..] : family.Name;

    /// <summary>
    /// Returns the concrete classes of a base class or interface that content files can create, keyed by the type name
    /// that the files use.
    /// </summary>
    public IReadOnlyDictionary<string, Type> GetKinds(Type family) => kindsByFamily.GetOrAdd(family, FindKinds);

    /// <summary>
    /// Returns the concrete class of a base class or interface that a type name in a content file selects.
    /// </summary>
    /// <exception cref="ContentError">The name is empty or unknown.</exception>
    public Type Find(Type family, string kind)
    {
        if (kind == "") throw ContentError.Missing(".kind");

        var kinds = GetKinds(family);
        if (kinds.TryGetValue(kind, out var type)) return type;

        string hint = Spelling.Suggest(kind, kinds.Keys);
        throw new ContentError($"there is no {DescribeFamily(family)} of kind '{kind}'{hint}");
    }

    /// <summary>
    /// Returns the implicit conversion operators that produce a type, keyed by source type. An interface cannot
    /// declare any, so it gets those of the classes that implement it.
    /// </summary>
    public Dictionary<Type, MethodInfo> GetImplicitConversions(Type type)
    {
        var conversions = new Dictionary<Type, MethodInfo>();
        var declaringTypes = type.IsInterface ? concreteClasses.Where(type.IsAssignableFrom) : [type];
        foreach (var declaringType in declaringTypes)
        {
            foreach (MethodInfo conversion in declaringType.GetMember("op_Implicit"))
            {
                if (type.IsAssignableFrom(conversion.ReturnType))
                    conversions.TryAdd(conversion.GetParameters()[0].ParameterType, conversion);
            }
        }
        return conversions;
    }

    Dictionary<string, Type> FindKinds(Type family) => concreteClasses
        .Where(type => family.IsAssignableFrom(type) && type.GetConstructor([]) is not null)
        .ToDictionary(NameOf);
}
