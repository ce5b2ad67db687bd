using System.Collections;
using Engine;
using Framework;

namespace Game;

// The places that the shop travels to.
public static partial class DialogueCommands
{
    [DialogueFunction]
    public static bool LocationUnlocked(string name) =>
        Inventory.Instance.UnlockedLocations.Items.Any(location => HasName(location, name));

    /// <summary>Returns the name of the current location in the player's language, or "None".</summary>
    [DialogueFunction]
    public static string GetCurrentLocation() => Location.Template?.GetName() ?? "None";

    [DialogueFunction]
    public static bool IsLocation(string locationPath) =>
        Location.Template is { } location && HasName(location, locationPath);

    /// <summary>Unlocks a location, and waits until the player has read that it is on the map.</summary>
    [DialogueCommand]
    public static IEnumerator AddLocation(string locationPath)
    {
        if (!TryFindOrWarn<LocationTemplate>("location", locationPath, out var location)) yield break;
        if (location.IsUnlocked) yield break;

        Inventory.Instance.AddLocation(location);
        yield return PopUpDisplayManager.YieldCompleteQueue();
    }

    static bool HasName(LocationTemplate location, string name) =>
        location.name.Equals(name, StringComparison.OrdinalIgnoreCase);
}
