/*
 * Wraps an action's number, which content may give directly or as the name of a constant.
 */
using Engine;

namespace Game;

/// <summary>An action as content names it: "ToggleEscMenu".</summary>
public readonly record struct PlayerAction(int Id)
{
    public static implicit operator PlayerAction(int id) => new(id);

    /// <summary>
    /// Case counts, and an unknown name throws.
    /// </summary>
    public static implicit operator PlayerAction(string name) =>
        typeof(InputActionIds).GetField(name)?.GetRawConstantValue() is int id ? id
        : throw new FormatException($"there is no action '{name}'{Spelling.Suggest(name, typeof(InputActionIds).GetFields().Select(static field => field.Name))}");
}
