using System.Diagnostics;
using System.Globalization;
using Engine;

namespace Game;

/// <summary>
/// All saves that the start found: of each run the file itself, its second copy and older ones from the archive, the newest
/// first. They are documents; only one of them is being played.
/// </summary>
public static class SaveManager
{
    /// <summary>Runs are numbered from 1.</summary>
    public const int SAVE_COUNT = 3;
    public const int MostRecent = -1;

    const int ArchivedPerSlot = 5;
    const string Ending = ".save", Archived = "SaveBackup_";
    static readonly List<GameSave> _availableSaves = [];
    static readonly HashSet<string> broken = [];            // names of files

    /// <summary>The saves have been read, or one was deleted.</summary>
    public static event Action? onAvailableSavesChanged;

    public static bool HasAnySave => _availableSaves.Count > 0;
    public static bool HasSlotAvailableSave(int id) => _availableSaves.Exists(save => save.id == id);

    /// <summary>There is a file of that slot, or of any for <see cref="MostRecent"/>, but nobody can read it.</summary>
    public static bool HasBrokenSave(int id) => id < 0 ? broken.Count > 0 : broken.Contains(Path.GetFileName(GameSave.ToSaveFile(id)));

    /// <summary>Older than the last save of its run: that one could not be read.</summary>
    public static bool IsArchived(GameSave save) => Path.GetFileName(save.FilePath).StartsWith(ArchiveName(save.id), StringComparison.Ordinal);

    /// <summary>The newest save of a slot as the start found it, or of all slots for <see cref="MostRecent"/>.</summary>
    public static GameSave? GetSave(int id) => _availableSaves.Find(save => id < 0 || save.id == id);

    public static async Task LoadAllSaves()
    {
        long start = Stopwatch.GetTimestamp();
        var files = (await ManagedFileSystem.FileHandler.ReadAllFilesAsync(GameSave.Folder, Ending)).Concat(await ReadArchive());
        _availableSaves.Clear();
        _availableSaves.AddRange(await Task.Run(() => Read(files)));
        ArchiveSaves();
        onAvailableSavesChanged.CallEach(nameof(SaveManager));
        Log.Message($"[SaveManager]Loaded {_availableSaves.Count} saves. Took {Stopwatch.GetElapsedTime(start).TotalSeconds:0.000}s.");
    }

    /// <summary>It cannot be played. The file stays, and so does what is in it if the slot is used again.</summary>
    public static async Task RemoveSaveInstance(GameSave save)
    {
        Log.Message($"[SaveManager] Removing instance of save at {save.FilePath} from available saves.");
        _availableSaves.Remove(save);
        if (!IsArchived(save)) foreach (var copy in await ManagedFileSystem.FileHandler.ReadFileAsync(GameSave.ToSaveFile(save.id))) KeepAside(copy);
    }

    /// <summary>With all copies there are.</summary>
    public static async Task DeleteSave(int id)
    {
        await ManagedFileSystem.FileHandler.DeleteFileAsync(GameSave.ToSaveFile(id));
        foreach (var save in _availableSaves.Where(save => save.id == id)) await ManagedFileSystem.FileHandler.DeleteFileAsync(save.FilePath);       // whatever name the file has
        foreach (var copy in await ReadArchive())
            if (Path.GetFileName(copy.Path).StartsWith(ArchiveName(id), StringComparison.Ordinal)) await ManagedFileSystem.ArchiveHandler.DeleteFileAsync(copy.Path);
        _availableSaves.RemoveAll(save => save.id == id);
        onAvailableSavesChanged.CallEach(nameof(SaveManager));
    }

    static Task<IReadOnlyList<StoredFile>> ReadArchive() => ManagedFileSystem.ArchiveHandler.ReadAllFilesAsync("", Ending);

    /// <summary>Runs of a demo come last. The first demo was another game.</summary>
    static GameSave[] Read(IEnumerable<StoredFile> files) =>
    [
        .. files.Select(Read).OfType<GameSave>().Where(static save => !save.IsFromDemo || save.gameVersion.Contains("NewDemo", StringComparison.Ordinal))
            .OrderBy(static save => save.IsFromDemo).ThenByDescending(static save => save.SavedAt.ToUniversalTime()),
    ];

    static GameSave? Read(StoredFile file)
    {
        try
        {
            var save = SaveJson.Read<GameSave>(file.Text)!;
            save.FilePath = file.Path;
            _ = save.SavedAt;            // fails for a number that is no date
            return save;
        }
        catch (Exception error)
        {
            Log.Warning($"[SaveManager] Found broken save at {file.Path}\n Error: {error.Message}");
            KeepAside(file);
            return null;
        }
    }

    static void KeepAside(StoredFile file)
    {
        string name = Path.GetFileName(file.Path);
        if (name.StartsWith(Archived, StringComparison.Ordinal)) return;
        broken.Add(name);
        ManagedFileSystem.KeepAside(GameSave.Folder, file);
    }

    /// <summary>Each start keeps the newest save of every run, unless that is in the archive already, and drops the oldest.</summary>
    static void ArchiveSaves()
    {
        if (GameResetter.isReloading) return;
        string stamp = DateTime.Now.ToString("yyyyMMddHHmmss", CultureInfo.InvariantCulture);
        for (int id = 1; id <= SAVE_COUNT; id++)
        {
            if (GetSave(id) is not { } newest) continue;
            var archived = _availableSaves.Where(save => save.id == id && IsArchived(save)).ToArray();
            bool isThere = archived.Any(copy => copy.lastEdited == newest.lastEdited);
            if (!isThere)
                ManagedFileSystem.ArchiveHandler.WriteFileAsync($"{ArchiveName(id)}{stamp}.save", Snapshot.Of(newest).ToText);
            foreach (var old in archived.Skip(isThere ? ArchivedPerSlot : ArchivedPerSlot - 1)) ManagedFileSystem.ArchiveHandler.DeleteFileAsync(old.FilePath);
        }
    }

    static string ArchiveName(int id) => $"{Archived}{id}_";
}
