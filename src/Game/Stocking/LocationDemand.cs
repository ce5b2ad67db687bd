using Framework;

namespace Game;

/// <summary>
/// Estimates how many visitors a place will have and which genres they will look for, from its visitor profiles.
/// </summary>
public static class LocationDemand
{
    const float BusyShare = 1.1f;               // of a place's regulars

    /// <summary>
    /// Returns the genres that today's visitors of a place favour, the most wanted first. Each comes with the share of
    /// the visitors, from 0 to 1, who have it as one of their two favourites.
    /// </summary>
    public static IEnumerable<(Genre Genre, float Share)> GetWantedGenres(LocationTemplate location)
    {
        var visitors = GetExpectedVisitors(location).ToList();
        float total = visitors.Sum(static visitor => visitor.Count);

        return GenreUtility.All
            .Select(genre => (Genre: genre, Share: CountFavouring(genre) / total))
            .Where(static demand => demand.Share > 0)
            .OrderByDescending(static demand => demand.Share);

        float CountFavouring(Genre genre) => visitors
            .Where(visitor => visitor.Template.preference01 == genre || visitor.Template.preference02 == genre)
            .Sum(static visitor => visitor.Count);
    }

    /// <summary>Returns whether clearly more of a place's regulars come today than usual.</summary>
    public static bool IsBusy(LocationTemplate location) =>
        CMSManager.GetAtomsOfType<LocationVisitorProfile>(location).Any(static profile =>
            profile is { IsAvailable: true, impactedByExternalBoosts: true, dynamicFloat.currentValue: > BusyShare });

    /// <summary>Returns the kinds of visitors that come to a place today by themselves, and how many of each.</summary>
    public static IEnumerable<(VisitorTemplate Template, float Count)> GetExpectedVisitors(LocationTemplate location) =>
        from profile in CMSManager.GetAtomsOfType<LocationVisitorProfile>(location)
        where profile.IsAvailable
        from entry in profile.locationVisitorProfiles
        where entry.Template is not null
        select (entry.Template, entry.count * profile.dynamicFloat.currentValue);
}
