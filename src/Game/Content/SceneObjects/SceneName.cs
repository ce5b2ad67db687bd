using Engine;

namespace Game;

/// <summary>One of the <see cref="GameScenes"/>, as content names it: "Park". Capitals do not matter.</summary>
public readonly record struct SceneName(string Address)
{
    public static implicit operator SceneName(string name) =>
        GameScenes.Addresses.FirstOrDefault(address => address.Equals(name, StringComparison.OrdinalIgnoreCase)) is { } known ? new(known)
        : throw new FormatException($"there is no scene '{name}'{Spelling.SuggestOrList(name, GameScenes.Addresses)}");
}
