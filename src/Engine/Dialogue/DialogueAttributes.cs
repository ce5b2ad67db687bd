namespace Engine;

/// <summary>
/// Marks a static method that dialogue scripts can run as a command. If the method is a coroutine, the dialogue waits
/// until it has finished.
/// </summary>
/// <param name="name">The name in scripts; null for the method's own name.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class DialogueCommandAttribute(string? name = null) : Attribute
{
    public string? Name => name;
}

/// <summary>Marks a static method that dialogue scripts can call as a function in expressions.</summary>
/// <param name="name">The name in scripts; null for the method's own name.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class DialogueFunctionAttribute(string? name = null) : Attribute
{
    public string? Name => name;
}
