using Engine;

namespace Game;

/// <summary>
/// The address of a game scene, such as "Park". Converting from text ignores case and throws for an unknown scene,
/// which fails the load.
/// </summary>
public readonly record struct SceneName(string Address)
{
    public static implicit operator SceneName(string name)
    {
        foreach (string address in GameScenes.Addresses)
        {
            if (address.Equals(name, StringComparison.OrdinalIgnoreCase)) return new(address);
        }

        throw new FormatException($"there is no scene '{name}'{Spelling.SuggestOrList(name, GameScenes.Addresses)}");
    }
}
