using Engine;

namespace Game;

/// <summary>
/// Describes a situation and finds the text that suits it best: <c>new LocaTagRequest().Add(Recomm_Prompt).Add(visitor).GetMatch()</c>.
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

    /// <summary>The empty text when nothing suits.</summary>
    public LocalizedString GetMatch() => TryGetMatch(out var match) ? match.Key : "Empty";

    public bool TryGetMatch(out LocaTagLUT match) => LocaTags.TryGetMatch(this, out match);
}
