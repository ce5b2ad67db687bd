using Engine;

namespace Framework;

/// <summary>
/// A tag for choosing a localized text. It names one fact of a game situation, such as a book's genre or a failed sale.
/// </summary>
public readonly record struct LocaTag(string Name) : ICrossValidatable
{
    public static implicit operator LocaTag(string name) => new(name);

    void ICrossValidatable.Validate(IReadOnlyDictionary<string, Asset> assets) => DeclaredLocaTags.Check(Name, assets);
}

/// <summary>
/// An entry of a table that chooses localized texts by tags: a text key, and the tags that a game situation must have
/// for that text to be chosen.
/// </summary>
public readonly record struct LocaTagLUT(LocalizedString myKey, LocaTag[] myTags)
{
    /// <summary>
    /// Returns whether this entry of a text selection table has every tag that describes a game situation.
    /// </summary>
    public bool Contains(LocaTagRequest situation) => situation.barkTags.All(myTags.Contains);
}
