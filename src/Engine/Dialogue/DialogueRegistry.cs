using System.Reflection;

namespace Engine;

/// <summary>Marks a static method that scripts can call as a command. One that returns steps makes the dialogue wait for their end.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class DialogueCommandAttribute(string? name = null) : Attribute
{
    public string? Name => name;
}

/// <summary>Marks a static method that answers a question in a script: a number, a text, true or false.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class DialogueFunctionAttribute(string? name = null) : Attribute
{
    public string? Name => name;
}

/// <summary>All commands and functions that scripts may call, found once by their attributes.</summary>
public sealed class DialogueRegistry
{
    internal readonly Dictionary<string, ScriptMethod> Commands = [], Functions = [];

    public DialogueRegistry(params Assembly[] assemblies)
    {
        var methods = assemblies.SelectMany(assembly => assembly.GetTypes())
            .SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly));
        foreach (var method in methods)
        {
            if (method.GetCustomAttribute<DialogueCommandAttribute>() is { } command) Add(Commands, command.Name, method);
            if (method.GetCustomAttribute<DialogueFunctionAttribute>() is { } function) Add(Functions, function.Name, method);
        }
    }

    static void Add(Dictionary<string, ScriptMethod> entries, string? name, MethodInfo method)
    {
        var entry = new ScriptMethod(name ?? method.Name, method);
        if (!entries.TryAdd(entry.Name, entry))
            throw new InvalidOperationException($"two methods offer scripts the name {entry.Name}; one is in {method.DeclaringType}");
    }
}
