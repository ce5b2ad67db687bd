namespace Engine;

/// <summary>The declaration of a variable in a dialogue script.</summary>
/// <param name="Name">Includes the leading "$".</param>
/// <param name="DefaultValue">The value before it is first set: 0, false or an empty string.</param>
sealed record ScriptVariable(string Name, object DefaultValue)
{
    public Type Type => DefaultValue.GetType();
}
