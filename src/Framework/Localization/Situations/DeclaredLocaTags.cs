using Engine;

namespace Framework;

/// <summary>
/// An asset that declares extra tags for choosing a localized text that fits a game situation. Any other such tag must
/// be the name of an asset, one of the fixed <see cref="LocaLutTags"/>, or one of the game's own, such as a genre.
/// </summary>
public sealed class DeclaredLocaTags : Asset
{
    public string[] tags = [];

    /// <summary>
    /// Checks a tag by which content chooses a localized text for a game situation. Throws a
    /// <see cref="ContentError"/>, with the nearest known spelling, if the tag is unknown.
    /// </summary>
    public static void Check(string tag, IReadOnlyDictionary<string, Asset> assets)
    {
        if (assets.ContainsKey(tag)) return;

        var otherTags = Enum.GetNames<LocaLutTags>()
            .Concat(GameDefinition.Current.TextTags)
            .Concat(assets.Values.OfType<DeclaredLocaTags>().SelectMany(static declared => declared.tags));
        if (otherTags.Contains(tag)) return;

        throw new ContentError($"there is no tag '{tag}'{Spelling.Suggest(tag, otherTags.Concat(assets.Keys))}");
    }
}
