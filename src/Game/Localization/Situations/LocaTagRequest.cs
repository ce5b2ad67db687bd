using Engine;

namespace Game;

/// <summary>
/// A set of tags that describes a game situation, used to find the localized text that fits it best:
/// <c>new LocaTagRequest().Add(Recomm_Prompt).Add(visitor).GetMatch()</c>.
/// </summary>
public sealed class LocaTagRequest
{
    readonly List<LocaTag> tags = [];

    public IReadOnlyList<LocaTag> Tags => tags;

    public LocaTagRequest Add(LocaTag tag)
    {
        if (!tags.Contains(tag)) tags.Add(tag);
        return this;
    }

    public LocaTagRequest Add(Enum member) => Add(member.ToString());
    public LocaTagRequest Add(Asset asset) => Add(asset.name);

    public LocaTagRequest Add(LocaTagRequest other)
    {
        foreach (var tag in other.tags) Add(tag);
        return this;
    }

    /// <summary>
    /// Returns the localized text whose tags best match this game situation, or the key "Empty" if none does.
    /// </summary>
    public LocalizedString GetMatch() => TryGetMatch(out var match) ? match.Key : "Empty";

    /// <summary>
    /// Finds the key and tags of the localized text that best matches the tags of this game situation.
    /// </summary>
    public bool TryGetMatch(out LocaTagLUT match) => LocaTags.TryGetMatch(this, out match);
}
