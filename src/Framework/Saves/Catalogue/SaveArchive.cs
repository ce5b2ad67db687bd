using System.Globalization;

namespace Framework;

/// <summary>
/// Keeps dated copies of the last five saves with which each slot was found at start-up. In a folder of their own it
/// keeps the copies that the player has rejected in favour of another machine's.
/// </summary>
static class SaveArchive
{
    const int CopiesPerSlot = 5;
    const int RejectedCopiesPerSlot = 20;
    const string RejectedFolder = "Rejected";

    /// <summary>The full path of the folder with the rejected copies.</summary>
    public static string RejectedPath => Path.Combine(ManagedFileSystem.ArchivePath, RejectedFolder);

    public static Task<FolderContents> ReadAll() =>
        ManagedFileSystem.ArchiveHandler.ReadAllFilesAsync("", GameSave.Extension);

    /// <summary>Returns whether a path has the name of an archived save of the given slot.</summary>
    public static bool IsArchiveOf(int slot, string path) =>
        Path.GetFileName(path).StartsWith(NamePrefix(slot), StringComparison.Ordinal);

    /// <summary>Archives a save unless it is archived already, and then deletes the slot's oldest copies.</summary>
    /// <param name="text">The file's text exactly as it was read, with its checksum or the lack of one.</param>
    /// <param name="archived">The slot's archived copies, the best first.</param>
    public static void Add(SaveCopy copy, string text, SaveCopy[] archived)
    {
        var store = ManagedFileSystem.ArchiveHandler;
        var sound = archived.Where(static old => old.IsSound).ToArray();
        bool isArchived = sound.Any(old => old.ContentHash == copy.ContentHash);
        string name = FindFreeName(copy.Slot, archived.Select(static old => old.FilePath));
        if (!isArchived) store.WriteFileAsync(name, text);

        int kept = isArchived ? CopiesPerSlot : CopiesPerSlot - 1;
        DeleteOldest(sound.Select(static old => old.FilePath), kept);
    }

    /// <summary>
    /// Archives a copy of a run that the player has rejected, and returns whether it is safely stored.
    /// </summary>
    /// <param name="saveFile">The name of the run's save file.</param>
    public static async Task<bool> KeepRejected(string saveFile, string text)
    {
        var store = ManagedFileSystem.ArchiveHandler;
        var rejected = await store.ReadAllFilesAsync(RejectedFolder, GameSave.Extension);
        if (!rejected.IsComplete) return false;
        if (rejected.Files.Any(old => old.Text == text)) return true;

        int slot = SaveManager.Slots.First(slot => GameSave.ToSaveFile(slot) == saveFile);
        string[] paths = [.. rejected.Files.Select(static old => old.Path).Where(path => IsArchiveOf(slot, path))];
        if (!await store.WriteFileAsync($"{RejectedFolder}/{FindFreeName(slot, paths)}", text)) return false;

        DeleteOldest(paths, kept: RejectedCopiesPerSlot - 1);
        return true;
    }

    /// <summary>Deletes the oldest of several copies. Those from a time when the clock was ahead go first.</summary>
    static void DeleteOldest(IEnumerable<string> paths, int kept)
    {
        string now = ToStamp(DateTime.Now);
        var newestFirst = paths
            .OrderBy(path => string.CompareOrdinal(GetStamp(path), now) > 0)
            .ThenByDescending(GetStamp, StringComparer.Ordinal);
        foreach (string path in newestFirst.Skip(kept)) ManagedFileSystem.ArchiveHandler.DeleteFileAsync(path);
    }

    static string FindFreeName(int slot, IEnumerable<string> archivedPaths)
    {
        string[] names = [.. archivedPaths.Select(static path => Path.GetFileName(path))];
        for (var time = DateTime.Now; ; time = time.AddSeconds(1))
        {
            string name = NamePrefix(slot) + ToStamp(time) + GameSave.Extension;
            if (!names.Contains(name)) return name;
        }
    }

    static string NamePrefix(int slot) => $"SaveBackup_{slot}_";

    static string ToStamp(DateTime time) => time.ToString("yyyyMMddHHmmss", CultureInfo.InvariantCulture);

    static string GetStamp(string path) => Path.GetFileNameWithoutExtension(path).Split('_')[^1];
}
