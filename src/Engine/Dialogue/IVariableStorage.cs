using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>Stores the variables of dialogue scripts by name. The names include the leading "$".</summary>
public interface IVariableStorage
{
    /// <summary>
    /// Reads a dialogue variable. The value may have another type than was stored, such as a number above 0 for true;
    /// the script converts it to the declared type.
    /// </summary>
    bool TryGetValue(string name, [MaybeNullWhen(false)] out object value);

    /// <summary>Writes a dialogue variable: a <c>double</c>, a <c>string</c> or a <c>bool</c>.</summary>
    void SetValue(string name, object value);
}
