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

    /// <summary>
    /// Follows a path of member names from an object, such as "Parent.Name" or "GetOwner().Name". Returns false if it
    /// leads to no value of the wanted type.
    /// </summary>
    public static bool TryResolveInstruction<T>(string path, object? context, [NotNullWhen(true)] out T? value)
    {
        foreach (string member in path.Split('.', StringSplitOptions.RemoveEmptyEntries))
        {
            if (context is null) break;
            context = ResolveString(member, context);
        }

        value = context is T found ? found : default;
        return context is T;
    }

    /// <summary>Stores a value in every field of an object that can hold it.</summary>
    public static void SetAllFieldsOfTypeOnObject<T>(object target, T value)
    {
        foreach (var field in target.GetType().GetFields(InstanceMembers))
        {
            if (field.FieldType.IsInstanceOfType(value)) field.SetValue(target, value);
        }
    }
}
