using System.Reflection;

namespace Engine;

/// <summary>A static C# method that dialogue scripts can call by name, as a command or as a function.</summary>
sealed class ScriptMethod(string name, MethodInfo method)
{
    public readonly string Name = name;
    public readonly ParameterInfo[] Parameters = method.GetParameters();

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
    /// Calls a C# method for a dialogue script, converting the script's values to the parameter types.
    /// </summary>
    public object? Invoke(object[] values)
    {
        var arguments = values.Zip(Parameters, (value, to) => ScriptValue.ConvertTo(to.ParameterType, value));
        return method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [.. arguments], null);
    }
}
