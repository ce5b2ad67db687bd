using System.Globalization;

namespace Game;

/// <summary>Keeps dated copies of the last five saves with which each slot was found at start-up.</summary>
static class SaveArchive
{
    const int CopiesPerSlot = 5;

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
        var sound = archived.Where(static old => old.IsSound)
            .OrderByDescending(static old => Path.GetFileName(old.FilePath), StringComparer.Ordinal)       // by date
            .ToArray();

        bool isArchived = sound.Any(old => old.ContentHash == copy.ContentHash);
        string name = FindFreeName(copy.Slot, archived.Select(static old => old.FilePath));
        if (!isArchived) store.WriteFileAsync(name, text);

        int kept = isArchived ? CopiesPerSlot : CopiesPerSlot - 1;
        foreach (var old in sound.Skip(kept)) store.DeleteFileAsync(old.FilePath);
    }

    /// <summary>
    /// Archives a copy of a run that the player has rejected, and returns whether it is safely stored.
    /// </summary>
    /// <param name="saveFile">The name of the run's save file.</param>
    public static async Task<bool> Keep(string saveFile, string text)
    {
        var archive = await ReadAll();
        if (!archive.IsComplete) return false;
        if (archive.Files.Any(old => old.Text == text)) return true;

        int slot = SaveManager.Slots.First(slot => GameSave.ToSaveFile(slot) == saveFile);
        string name = FindFreeName(slot, archive.Files.Select(static old => old.Path));
        return await ManagedFileSystem.ArchiveHandler.WriteFileAsync(name, text);
    }

    static string FindFreeName(int slot, IEnumerable<string> archivedPaths)
    {
        string[] names = [.. archivedPaths.Select(static path => Path.GetFileName(path))];
        for (var time = DateTime.Now; ; time = time.AddSeconds(1))
        {
            string stamp = time.ToString("yyyyMMddHHmmss", CultureInfo.InvariantCulture);
            string name = NamePrefix(slot) + stamp + GameSave.Extension;
            if (!names.Contains(name)) return name;
        }
    }

    static string NamePrefix(int slot) => $"SaveBackup_{slot}_";
}
