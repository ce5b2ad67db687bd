using Engine;

namespace Game;

/// <summary>
/// An asset that says which visitors come to which locations, and what share of them comes on a day. The visitors of a
/// day are drawn from all profiles that are available.
/// </summary>
public sealed class LocationVisitorProfile : Asset, IContentAtom, IContentAtomQuery
{
    public Conditional condition = new();

    /// <summary>The share of the profile's visitors that comes. Above 1, some come twice.</summary>
    [FormerName("conditionalFloat"), FormerName("visitorSpread")] public DynamicFloat dynamicFloat = 0.5f;

    /// <summary>Whether the effects that bring more visitors multiply the share.</summary>
    public bool impactedByExternalBoosts = true;

    /// <summary>Whether the share, with its boosts, is limited to the range from 0 to 1.</summary>
    public bool clamp;

    public LocationVisitorTemplates[] locationVisitorProfiles = [];
    public LocationTemplate[] locationTemplates = [];

    /// <summary>Whether the profile's condition holds and the shop is at one of its locations.</summary>
    public bool IsAvailable =>
        Location.Template is { } here && locationTemplates.Contains(here) && condition.Evaluate();

    /// <summary>
    /// Draws a share of the listed visitors at random and appends them to a list. Their number is rounded half to even.
    /// Nobody is drawn a second time before everybody has been drawn once.
    /// </summary>
    public static void AppendAvailable(
        float share, IEnumerable<LocationVisitorTemplates> entries, List<VisitorTemplate> target)
    {
        var pool = Cards.ShuffledDuplicate(entries.SelectMany(static entry => entry.Flatten()));
        int count = (int)MathF.Round(pool.Count * share);
        for (int i = 0; i < count; i++) target.Add(pool[i % pool.Count]);
    }

    /// <summary>Draws the profile's visitors for a date and appends them to a list.</summary>
    /// <param name="externalBoosts">The factor by which effects change the number of visitors.</param>
    public void AppendAvailable(float externalBoosts, Date date, List<VisitorTemplate> target)
    {
        float share = dynamicFloat.GetPercentage(date) * (impactedByExternalBoosts ? externalBoosts : 1);
        AppendAvailable(clamp ? Math.Clamp(share, 0, 1) : share, locationVisitorProfiles, target);
    }

    public void SetupQuery(CMSDataTree root)
    {
        foreach (var location in locationTemplates) root.Enqueue(this, typeof(LocationVisitorProfile), location);
    }
}

/// <summary>An entry of a list of visitors in content: one kind of visitor, and how many of them.</summary>
public sealed class LocationVisitorTemplates
{
    public VisitorTemplate? Template;
    public int count;

    /// <summary>Returns the entry's visitor template as often as it is counted; nothing if it has none.</summary>
    public IEnumerable<VisitorTemplate> Flatten()
    {
        for (int i = 0; i < count && Template is not null; i++) yield return Template;
    }
}
