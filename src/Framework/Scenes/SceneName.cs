using Engine;

namespace Framework;

/// <summary>The address of a game scene, such as "Park". An unknown address in content fails the load.</summary>
public readonly record struct SceneName(string Address) : ICrossValidatable
{
    public static implicit operator SceneName(string name) => new(name);

    /// <summary>Returns whether this names the scene with the given address, ignoring case.</summary>
    public bool Is(string address) => address.Equals(Address, StringComparison.OrdinalIgnoreCase);

    void ICrossValidatable.Validate(IReadOnlyDictionary<string, Asset> assets)
    {
        string[] addresses = [.. GameDefinition.Current.GetSceneAddresses(assets.Values)];
        if (addresses.Any(Is)) return;

        throw new ContentError($"there is no scene '{Address}'{Spelling.SuggestOrList(Address, addresses)}");
    }
}
