namespace Engine;

/// <summary>Guesses what somebody meant to write.</summary>
public static class Spelling
{
    const int ShortestPart = 4, LongestList = 12;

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
    public static string SuggestOrList(string written, IReadOnlyCollection<string> names) =>
        Suggest(written, names) is { Length: > 0 } guess ? guess
        : names.Count is > 0 and <= LongestList ? $": there {(names.Count == 1 ? "is only" : "are")} {string.Join(", ", names)}" : "";

    /// <summary>How many letters must be put in, left out or changed. Capitals count as nothing.</summary>
    static int Distance(string a, string b)
    {
        int[] row = [.. Enumerable.Range(0, b.Length + 1)];
        for (int i = 1; i <= a.Length; i++)
        {
            int diagonal = row[0];
            row[0] = i;
            for (int j = 1; j <= b.Length; j++)
            {
                int change = diagonal + (char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0 : 1);
                diagonal = row[j];
                row[j] = Math.Min(change, Math.Min(row[j - 1], row[j]) + 1);
            }
        }
        return row[^1];
    }
}
