using System.Reflection;

namespace Engine;

/// <summary>The commands and functions that dialogue scripts can call, found by their attributes.</summary>
public sealed class DialogueRegistry
{
    const BindingFlags StaticMethods =
        BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    internal readonly Dictionary<string, ScriptMethod> Commands = [];
    internal readonly Dictionary<string, ScriptMethod> Functions = [];

    /// <exception cref="InvalidOperationException">Two commands, or two functions, have the same name.</exception>
    public DialogueRegistry(params Assembly[] assemblies)
    {
        var methods = assemblies
            .SelectMany(assembly => assembly.GetTypes())
            .SelectMany(type => type.GetMethods(StaticMethods));
        foreach (var method in methods)
        {
            if (method.GetCustomAttribute<DialogueCommandAttribute>() is { } command)
                Register(Commands, command.Name, method);
            if (method.GetCustomAttribute<DialogueFunctionAttribute>() is { } function)
                Register(Functions, function.Name, method);
        }
    }

    static void Register(Dictionary<string, ScriptMethod> table, string? name, MethodInfo method)
    {
        name ??= method.Name;
        if (table.TryAdd(name, new(name, method))) return;

        throw new InvalidOperationException($"two dialogue methods are named {name}; one is in {method.DeclaringType}");
    }
}
