
namespace Soak;

/// <summary>Counts what happens in a soak run, and remembers the latest entries for a fault's report.</summary>
sealed class Diary
{
    const int RememberedCount = 300;

    readonly SortedDictionary<string, int> counts = new(StringComparer.Ordinal);
    readonly Queue<string> latest = [];

    public IEnumerable<string> Latest => latest;

    /// <summary>One line for each kind of entry, with the number of times that each of its details was noted.</summary>
    public IEnumerable<string> Summary => counts
        .GroupBy(static entry => entry.Key.Split(": ")[0], static entry => $"{entry.Key.Split(": ")[1]} {entry.Value}")
        .Select(static kind => $"{kind.Key,-16} {string.Join(", ", kind)}");

    public void Note(string kind, object detail)
    {
        string entry = $"{kind}: {detail}";
        counts[entry] = counts.GetValueOrDefault(entry) + 1;
        Remember(entry);
    }

    /// <summary>Keeps an entry for a fault's report only.</summary>
    public void Remember(string entry)
    {
        latest.Enqueue(entry);
        if (latest.Count > RememberedCount) latest.Dequeue();
    }
}
