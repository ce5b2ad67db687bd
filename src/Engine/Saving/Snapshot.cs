using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>
/// Copies what a save would write of an object, in a small part of a frame. Turning the copy into text can then take its time
/// on another thread, while the game goes on with the original. Texts and assets never change: they are shared.
/// </summary>
public static class Snapshot
{
    [OutlivesRestart("classes do not change")] static readonly ConcurrentDictionary<Type, Func<object, object>?> copiers = new();
    static readonly Func<object, object> clone =
        typeof(object).GetMethod("MemberwiseClone", BindingFlags.Instance | BindingFlags.NonPublic)!.CreateDelegate<Func<object, object>>();

    public static T Of<T>(T original) => (T)Copy(original)!;

    static object? Copy(object? original) => original is not null && CopierOf(original.GetType()) is { } copy ? copy(original) : original;

    static Func<object, object>? CopierOf(Type type) => copiers.GetOrAdd(type, MakeCopier);

    /// <summary>Nothing for what can be shared.</summary>
    static Func<object, object>? MakeCopier(Type type)
    {
        if (IsShared(type)) return null;
        if (type.IsArray) return IsShared(type.GetElementType()!) ? clone : original => CopyItems((Array)original);
        if (type.IsGenericType)
        {
            if (type.GetGenericTypeDefinition() == typeof(List<>)) return Use(nameof(CopyList));
            if (type.GetGenericTypeDefinition() == typeof(Dictionary<,>)) return Use(nameof(CopyPairs));
        }
        if (type.IsAssignableTo(typeof(IEnumerable))) throw new NotSupportedException($"{type} cannot be part of a save: use a list, an array or a dictionary");
        var parts = SavedFields(type).Where(static field => !IsShared(field.FieldType)).ToArray();
        return parts.Length == 0 ? clone : original =>
        {
            object copy = clone(original);
            foreach (var part in parts) part.SetValue(copy, Copy(part.GetValue(original)));
            return copy;
        };

        Func<object, object> Use(string method) => typeof(Snapshot).GetMethod(method, BindingFlags.Static | BindingFlags.NonPublic)!
            .MakeGenericMethod(type.GetGenericArguments()).CreateDelegate<Func<object, object>>();
    }

    static bool IsShared(Type type) => type.IsPrimitive || type.IsEnum || type == typeof(string) || type.IsAssignableTo(typeof(Asset))
        || type.IsValueType && type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).All(static field => IsShared(field.FieldType));

    static IEnumerable<FieldInfo> SavedFields(Type type) => type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        .Where(static field => field.IsPublic ? !field.IsDefined(typeof(JsonIgnoreAttribute)) : field.IsDefined(typeof(JsonIncludeAttribute)));

    static Array CopyItems(Array original)
    {
        var copy = (Array)clone(original);
        for (int i = 0; i < copy.Length; i++) copy.SetValue(Copy(copy.GetValue(i)), i);
        return copy;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static object CopyList<T>(object original)
    {
        var list = (List<T>)original;
        return IsShared(typeof(T)) ? new List<T>(list) : list.ConvertAll(Of);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]      // or a long loop is compiled anew in the middle of a frame
    static object CopyPairs<TKey, TValue>(object original) where TKey : notnull
    {
        var pairs = (Dictionary<TKey, TValue>)original;
        if (IsShared(typeof(TValue))) return new Dictionary<TKey, TValue>(pairs);
        var copy = new Dictionary<TKey, TValue>(pairs.Count);
        if (typeof(TValue).IsSealed && CopierOf(typeof(TValue)) is { } copyValue)
            foreach (var (key, value) in pairs) copy.Add(key, (TValue)copyValue(value!));
        else
            foreach (var (key, value) in pairs) copy.Add(key, Of(value));
        return copy;
    }
}
