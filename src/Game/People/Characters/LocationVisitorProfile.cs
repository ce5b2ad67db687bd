using System.ComponentModel.DataAnnotations;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset that says which visitors come to which places, and what share of them comes on a day. The visitors of a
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

    [RequiredInContent] public LocationVisitorTemplates[] locationVisitorProfiles = [];
    [RequiredInContent] public LocationTemplate[] locationTemplates = [];

    /// <summary>The number of visitors that the profile brings at a share of 1.</summary>
    public int Total => locationVisitorProfiles.Sum(static entry => entry.count);

    /// <summary>Whether the profile's condition holds, so that its visitors come to its places.</summary>
    public bool IsAvailable => condition.Evaluate();

    /// <summary>Returns the profile's visitors with the share of them that comes on a date.</summary>
    /// <param name="externalBoosts">The factor by which effects change the number of visitors.</param>
    public VisitorShare GetShare(float externalBoosts, Date date)
    {
        float share = dynamicFloat.GetPercentage(date) * (impactedByExternalBoosts ? externalBoosts : 1);
        return new(name, clamp ? Math.Clamp(share, 0, 1) : share, locationVisitorProfiles);
    }

    public void SetupQuery(CMSDataTree root)
    {
        foreach (var location in locationTemplates) root.Enqueue(this, typeof(LocationVisitorProfile), location);
    }
}

/// <summary>An entry of a list of visitors in content: one kind of visitor, and how many of them.</summary>
public sealed class LocationVisitorTemplates
{
    [RequiredInContent] public VisitorTemplate? Template;
    [RequiredInContent, Range(0, int.MaxValue)] public int count;

    /// <summary>Returns the entry's visitor template as often as it is counted; nothing if it has none.</summary>
    public IEnumerable<VisitorTemplate> Flatten()
    {
        for (int i = 0; i < count && Template is not null; i++) yield return Template;
    }
}

/// <summary>A list of visitors, of whom a share comes on a day.</summary>
/// <param name="Source">The name of the profile or gameplay effect that brings them.</param>
/// <param name="Share">The share that comes, where 1 is all of them. Above 1, some come twice.</param>
public sealed record VisitorShare(string Source, float Share, LocationVisitorTemplates[] Entries)
{
    /// <summary>
    /// Draws the visitors at random and appends them to a list. Their number is rounded half to even. Nobody is drawn a
    /// second time before everybody has been drawn once.
    /// </summary>
    public void AppendAvailable(List<VisitorTemplate> target)
    {
        var pool = Cards.ShuffledDuplicate(Entries.SelectMany(static entry => entry.Flatten()));
        int count = (int)MathF.Round(pool.Count * Share);
        for (int i = 0; i < count; i++) target.Add(pool[i % pool.Count]);
    }
}
