using Framework;

namespace Game.Tests;

/// <summary>Tells where the story goes on today.</summary>
public static class StoryInterest
{
    /// <summary>
    /// Returns the priority of the most important thing that would be said at a place today. Nothing interests more
    /// than a place that is still to be seen.
    /// </summary>
    public static int Of(LocationTemplate place)
    {
        if (!place.HasOccured(LocationTemplate.OC_VISITED)) return int.MaxValue;

        Location.Template = place;
        int interest = CMSManager.GetAtomsOfType<Character>()
            .Select(static character => character.TryGetHighestPriorityAppearance(out var visit) ? visit : null)
            .Where(visit => visit?.AvailableAtLocation(place) == true)
            .Select(static visit => visit!.GetPriority())
            .DefaultIfEmpty()
            .Max();
        Location.Template = null;
        return interest;
    }
}
