namespace Game;

/// <summary>One tab of the debug menu: the entries that share its name, in the order in which they are shown.</summary>
public sealed class DebugUITabModel(string name)
{
    readonly List<DebugUIEntry> sortedEntries = [];

    public string name { get; } = name;
    public IReadOnlyList<DebugUIEntry> entries => sortedEntries;

    /// <summary>The smallest tab order of its entries, and at most 0.</summary>
    public int TabOrder { get; private set; }

    /// <summary>Returns the tabs of some entries, in the order in which they are shown.</summary>
    public static IReadOnlyList<DebugUITabModel> Group(IEnumerable<DebugUIEntry> entries)
    {
        var tabs = new Dictionary<string, DebugUITabModel>();
        foreach (var entry in entries)
        {
            if (!tabs.TryGetValue(entry.Path, out var tab)) tabs.Add(entry.Path, tab = new(entry.Path));
            tab.Insert(entry);
        }
        return
        [
            .. tabs.Values.OrderBy(static tab => tab.TabOrder).ThenBy(static tab => tab.name, StringComparer.Ordinal),
        ];
    }

    /// <summary>Adds an entry behind those of the same order or a lower one.</summary>
    public void Insert(DebugUIEntry entry)
    {
        TabOrder = Math.Min(TabOrder, entry.TabOrder);
        int index = sortedEntries.FindIndex(other => other.Order > entry.Order);
        sortedEntries.Insert(index < 0 ? sortedEntries.Count : index, entry);
    }
}
