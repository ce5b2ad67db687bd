namespace Engine;

/// <summary>The name of a class in content files, where it differs from the C# one.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class KindAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>A name the field once had. Content and saves that still use it are read as before.</summary>
[AttributeUsage(AttributeTargets.Field, AllowMultiple = true)]
public sealed class FormerNameAttribute(string name) : Attribute
{
    public string Name => name;
}
