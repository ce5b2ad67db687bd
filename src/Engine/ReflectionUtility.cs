using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace Engine;

/// <summary>
/// Reaches the instance members of objects by name or by type, also those that are not public. For tools and for code
/// that runs seldom, because reflection is slow.
/// </summary>
public static class ReflectionUtility
{
    const BindingFlags InstanceMembers = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
    const string CallSuffix = "()";

    /// <summary>Returns a type, then the interfaces that it implements, then its base classes up to the root.</summary>
    public static IEnumerable<Type> GetParentTypes(Type? type)
    {
        if (type is null) yield break;

        yield return type;
        foreach (var contract in type.GetInterfaces()) yield return contract;
        for (var parent = type.BaseType; parent is not null; parent = parent.BaseType) yield return parent;
    }

    /// <summary>
    /// Returns the value of an object's property or field, or the result of its method without parameters if the name
    /// ends in "()". If the object has no such member, returns the name itself.
    /// </summary>
    public static object? ResolveString(string member, object context)
    {
        var type = context.GetType();
        if (member.Contains(CallSuffix))
        {
            string name = member.Replace(CallSuffix, "");
            var method = GetParentTypes(type)
                .Select(parent => parent.GetMethod(name, InstanceMembers, []))
                .FirstOrDefault(static method => method is not null);
            return method is null ? member : method.Invoke(context, BindingFlags.DoNotWrapExceptions, null, null, null);
        }

        if (type.GetProperty(member, InstanceMembers) is { } property)
            return property.GetValue(context, BindingFlags.DoNotWrapExceptions, null, null, null);

        return type.GetField(member, InstanceMembers) is { } field ? field.GetValue(context) : member;
    }

    /// <summary>Stores a value in every field of an object that can hold it.</summary>
    public static void SetAllFieldsOfTypeOnObject<T>(object target, T value)
    {
        foreach (var field in target.GetType().GetFields(InstanceMembers))
        {
            if (field.FieldType.IsInstanceOfType(value)) field.SetValue(target, value);
        }
    }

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
