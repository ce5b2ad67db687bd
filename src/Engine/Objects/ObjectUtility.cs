using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Engine;

/// <summary>
/// Helpers for objects of any class: copies, access to fields that are not public, and a test of layer masks.
/// </summary>
public static class ObjectUtility
{
    const BindingFlags InstanceMembers = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>Returns whether a layer is in a layer mask, which has one bit for each layer.</summary>
    public static bool ContainsLayer(this uint layerMask, int layer) => ((layerMask >> layer) & 1) != 0;

    /// <summary>Copies an object that can be duplicated. Returns false if it is null.</summary>
    public static bool TryDuplicate<T>(this IDuplicatable<T>? original, [MaybeNullWhen(false)] out T copy)
    {
        copy = original is null ? default : original.Duplicate();
        return original is not null;
    }

    /// <summary>Returns a copy of an object that can be duplicated, and any other object itself.</summary>
    public static T DuplicateOrReference<T>(this T original) =>
        original is IDuplicatable<T> duplicatable ? duplicatable.Duplicate() : original;

    /// <summary>Sets every field of an object to the default value of the field's type: 0, false or null.</summary>
    public static void DefaultAllFields<T>(T target) where T : class
    {
        foreach (var field in typeof(T).GetFields(InstanceMembers)) field.SetValue(target, null);
    }

    /// <summary>
    /// Reads a field that is not public. Returns false if the class has no such field, or one with a value of another
    /// type.
    /// </summary>
    /// <typeparam name="T">The class that declares the field.</typeparam>
    /// <typeparam name="TValue">The type that the value must have.</typeparam>
    public static bool TryGetPrivateField<T, TValue>(T? target, string name, [MaybeNullWhen(false)] out TValue value)
        where T : class
    {
        object? found = target is null ? null : FindPrivateField<T>(name)?.GetValue(target);
        value = found is TValue match ? match : default;
        return found is TValue;
    }

    /// <summary>
    /// Returns a field that is not public, or the default value if the class has no such field, or one with a value of
    /// another type.
    /// </summary>
    /// <typeparam name="T">The class that declares the field.</typeparam>
    /// <typeparam name="TValue">The type that the value must have.</typeparam>
    public static TValue? GetPrivateField<T, TValue>(T? target, string name) where T : class =>
        TryGetPrivateField<T, TValue>(target, name, out var value) ? value : default;

    /// <summary>Writes a field that is not public. Returns false if the class has no such field.</summary>
    /// <typeparam name="T">The class that declares the field.</typeparam>
    /// <typeparam name="TValue">The type of the value.</typeparam>
    public static bool TrySetPrivateField<T, TValue>(T? target, TValue value, string name) where T : class
    {
        if (target is null || FindPrivateField<T>(name) is not { } field) return false;

        field.SetValue(target, value);
        return true;
    }

    static FieldInfo? FindPrivateField<T>(string name) =>
        typeof(T).GetField(name, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly);
}
