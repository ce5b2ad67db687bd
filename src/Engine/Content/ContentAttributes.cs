namespace Engine;

/// <summary>
/// Gives a class the type name ("kind") by which JSON content files select it, where that differs from its C# name.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class KindAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>Lists an earlier name of a field, so that content and saves that use the old name still load.</summary>
[AttributeUsage(AttributeTargets.Field, AllowMultiple = true)]
public sealed class FormerNameAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>
/// Marks a field that a content file has to give, although code can create the object without: players would miss it,
/// as they would the title of a letter.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RequiredInContentAttribute : Attribute;

/// <summary>
/// Names the <c>bool</c> field that switches this one on. It is a mistake if content gives a value but leaves the switch
/// out, or switches on what has no value.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SwitchedByAttribute(string member) : Attribute
{
    public string Member => member;
}

/// <summary>
/// Marks a field whose asset references are followed recursively at run time. Content in which they form a cycle
/// fails to load.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NoCyclesAttribute : Attribute;

/// <summary>
/// Marks a content component that can only work on a certain kind of object, such as a text, or on one with a certain
/// component. It is attached to the first such object at or below the one that content names, and to none without it.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AttachesToAttribute(Type type) : Attribute
{
    public Type Type => type;
}

/// <summary>
/// Marks a class of assets whose names content may write in place of any object to which the class converts implicitly.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ShorthandAttribute : Attribute;
