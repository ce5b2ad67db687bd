using Engine;

namespace Framework;

/// <summary>
/// An asset with a table that chooses localized texts by the tags of a game situation. An entry matches if the
/// situation has all its tags and the table's base tags. The match with the most tags wins, then the one with the
/// higher priority, then the first.
/// </summary>
public sealed class LocaTags : Asset, IContentAtom
{
    const int ScorePerTag = 1000;       // a tag outweighs any smaller difference in priority

    public Conditional conditional = new();
    public LocaTag[] baseLocaTags = [];
    public ContentPriority priority = 1;
    public Dictionary<LocalizedString, LocaTag[]> locaTagLuts = [];

    public bool IsAvailable => conditional.Evaluate();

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

            foreach (var (key, tags) in table.locaTagLuts)
            {
                int score = (table.baseLocaTags.Length + tags.Length) * ScorePerTag + table.priority;
                if (score <= bestScore || !tags.All(situation.Contains) || !key.Exists) continue;

                match = new(key, tags);
                bestScore = score;
            }
        }

        return bestScore > int.MinValue;
    }
}
