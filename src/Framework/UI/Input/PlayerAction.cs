using Engine;

namespace Framework;

/// <summary>
/// A reference to an input action in content, written as the action's id or its name, such as "ToggleEscMenu".
/// </summary>
public readonly record struct PlayerAction(int Id)
{
    public static implicit operator PlayerAction(int id) => new(id);

    public static implicit operator PlayerAction(string name)
    {
        if (typeof(InputActionIds).GetField(name)?.GetRawConstantValue() is int id) return id;

        var knownNames = typeof(InputActionIds).GetFields().Select(static field => field.Name);
        throw new FormatException($"there is no action '{name}'{Spelling.Suggest(name, knownNames)}");
    }
}
