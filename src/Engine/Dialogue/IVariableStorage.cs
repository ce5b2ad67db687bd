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

    /// <summary>Removes all variables, if the storage allows it.</summary>
    void Clear();

    /// <summary>Returns whether there is a variable with a name, whatever its type and value.</summary>
    bool Contains(string name) => TryGetValue(name, out _);

    /// <summary>Writes many variables at once. Not every storage can do that.</summary>
    /// <param name="clear">Whether to remove all other variables.</param>
    /// <exception cref="NotImplementedException">The storage cannot do it.</exception>
    void SetAllVariables(
        IReadOnlyDictionary<string, float> numbers,
        IReadOnlyDictionary<string, string> texts,
        IReadOnlyDictionary<string, bool> flags,
        bool clear = true) => throw new NotImplementedException();

    /// <summary>Returns all variables by type. Not every storage can do that.</summary>
    /// <exception cref="NotImplementedException">The storage cannot do it.</exception>
    (Dictionary<string, float> Numbers, Dictionary<string, string> Texts, Dictionary<string, bool> Flags)
        GetAllVariables() => throw new NotImplementedException();
}
