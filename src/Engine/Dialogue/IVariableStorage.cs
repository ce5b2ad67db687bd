using System.Diagnostics.CodeAnalysis;

namespace Engine;

/// <summary>Where the variables of scripts live, under their names with the "$". A value is a number, a text, or true or false.</summary>
public interface IVariableStorage
{
    /// <summary>The value may come back as another kind (true as a number above 0): the script knows what it declared.</summary>
    bool TryGetValue(string name, [MaybeNullWhen(false)] out object value);

    /// <param name="value">A <c>double</c>, a <c>string</c> or a <c>bool</c>.</param>
    void SetValue(string name, object value);
}
