using Framework;

namespace Game;

/// <summary>Estimates which genres the visitors of a place will look for, from the place's visitor profiles.</summary>
public static class LocationDemand
{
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

    /// <summary>Returns the kinds of visitors that come to a place today by themselves, and how many of each.</summary>
    public static IEnumerable<(VisitorTemplate Template, float Count)> GetExpectedVisitors(LocationTemplate location) =>
        from profile in CMSManager.GetAtomsOfType<LocationVisitorProfile>(location)
        where profile.IsAvailable
        from entry in profile.locationVisitorProfiles
        where entry.Template is not null
        select (entry.Template, entry.count * profile.dynamicFloat.currentValue);
}
