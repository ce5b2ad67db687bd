namespace Engine;

/// <summary>
/// Compares the spelling of texts, and builds "did you mean" hints for misspelled names in error messages.
/// </summary>
public static class Spelling
{
    const int MinSubstringLength = 4;

    /// <summary>
    /// Returns a hint such as ": did you mean 'AddMoney'?" for a misspelled name, or an empty string if no known name
    /// is similar to it or contains it.
    /// </summary>
    public static string Suggest(string written, IEnumerable<string> names)
    {
        string? match = FindSimilar(written, names) ?? FindContaining(written, names);
        return match is null ? "" : $": did you mean '{match}'?";
    }

    /// <summary>
    /// Returns a "did you mean" hint for a misspelled name. If no known name is similar and there are only a few, the
    /// hint lists them all: ": there are Spring, Summer, Autumn, Winter".
    /// </summary>
    public static string SuggestOrList(string written, IReadOnlyCollection<string> names, int longestList = 12)
    {
        string suggestion = Suggest(written, names);
        if (suggestion != "" || names.Count == 0 || names.Count > longestList) return suggestion;

        return $": there {(names.Count == 1 ? "is only" : "are")} {string.Join(", ", names)}";
    }

    /// <summary>
    /// Returns the Levenshtein distance of two strings: the least number of insertions, deletions and substitutions of
    /// letters that turn one into the other.
    /// </summary>
    /// <param name="allowSwaps">
    /// Whether a swap of adjacent letters also counts as one change (the Damerau-Levenshtein distance).
    /// </param>
    public static int EditDistance(string a, string b, bool allowSwaps = false)
    {
        // distance[i, j] is that of the first i letters of a and the first j letters of b.
        int[,] distance = new int[a.Length + 1, b.Length + 1];
        for (int i = 0; i <= a.Length; i++) distance[i, 0] = i;
        for (int j = 0; j <= b.Length; j++) distance[0, j] = j;

        for (int i = 1; i <= a.Length; i++)
        {
            for (int j = 1; j <= b.Length; j++)
            {
                int substitution = distance[i - 1, j - 1] + (a[i - 1] == b[j - 1] ? 0 : 1);
                int insertionOrDeletion = Math.Min(distance[i - 1, j], distance[i, j - 1]) + 1;
                distance[i, j] = Math.Min(substitution, insertionOrDeletion);

                bool isSwap = allowSwaps && i > 1 && j > 1 && a[i - 1] == b[j - 2] && a[i - 2] == b[j - 1];
                if (isSwap) distance[i, j] = Math.Min(distance[i, j], distance[i - 2, j - 2] + 1);
            }
        }
        return distance[a.Length, b.Length];
    }

    static string? FindSimilar(string written, IEnumerable<string> names)
    {
        int maxDistance = Math.Max(1, (written.Length + 1) / 3);
        string? closest = names.MinBy(name => (GetDistance(name), EditDistance(written, name)));
        return closest is not null && GetDistance(closest) <= maxDistance ? closest : null;

        int GetDistance(string name) =>
            EditDistance(written.ToLowerInvariant(), name.ToLowerInvariant(), allowSwaps: true);
    }

    static string? FindContaining(string written, IEnumerable<string> names)
    {
        if (written.Length < MinSubstringLength) return null;

        return names
            .Where(name => name.Contains(written, StringComparison.OrdinalIgnoreCase))
            .MinBy(static name => name.Length);
    }
}
