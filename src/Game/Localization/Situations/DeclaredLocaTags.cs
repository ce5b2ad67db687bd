using Engine;

namespace Game;

/// <summary>
/// An asset that declares situation tags which are neither the name of an asset, nor a genre, nor one of the fixed
/// <see cref="LocaLutTags"/>. Text tables may use only these four sorts of tag.
/// </summary>
public sealed class DeclaredLocaTags : Asset
{
    public string[] tags = [];

    /// <summary>
    /// Throws a <see cref="ContentError"/>, with the nearest known spelling, unless a name is a known situation tag.
    /// </summary>
    public static void Check(string tag, IReadOnlyDictionary<string, Asset> assets)
    {
        if (assets.ContainsKey(tag)) return;

        var otherTags = Enum.GetNames<LocaLutTags>()
            .Concat(Enum.GetNames<Genre>())
            .Concat(assets.Values.OfType<DeclaredLocaTags>().SelectMany(static declared => declared.tags));
        if (otherTags.Contains(tag)) return;

        throw new ContentError($"there is no tag '{tag}'{Spelling.Suggest(tag, otherTags.Concat(assets.Keys))}");
    }
}
