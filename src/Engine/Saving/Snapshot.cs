using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using Copier = System.Func<object, object>;

namespace Engine;

/// <summary>
/// Makes deep copies of the saved fields of objects, fast enough for a frame. A worker thread can then serialize the
/// copy while the game goes on changing the original. Strings and assets never change, so they are shared.
/// </summary>
public static class Snapshot
{
    const BindingFlags InstanceMembers = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    [OutlivesRestart("classes do not change")]
    static readonly ConcurrentDictionary<Type, Copier?> copierCache = new();

    /// <summary>Copies an object whose fields all keep their values.</summary>
    internal static readonly Copier ShallowCopy =
        typeof(object).GetMethod(nameof(MemberwiseClone), InstanceMembers)!.CreateDelegate<Copier>();

    /// <summary>
    /// Returns a deep copy of an object's saved fields. Its other fields are copied shallowly, except events: a copy
    /// has no listeners, whom it would otherwise keep in memory.
    /// </summary>
    public static T Of<T>(T original) => (T)Copy(original)!;

    static object? Copy(object? original) =>
        original is not null && GetCopier(original.GetType()) is { } copier ? copier(original) : original;

    static Copier? GetCopier(Type type) => copierCache.GetOrAdd(type, CreateCopier);

    /// <summary>Returns the function that copies values of a type, or null if they can be shared.</summary>
    static Copier? CreateCopier(Type type)
    {
        if (IsShared(type)) return null;
        if (type.IsArray) return IsShared(type.GetElementType()!) ? ShallowCopy : CopyArray;

        var definition = type.IsGenericType ? type.GetGenericTypeDefinition() : null;
        if (definition == typeof(List<>)) return BindGenericCopier(nameof(CopyList), type);
        if (definition == typeof(Dictionary<,>)) return BindGenericCopier(nameof(CopyDictionary), type);
        if (type.IsAssignableTo(typeof(IEnumerable)))
        {
            throw new NotSupportedException($"{type} cannot be part of a save: use a list, an array or a dictionary");
        }

        var mutableFields = SaveJson.GetSavedFields(type).Where(static field => !IsShared(field.FieldType)).ToArray();
        var events = GetEvents(type).ToArray();
        return mutableFields.Length + events.Length == 0
            ? ShallowCopy
            : original => CopyFields(original, mutableFields, events);
    }

    /// <summary>Returns the fields of a class and its bases that hold listeners or other delegates.</summary>
    static IEnumerable<FieldInfo> GetEvents(Type type)
    {
        var inherited = type.BaseType is { } baseType ? GetEvents(baseType) : [];
        var own = type.GetFields(InstanceMembers | BindingFlags.DeclaredOnly);
        return inherited.Concat(own.Where(static field => field.FieldType.IsAssignableTo(typeof(Delegate))));
    }

    static Copier BindGenericCopier(string method, Type collection) => typeof(Snapshot)
        .GetMethod(method, BindingFlags.Static | BindingFlags.NonPublic)!
        .MakeGenericMethod(collection.GetGenericArguments())
        .CreateDelegate<Copier>();

    static bool IsShared(Type type)
    {
        if (type.IsPrimitive || type.IsEnum) return true;
        if (type == typeof(string) || type.IsAssignableTo(typeof(Asset))) return true;

        return type.IsValueType && type.GetFields(InstanceMembers).All(static field => IsShared(field.FieldType));
    }

    static object CopyFields(object original, FieldInfo[] mutableFields, FieldInfo[] events)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();        // or a reference cycle would end the process

        object copy = ShallowCopy(original);
        foreach (var field in mutableFields) field.SetValue(copy, Copy(field.GetValue(original)));
        foreach (var field in events) field.SetValue(copy, null);
        return copy;
    }

    static Array CopyArray(object original)
    {
        var copy = (Array)ShallowCopy(original);
        for (int i = 0; i < copy.Length; i++) copy.SetValue(Copy(copy.GetValue(i)), i);
        return copy;
    }

    // Optimised from the first call on, or the JIT would recompile a long loop in the middle of a frame.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static object CopyList<T>(object original)
    {
        var list = (List<T>)original;
        return IsShared(typeof(T)) ? new List<T>(list) : list.ConvertAll(Of);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static object CopyDictionary<TKey, TValue>(object original) where TKey : notnull
    {
        var dictionary = (Dictionary<TKey, TValue>)original;
        if (IsShared(typeof(TValue))) return new Dictionary<TKey, TValue>(dictionary);

        // All values of a sealed class have the same copier, which saves a look-up for each entry.
        var copier = typeof(TValue).IsSealed ? GetCopier(typeof(TValue))! : Of;
        var copy = new Dictionary<TKey, TValue>(dictionary.Count);
        foreach (var (key, value) in dictionary) copy.Add(key, value is null ? value : (TValue)copier(value));
        return copy;
    }
}
