using Engine;

namespace Framework;

/// <summary>The text of a save file, and the header of its run.</summary>
sealed record SavedRun(string Text, GameSave Header)
{
    public int SecondsPlayed => Header.secondsPlayed;

    /// <summary>A hash that tells this save from every other.</summary>
    public ulong Hash { get; } = JsonChecksum.Hash(Text);

    /// <summary>Returns the newest of several copies of a run, or null if none is sound.</summary>
    public static SavedRun? FindNewest(IEnumerable<StoredFile> copies) => copies
        .Select(static file => (file.Text, Copy: new SaveCopy(file)))
        .Where(static file => file.Copy.IsSound)
        .OrderByDescending(static file => file.Copy.SavedAt)
        .Select(static file => new SavedRun(file.Text, file.Copy.Save!))
        .FirstOrDefault();
}
