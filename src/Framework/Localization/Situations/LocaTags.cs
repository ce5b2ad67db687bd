using Engine;

namespace Framework;

/// <summary>
/// An asset with a table that chooses localized texts by the tags of a game situation. An entry matches if the
/// situation has all its tags and the table's base tags. The match with the most tags wins, then the one with the
/// higher priority, then the first.
/// </summary>
public sealed class LocaTags : Asset, IContentAtom, ICrossValidatable
{
    const int ScorePerTag = 1000;       // a tag outweighs any smaller difference in priority

    public Conditional conditional = new();
    public LocaTag[] baseLocaTags = [];
    public ContentPriority priority = 1;
    public Dictionary<LocalizedString, LocaTag[]> locaTagLuts = [];

    /// <summary>
    /// Texts that each asset of a sort has, by how the assets' names and the texts' keys begin: if attribute_ leads to
    /// Request_First_, the text Request_First_Sea is for the tag attribute_Sea.
    /// </summary>
    public Dictionary<string, string> textsOfAssets = [];

    LocaTagLUT[]? entries;

    public bool IsAvailable => conditional.Evaluate();

    /// <summary>All entries of this text selection table: those that it lists, after those of its assets.</summary>
    public LocaTagLUT[] Entries => entries ??=
    [
        .. from sort in textsOfAssets
           from asset in CMSManager.AllAssets
           where asset.name.StartsWith(sort.Key, StringComparison.Ordinal)
           select new LocaTagLUT(sort.Value + asset.name[sort.Key.Length..], [asset.name]),
        .. locaTagLuts.Select(static entry => new LocaTagLUT(entry.Key, entry.Value)),
    ];

    /// <summary>
    /// Searches all available text selection tables for the localized text whose tags best match a game situation.
    /// Texts that the current language lacks are skipped.
    /// </summary>
    public static bool TryGetMatch(LocaTagRequest situation, out LocaTagLUT match)
    {
        match = default;
        int bestScore = int.MinValue;
        foreach (var table in CMSManager.GetAtomsOfType<LocaTags>())
        {
            if (!table.baseLocaTags.All(situation.Contains) || !table.IsAvailable) continue;

            foreach (var entry in table.Entries)
            {
                int score = (table.baseLocaTags.Length + entry.myTags.Length) * ScorePerTag + table.priority;
                if (score <= bestScore || !entry.myTags.All(situation.Contains) || !entry.myKey.Exists) continue;

                match = entry;
                bestScore = score;
            }
        }

        return bestScore > int.MinValue;
    }

    void ICrossValidatable.Validate(IReadOnlyDictionary<string, Asset> assets)
    {
        foreach (string start in textsOfAssets.Keys)
        {
            if (assets.Keys.Any(name => name.StartsWith(start, StringComparison.Ordinal))) continue;

            string problem = $"there is no asset whose name begins with '{start}'";
            throw new ContentError(problem, $".{nameof(textsOfAssets)}");
        }
    }
}
