using Engine;

namespace Game;

/// <summary>A tag that names one fact of a situation for choosing a text, such as a genre or an outcome.</summary>
public readonly record struct LocaTag(string Name) : ICrossValidatable
{
    public static implicit operator LocaTag(string name) => new(name);

    void ICrossValidatable.Validate(IReadOnlyDictionary<string, Asset> assets) => DeclaredLocaTags.Check(Name, assets);
}

/// <summary>An entry of a situation tag table: a text key and the tags that a request needs to match it.</summary>
public readonly record struct LocaTagLUT(LocalizedString Key, LocaTag[] Tags)
{
    /// <summary>Returns whether this table entry has every tag of a request.</summary>
    public bool Contains(LocaTagRequest situation) => situation.Tags.All(Tags.Contains);
}
