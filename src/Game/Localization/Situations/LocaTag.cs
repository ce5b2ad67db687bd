using Engine;

namespace Game;

/// <summary>One thing that is true about a situation, by its name: a genre, a visitor's kind, "Recomm_Success".</summary>
public readonly record struct LocaTag(string Name) : ICrossValidatable
{
    public static implicit operator LocaTag(string name) => new(name);

    void ICrossValidatable.Validate(IReadOnlyDictionary<string, Asset> assets) => DeclaredLocaTags.Check(Name, assets);
}

/// <summary>A text, and what must be true for it.</summary>
public readonly record struct LocaTagLUT(LocalizedString Key, LocaTag[] Tags)
{
    /// <summary>True when the text speaks of everything in the situation.</summary>
    public bool Contains(LocaTagRequest situation) => situation.Tags.All(Tags.Contains);
}
