using Engine;

namespace Game;

/// <summary>
/// Texts and the situations they suit. A text fits when all its tags and all those of the table are true; of several the one
/// that knows most about the situation is taken, then the one of the table with the higher priority, then the first.
/// </summary>
public sealed class LocaTags : Asset, IContentAtom
{
    const int PerTag = 1000;            // priorities are smaller than this

    public Conditional conditional = new();
    public LocaTag[] baseLocaTags = [];
    public int priority = 1;
    public Dictionary<LocalizedString, LocaTag[]> locaTagLuts = [];

    public bool IsAvailable => conditional.Evaluate();

    public static bool TryGetMatch(LocaTagRequest situation, out LocaTagLUT match)
    {
        match = default;
        int bestScore = int.MinValue;
        foreach (var table in CMSManager.GetAtomsOfType<LocaTags>())
        {
            if (!table.baseLocaTags.All(situation.Tags.Contains) || !table.IsAvailable) continue;
            foreach (var (key, tags) in table.locaTagLuts)
            {
                int score = (table.baseLocaTags.Length + tags.Length) * PerTag + table.priority;
                if (score <= bestScore || !tags.All(situation.Tags.Contains) || !key.Exists) continue;
                (match, bestScore) = (new(key, tags), score);
            }
        }
        return bestScore > int.MinValue;
    }
}
