using Engine;

namespace Framework;

/// <summary>
/// A set of tags that describes a game situation, used to find the localized text that fits it best:
/// <c>new LocaTagRequest().Add(Recomm_Prompt).Add(visitor).GetMatch()</c>.
/// </summary>
public sealed class LocaTagRequest
{
    readonly List<LocaTag> tags = [];

    public IReadOnlyList<LocaTag> barkTags => tags;

    public LocaTagRequest Add(LocaTag tag)
    {
        if (!Contains(tag)) tags.Add(tag);
        return this;
    }

    public LocaTagRequest Add(Enum member) => Add(member.ToString());
    public LocaTagRequest Add(Asset asset) => Add(asset.name);

    public LocaTagRequest Add(LocaTagRequest other)
    {
        foreach (var tag in other.tags) Add(tag);
        return this;
    }

    /// <remarks>
    /// <c>List.Contains</c> would do the same, but its first call makes a comparer by reflection, which takes
    /// milliseconds in the middle of the first sale.
    /// </remarks>
    public bool Contains(LocaTag tag)
    {
        foreach (var known in tags)
        {
            if (known == tag) return true;
        }
        return false;
    }

    /// <summary>
    /// Returns the localized text whose tags best match this game situation, or the key "Empty" if none does.
    /// </summary>
    public LocalizedString GetMatch() => TryGetMatch(out var match) ? match.myKey : "Empty";

    /// <summary>
    /// Finds the key and tags of the localized text that best matches the tags of this game situation.
    /// </summary>
    public bool TryGetMatch(out LocaTagLUT match) => LocaTags.TryGetMatch(this, out match);
}
