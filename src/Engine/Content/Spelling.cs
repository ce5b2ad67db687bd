namespace Engine;

/// <summary>Guesses what somebody meant to write.</summary>
public static class Spelling
{
    const int ShortestPart = 4;

    /// <summary>": did you mean 'AddMoney'?", or nothing when no name comes close or has what was written in it.</summary>
    public static string Suggest(string written, IEnumerable<string> names)
    {
        var (name, distance) = names.Select(name => (name, Distance(written, name))).DefaultIfEmpty(("", int.MaxValue)).MinBy(one => one.Item2);
        string? meant = distance <= Math.Max(1, (written.Length + 1) / 3) ? name
            : written.Length < ShortestPart ? null
            : names.Where(one => one.Contains(written, StringComparison.OrdinalIgnoreCase)).MinBy(static one => one.Length);
        return meant is null ? "" : $": did you mean '{meant}'?";
    }

    /// <summary>Where there is nothing to guess, a short choice is told whole: ": there are Spring, Summer, Autumn, Winter".</summary>
    public static string SuggestOrList(string written, IReadOnlyCollection<string> names, int longestList = 12) =>
        Suggest(written, names) is { Length: > 0 } guess ? guess
        : names.Count > 0 && names.Count <= longestList ? $": there {(names.Count == 1 ? "is only" : "are")} {string.Join(", ", names)}" : "";

    /// <summary>How many letters must be put in, left out, changed, or swapped with the next. Capitals count as nothing.</summary>
    static int Distance(string a, string b)
    {
        (a, b) = (a.ToLowerInvariant(), b.ToLowerInvariant());
        int[,] steps = new int[a.Length + 1, b.Length + 1];
        for (int i = 0; i <= a.Length; i++)
            for (int j = 0; j <= b.Length; j++)
            {
                steps[i, j] = i == 0 || j == 0 ? i + j
                    : Math.Min(steps[i - 1, j - 1] + (a[i - 1] == b[j - 1] ? 0 : 1), Math.Min(steps[i - 1, j], steps[i, j - 1]) + 1);
                if (i > 1 && j > 1 && a[i - 1] == b[j - 2] && a[i - 2] == b[j - 1]) steps[i, j] = Math.Min(steps[i, j], steps[i - 2, j - 2] + 1);
            }
        return steps[a.Length, b.Length];
    }
}
