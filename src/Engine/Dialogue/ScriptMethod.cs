using System.Reflection;

namespace Engine;

/// <summary>A command or function as scripts see it.</summary>
sealed class ScriptMethod(string name, MethodInfo method)
{
    public readonly string Name = name;
    public readonly ParameterInfo[] Parameters = method.GetParameters();
    public readonly Type Result = ScriptValue.TypeOf(method.ReturnType);

    public string Usage => $"{Name} takes {(Parameters.Length == 0 ? "nothing" : string.Join(", ", Parameters.Select(one => one.Name)))}";

    public object? Call(object[] values)
    {
        object[] given = [.. values.Zip(Parameters, (value, parameter) => ScriptValue.To(parameter.ParameterType, value))];
        return method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, given, null);
    }
}
