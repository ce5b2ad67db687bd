using System.Collections;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Dialogue commands and functions about the places that the shop travels to, and the progress of the shop day.
/// </summary>
public static class LocationCommands
{
    [DialogueFunction]
    public static bool LocationUnlocked([NameOf<LocationTemplate>(IgnoresCase = true)] string name) =>
        Inventory.Instance.UnlockedLocations.Items.Any(location => HasName(location, name));

    /// <summary>Returns the name of the current place in the player's language, or "None".</summary>
    [DialogueFunction]
    public static string GetCurrentLocation() => Location.Template?.GetName() ?? "None";

    [DialogueFunction]
    public static bool IsLocation([NameOf<LocationTemplate>(IgnoresCase = true)] string locationPath) =>
        Location.Template is { } location && HasName(location, locationPath);

    /// <summary>Returns the number of days that the shop has spent at the current place, or -1.</summary>
    /// <param name="duration">Ignored; scripts pass it all the same.</param>
    [DialogueFunction]
    public static int TimeLocal(int duration) => Location.Current?.Data.daysAtLocation ?? -1;

    /// <summary>Returns the player's word for the part of the shop day, or "None" while no day is running.</summary>
    [DialogueFunction]
    public static string GetTimeOfDay() => AppearTimeUtility.GetCurrentTime() switch
    {
        AppearTime.Any => "None",
        AppearTime.First or AppearTime.Morning => "Time_Morning".Localize(),
        AppearTime.Noon or AppearTime.Afternoon => "Time_Afternoon".Localize(),
        _ => "Time_Evening".Localize(),
    };

    /// <summary>Unlocks a place, and waits until the player has read that it is on the map.</summary>
    [DialogueCommand]
    public static IEnumerator AddLocation([NameOf<LocationTemplate>] string locationPath)
    {
        if (!CMSManager.TryFindOrWarn<LocationTemplate>("location", locationPath, out var location)) yield break;
        if (location.IsUnlocked) yield break;

        Inventory.Instance.AddLocation(location);
        yield return PopUpDisplayManager.YieldCompleteQueue();
    }

    static bool HasName(LocationTemplate location, string name) =>
        location.name.Equals(name, StringComparison.OrdinalIgnoreCase);
}
