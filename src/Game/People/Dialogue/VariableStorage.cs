using System.Diagnostics.CodeAnalysis;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Keeps the variables of dialogue scripts among the variables of the run, where conditions and effects find them too.
/// </summary>
public sealed class VariableStorage : IVariableStorage
{
    /// <summary>
    /// Reads a script variable. A true flag is the number of the day on which it was set; a false one, like the number
    /// -1, counts as missing.
    /// </summary>
    public bool TryGetValue(string name, [MaybeNullWhen(false)] out object value)
    {
        int number = GameState.GetInt(name, -1);
        string text = GameState.ContainsString(name) ? GameState.GetString(name) : "";
        value = number != -1 ? (double)number : text != "" ? text : null;
        return value is not null;
    }

    public void SetValue(string name, object value)
    {
        switch (value)
        {
            case string text:
                GameState.SetString(name, text);
                break;
            case bool flag:
                GameState.SetBool(name, flag);
                break;
            case double number:
                GameState.SetInt(name, (int)Math.Round(number));
                break;
        }
    }

    /// <summary>Removes nothing: the variables belong to the run, not to its dialogues.</summary>
    public void Clear() => Log.Message("A run's variables cannot be cleared by its dialogues.");

    public bool Contains(string name) => GameState.Contains(name);
}
