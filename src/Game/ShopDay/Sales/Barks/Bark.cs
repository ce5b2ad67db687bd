namespace Game;

/// <summary>A short line that a visitor can call out while its condition holds. It may have several wordings.</summary>
public sealed class Bark
{
    public Conditional conditional = new();
    public required LocalizedString localizedString;

    /// <summary>Whether the state of the game allows this line to be called out.</summary>
    public bool isAvailable => conditional.Evaluate();

    /// <summary>Returns one of the line's wordings at random, with the given placeholders filled in.</summary>
    public string Get(params ReadOnlySpan<BaseReplacementPair> pairs) => localizedString.GetModifiedProperty(pairs);

    /// <summary>Returns all wordings of the line, in their stored order.</summary>
    public string[] GetAll() => localizedString.GetColonSeparatedStrings();

    /// <summary>Returns whether the line's text key contains every one of the given texts, in the same case.</summary>
    public bool ContainsAllTags(params string[] tags) => tags.All(localizedString.key.Contains);
}
