using System.Reflection;

namespace Engine;

/// <summary>A static C# method that dialogue scripts can call by name, as a command or as a function.</summary>
sealed class ScriptMethod(string name, MethodInfo method)
{
    public readonly string Name = name;
    public readonly ParameterInfo[] Parameters = method.GetParameters();

    /// <summary>For each parameter of a C# method, which names it takes, or null if it takes any value.</summary>
    public readonly NameAttribute?[] Names =
        [.. method.GetParameters().Select(static parameter => parameter.GetCustomAttribute<NameAttribute>())];

    /// <summary>
    /// The return type of a C# method as dialogue scripts see it: <c>double</c>, <c>string</c> or <c>bool</c>.
    /// </summary>
    public readonly Type ResultType = ScriptValue.GetScriptType(method.ReturnType);

    /// <summary>
    /// The error message for a dialogue script that calls a command or function with the wrong arguments. It lists the
    /// expected parameters.
    /// </summary>
    public string Usage => Parameters.Length == 0
        ? $"{Name} takes no arguments"
        : $"{Name} takes {string.Join(", ", Parameters.Select(parameter => parameter.Name))}";

    /// <summary>
    /// Calls a C# method for a dialogue script, converting the script's values to the parameter types. A name that
    /// nothing has is logged, and passed on all the same.
    /// </summary>
    /// <param name="location">The script's file and line, for the log.</param>
    public object? Invoke(object[] values, string location)
    {
        object[] arguments = [.. values.Zip(Parameters, (value, to) => ScriptValue.ConvertTo(to.ParameterType, value))];
        foreach (var (names, argument) in Names.Zip(arguments))
        {
            if (names?.FindError((string)argument) is { } error)
                Log.Warning($"{location}: {error}");
        }
        return method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, arguments, null);
    }
}
