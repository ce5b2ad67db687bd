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
        var sound = archived.Where(static old => old.IsSound).ToArray();

        bool isArchived = sound.Any(old => old.ContentHash == copy.ContentHash);
        if (!isArchived) store.WriteFileAsync(FindFreeName(copy.Slot, archived), text);

        int kept = isArchived ? CopiesPerSlot : CopiesPerSlot - 1;
        foreach (var old in sound.Skip(kept)) store.DeleteFileAsync(old.FilePath);
    }

    static string FindFreeName(int slot, SaveCopy[] archived)
    {
        for (var time = DateTime.Now; ; time = time.AddSeconds(1))
        {
            string stamp = time.ToString("yyyyMMddHHmmss", CultureInfo.InvariantCulture);
            string name = NamePrefix(slot) + stamp + GameSave.Extension;
            if (!archived.Any(old => Path.GetFileName(old.FilePath) == name)) return name;
        }
    }

    static string NamePrefix(int slot) => $"SaveBackup_{slot}_";
}
