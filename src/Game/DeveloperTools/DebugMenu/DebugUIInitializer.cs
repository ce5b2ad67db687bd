using Engine;

namespace Game;

/// <summary>Makes the entries of the debug menu, and keeps whether the menu is unlocked.</summary>
public static class DebugUIInitializer
{
    /// <summary>Raised whenever the debug menu is unlocked or locked, even if it already was.</summary>
    public static event Action? OnDebugUIUnlocked;

    /// <summary>Whether the debug menu is unlocked. Kept until the game is quit, and never saved.</summary>
    [field: CarriedOver("loading another run must not lock the menu")]
    public static bool DebugUIUnlocked
    {
        get;
        set
        {
            field = value;
            OnDebugUIUnlocked.InvokeSafely(nameof(DebugUIInitializer));
        }
    }

    /// <summary>Makes all entries anew, one registration after the other. Fails if one of them does.</summary>
    public static async Task<IReadOnlyList<DebugUIEntry>> Init(IEnumerable<DebugUIRegistration> registrations)
    {
        var entries = new List<DebugUIEntry>();
        foreach (var registration in registrations)
        {
            foreach (var entry in await registration.Create()) AddEntry(entry, registration.Placement, entries);
        }
        return entries;
    }

    /// <summary>Adds an entry to a list, at the given place unless it has one of its own.</summary>
    public static void AddEntry(DebugUIEntry entry, DebugUIAttribute placement, List<DebugUIEntry> entries)
    {
        if (entry.Path == "") entry.Path = placement.Path;
        if (entry.Order < 0) entry.Order = placement.Order;
        if (entry.TabOrder < 0) entry.TabOrder = placement.TabOrder;
        entries.Add(entry);
    }
}
