namespace Soak;

/// <summary>Counts what happens in a soak run, and remembers the latest entries for a fault's report.</summary>
sealed class Diary
{
    const int RememberedCount = 300;

    readonly Queue<string> latest = [];

    /// <summary>How often each entry was noted, by its kind and details.</summary>
    public SortedDictionary<string, int> Counts { get; } = new(StringComparer.Ordinal);

    public IEnumerable<string> Latest => latest;

    /// <summary>All faults, each with what led to it when it was first met.</summary>
    public Dictionary<string, string> Faults { get; } = [];

    /// <summary>One line for each kind of entry, with the number of times that each of its details was noted.</summary>
    public IEnumerable<string> Summary => Counts
        .GroupBy(static entry => entry.Key.Split(": ")[0], static entry => $"{entry.Key.Split(": ")[1]} {entry.Value}")
        .Select(static kind => $"{kind.Key,-16} {string.Join(", ", kind)}");

    public void Note(string kind, object detail)
    {
        string entry = $"{kind}: {detail}";
        Count(entry, 1);
        Remember(entry);
    }

    /// <summary>Counts an entry that was noted in another diary.</summary>
    public void Count(string entry, int count) => Counts[entry] = Counts.GetValueOrDefault(entry) + count;

    /// <summary>Notes a fault, together with the latest entries if it was not met before.</summary>
    public void Report(string fault, string details, int entries = 12)
    {
        Faults.TryAdd(fault, string.Join("\n    ", [.. latest.TakeLast(entries), details]));
        Note("FAULT", fault);
    }

    /// <summary>Keeps an entry for a fault's report only.</summary>
    public void Remember(string entry)
    {
        latest.Enqueue(entry);
        if (latest.Count > RememberedCount) latest.Dequeue();
    }
}
