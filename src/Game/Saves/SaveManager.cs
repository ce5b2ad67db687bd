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
    public static bool HasBrokenSave(int id) => id < 0 ? broken.Count > 0 : broken.Contains(FileNameOf(id));

    /// <summary>Older than the last save of its run: that one could not be read.</summary>
    public static bool IsArchived(GameSave save) => IsArchived(save.FilePath, save.id);

    /// <summary>The newest save of a slot as the start found it, or of all slots for <see cref="MostRecent"/>.</summary>
    public static GameSave? GetSave(int id) => _availableSaves.Find(save => id < 0 || save.id == id);

    public static async Task LoadAllSaves()
    {
        long start = Stopwatch.GetTimestamp();
        var files = (await ManagedFileSystem.FileHandler.ReadAllFilesAsync(GameSave.SaveDirectory, Ending)).Concat(await ReadArchive());
        _availableSaves.Clear();
        _availableSaves.AddRange(await Task.Run(() => Read(files)));
        ArchiveSaves();
        onAvailableSavesChanged.InvokeSafely(nameof(SaveManager));
        Log.Message($"[SaveManager]Loaded {_availableSaves.Count} saves. Took {Stopwatch.GetElapsedTime(start).TotalSeconds:0.000}s.");
    }

    /// <summary>It cannot be played. The file stays, and so does what is in it if the slot is used again.</summary>
    public static void RemoveSaveInstance(GameSave save)
    {
        Log.Message($"[SaveManager] Removing instance of save at {save.FilePath} from available saves.");
        _availableSaves.Remove(save);
        NoteBroken(save.FilePath);
    }

    /// <summary>With all copies there are, the oldest first: if one of them cannot be deleted, the run stays as it was left.</summary>
    public static async Task<bool> DeleteSave(int id)
    {
        var archived = (await ReadArchive()).Select(static copy => copy.Path).Where(path => IsArchived(path, id));
        string[] others = [.. _availableSaves.Where(save => save.id == id).Select(static save => save.FilePath).Reverse()];      // whatever names they have
        if (!await Delete(ManagedFileSystem.ArchiveHandler, archived) || !await Delete(ManagedFileSystem.FileHandler, [.. others, GameSave.ToSaveFile(id)])) return false;
        _availableSaves.RemoveAll(save => save.id == id);
        broken.Remove(FileNameOf(id));
        onAvailableSavesChanged.InvokeSafely(nameof(SaveManager));
        return true;
    }

    /// <summary>Tells the player what is wrong with the saves, and where they lie.</summary>
    /// <returns>The number of the answer.</returns>
    public static Task<int> ShowAlert(string problem, params string[] answers) => Alert.Ask(
        Text.Key("Error_Title"),
        Text.Key(problem).With("$Folder", Text.Verbatim(Path.Combine(DataFolder.Path, GameSave.SaveDirectory))),
        [.. answers.Select(Text.Key)]);

    static async Task<bool> Delete(IFileHandler store, IEnumerable<string> paths)
    {
        foreach (string path in paths)
            if (!await store.DeleteFileAsync(path)) return false;
        return true;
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
            var save = SaveJson.Read<GameSave>(file.Text);
            if (save is not { id: >= 1 and <= SAVE_COUNT, _saveStringDict.Count: > 0, gameVersion: not null, currentDate: not null, startScene.Length: > 0 })
                throw new InvalidDataException("This is no run.");
            save.FilePath = file.Path;
            _ = save.SavedAt;            // fails for a number that is no date
            return save;
        }
        catch (Exception error)
        {
            Log.Warning($"[SaveManager] Found broken save at {file.Path}\n Error: {error.Message}");
            NoteBroken(file.Path);
            return null;
        }
    }

    static void NoteBroken(string path)
    {
        string name = Path.GetFileName(path);
        if (name.StartsWith(Archived, StringComparison.Ordinal)) return;
        broken.Add(name);
        ManagedFileSystem.FileHandler.Preserve(path);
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

    static bool IsArchived(string path, int id) => Path.GetFileName(path).StartsWith(ArchiveName(id), StringComparison.Ordinal);
    static string FileNameOf(int id) => Path.GetFileName(GameSave.ToSaveFile(id));
    static string ArchiveName(int id) => $"{Archived}{id}_";
}
