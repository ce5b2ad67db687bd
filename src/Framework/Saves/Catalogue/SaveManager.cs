using System.Diagnostics;
using Engine;

namespace Framework;

/// <summary>
/// The catalogue of the saves found at start-up: the main file, the backup and the archived copies of every slot. It
/// decides which copy of a slot is played. A damaged copy ranks below every other, and an archived one below a sound
/// main file or backup. Among the rest the newest wins, and at equal times the one whose checksum matches. A file that
/// loses is preserved unless it is just an earlier save. If a later version of the game has saved the best copy, the
/// slot is left alone until the game has been updated.
/// </summary>
public static class SaveManager
{
    /// <summary>The number of save slots. Slots are numbered from 1.</summary>
    public const int SAVE_COUNT = 3;

    /// <summary>Stands for "whichever slot was saved last" where a slot number is asked for.</summary>
    public const int MostRecent = -1;

    static List<SaveCopy>? copies;      // the best first, unplayable ones last

    /// <summary>Raised after the saves have been read from the disk, and after a slot has been deleted.</summary>
    public static event Action? onAvailableSavesChanged;

    /// <summary>Whether a saves folder could not be listed, so that a slot that looks empty may not be.</summary>
    public static bool HasUnlistedFolder { get; private set; }

    /// <summary>Whether a slot is being deleted. Its run is still listed, but must not be opened any more.</summary>
    public static bool IsDeleting { get; private set; }

    public static bool HasAnySave => GetSave(MostRecent) is not null;

    /// <summary>The numbers of all save slots.</summary>
    public static IEnumerable<int> Slots => Enumerable.Range(1, SAVE_COUNT);

    public static bool HasSlotAvailableSave(int id) => id > 0 && GetSave(id) is not null;

    /// <summary>
    /// Returns whether a slot (any slot for <see cref="MostRecent"/>) has a damaged or unreadable file.
    /// </summary>
    public static bool HasBrokenSave(int id) => CopiesOf(id).Any(static copy => copy.Integrity == Integrity.Damaged);

    /// <summary>
    /// Returns whether a later version of the game has saved a slot's run. It can be deleted, but neither played nor
    /// replaced.
    /// </summary>
    public static bool NeedsLaterVersion(int id) => BestCopyOf(id) is { IsFromLaterVersion: true };

    /// <summary>
    /// Returns the first slot that holds neither a save file, readable or not, nor the loaded run once that has been
    /// saved. Returns null if all slots are taken.
    /// </summary>
    public static int? FindFreeSlot()
    {
        int? loadedSlot = GameSave.Instance is { IsNew: false } loaded ? loaded.id : null;
        foreach (int id in Slots)
        {
            if (id != loadedSlot && !HasSlotAvailableSave(id) && !HasBrokenSave(id)) return id;
        }
        return null;
    }

    /// <summary>
    /// Returns the best save of a slot (of all slots for <see cref="MostRecent"/>) as it was found at start-up, or null
    /// if there is none that can be played, by this version of the game or by a later one.
    /// </summary>
    public static GameSave? GetSave(int id) => BestCopyOf(id)?.Save;

    /// <summary>Rebuilds the save catalogue from the disk and archives the best save of each slot.</summary>
    public static async Task LoadAllSaves()
    {
        // A run that is handed over keeps its slot. What the cloud has there by now waits for the next start.
        if (GameSave.ReloadGameSave is null) await ManagedFileSystem.FileHandler.SynchronizeAsync();

        long start = Stopwatch.GetTimestamp();

        // On a worker throughout, so that it need not wait for the long first frames of the game.
        var (files, isComplete, found) = await Task.Run(static async () =>
        {
            var (files, isComplete) = await ReadAllFiles();
            return (files, isComplete, files.Select(static file => new SaveCopy(file)).ToList());
        });
        HasUnlistedFolder = !isComplete;
        copies = found;
        RankCopies();

        // In an archive that could not be listed, a new copy might take the name of an old one.
        if (isComplete && !GameResetter.isReloading) ArchiveSaves(files);
        onAvailableSavesChanged.InvokeSafely(nameof(SaveManager));

        int count = copies.Count(static copy => copy.Save is not null);
        Log.Message($"[SaveManager]Loaded {count} saves. Took {Stopwatch.GetElapsedTime(start).TotalSeconds:0.000}s.");
    }

    /// <summary>
    /// Tries the copies of a slot (of all slots for <see cref="MostRecent"/>) from best to worst until one loads and
    /// becomes the current run. Returns that save, or null if none loads.
    /// </summary>
    public static async Task<GameSave?> LoadBestSave(int id)
    {
        while (BestPlayableCopyOf(id) is { Save: { } save } copy)
        {
            Log.Message($"[SaveManager] Getting save from path {copy.FilePath}");

            bool isStrict = copy.Integrity == Integrity.Unverified;     // an unknown member is the only sign of damage
            if (await save.TryDeserialize(isStrict)) return save;

            if (isStrict) copy.Integrity = Integrity.Damaged;           // now a last resort
            else RemoveSaveInstance(copy);
            RankCopies();
        }

        if (HasAnySave) Log.Message($"[SaveManager] Trying to load from Slot {id}, but no save was found.");
        else Log.Message("[SaveManager] No saves available.");
        return null;
    }

    /// <summary>
    /// Returns the warning that the player has to see after a slot was loaded or could not be, or null if all is well.
    /// </summary>
    public static LocalizedText? GetLoadWarning(int id)
    {
        if (HasUnlistedFolder) return Text.Key("Error_Folder");

        var loaded = BestPlayableCopyOf(id);
        if (loaded is not null && IsInDoubt(loaded)) return Text.Key("Error_Load_Altered");
        if (loaded is not null && !IsLatest(loaded)) return Text.Key("Error_Load");
        if (NeedsLaterVersion(id))
            return Text.Key("Error_Load_Later").With("$Date", Text.DateWithYear(GetSave(id)!.currentDate));
        return loaded is null && HasBrokenSave(id) ? Text.Key("Error_Load_New") : null;
    }

    /// <summary>
    /// Deletes every copy of a slot, and returns whether none is left. The best copy goes last, so that a failure
    /// leaves the run as it was.
    /// </summary>
    public static async Task<bool> DeleteSave(int id)
    {
        IsDeleting = true;
        try
        {
            if (!await TryDeleteCopies(id)) return false;
        }
        finally
        {
            IsDeleting = false;
        }

        copies?.RemoveAll(copy => copy.Slot == id);
        onAvailableSavesChanged.InvokeSafely(nameof(SaveManager));
        return true;
    }

    static async Task<bool> TryDeleteCopies(int id)
    {
        var (files, isComplete) = await ReadAllFiles();
        if (!isComplete) return false;      // a copy that was overlooked would bring the run back

        string[] ranked = [.. CopiesOf(id).Select(static copy => copy.FilePath)];
        var paths = files.Select(static file => file.Path).Where(path => SaveCopy.IsNamedAfter(id, path));
        foreach (string path in ranked.Union(paths).Reverse())
        {
            bool isArchived = SaveArchive.IsArchiveOf(id, path);
            var store = isArchived ? ManagedFileSystem.ArchiveHandler : ManagedFileSystem.FileHandler;
            if (!await store.DeleteFileAsync(path)) return false;
        }

        ManagedFileSystem.FileHandler.StopSharing(GameSave.ToSaveFile(id));
        return true;
    }

    static IEnumerable<SaveCopy> CopiesOf(int id) => copies?.Where(copy => id < 0 || copy.Slot == id) ?? [];

    static SaveCopy? BestCopyOf(int id) => CopiesOf(id).FirstOrDefault(static copy => copy.Save is not null);

    static SaveCopy? BestPlayableCopyOf(int id) =>
        CopiesOf(id).FirstOrDefault(static copy => copy.Save is not null && !NeedsLaterVersion(copy.Slot));

    /// <summary>Reads the main files, the backups and the archived copies of all slots, in that order.</summary>
    static async Task<FolderContents> ReadAllFiles()
    {
        var store = ManagedFileSystem.FileHandler;
        var saves = await store.ReadAllFilesAsync(GameSave.SaveDirectory, GameSave.Extension);
        var archive = await SaveArchive.ReadAll();

        // The files of a folder that cannot be listed may still be reached by their names.
        var files = new List<StoredFile>();
        if (!saves.IsComplete)
        {
            foreach (int id in Slots) files.AddRange(await store.ReadFileAsync(GameSave.ToSaveFile(id)));
        }

        files.AddRange([.. saves.Files, .. archive.Files]);
        return new([.. files.DistinctBy(static file => file.Path)], saves.IsComplete && archive.IsComplete);
    }

    /// <summary>Sorts the save files from best to worst, and protects those that no save may overwrite.</summary>
    static void RankCopies()
    {
        // The sort is stable: among equals the main file stays ahead of its backup, and that ahead of the archive.
        copies =
        [
            .. CopiesOf(MostRecent)
                .OrderBy(static copy => copy.Save is null)
                .ThenBy(static copy => copy.Save?.IsFromDemo)
                .ThenBy(static copy => copy.Integrity == Integrity.Damaged)
                .ThenBy(IsReplaced)
                .ThenByDescending(static copy => copy.SavedAt)
                .ThenBy(static copy => copy.IsFromLaterVersion)
                .ThenBy(static copy => copy.Integrity)
                .ThenByDescending(HasTwin),
        ];

        foreach (var copy in copies.Where(static copy => !copy.IsArchived && !CanOverwrite(copy)))
        {
            ManagedFileSystem.FileHandler.Preserve(copy.FilePath);
        }
    }

    /// <summary>
    /// Returns whether an archived copy has a sound main file or backup. Those rank above it even if they are older:
    /// then the player has chosen them over a newer copy.
    /// </summary>
    static bool IsReplaced(SaveCopy copy) =>
        copy.IsArchived && SoundCopiesBeside(copy).Any(static other => !other.IsArchived);

    /// <summary>
    /// Returns whether a save file holds nothing but the run that its slot plays, or an earlier save of it.
    /// </summary>
    static bool CanOverwrite(SaveCopy copy)
    {
        if (copy.Save is null || copy.IsFromLaterVersion || IsInDoubt(copy)) return false;

        var best = BestCopyOf(copy.Slot)!;
        bool areBothVerified = copy.Integrity == Integrity.Verified && best.Integrity == Integrity.Verified;
        return areBothVerified || copy.ContentHash == best.ContentHash;
    }

    /// <summary>
    /// Returns whether a save file is damaged, or has no checksum and disagrees with the slot's main file or backup
    /// while no other copy confirms it.
    /// </summary>
    static bool IsInDoubt(SaveCopy copy) => copy.Integrity switch
    {
        Integrity.Verified => false,
        Integrity.Unverified => !HasTwin(copy) && SoundCopiesBeside(copy).Any(static other => !other.IsArchived),
        _ => true,
    };

    /// <summary>Returns whether a save file is what its slot was last saved as, as far as one can tell.</summary>
    static bool IsLatest(SaveCopy copy) =>
        !copy.IsArchived && CopiesOf(copy.Slot).All(other => other.IsArchived || other.SavedAt <= copy.SavedAt);

    /// <summary>Returns whether another save file of the same slot has the same content.</summary>
    static bool HasTwin(SaveCopy copy) => SoundCopiesBeside(copy).Any(other => other.ContentHash == copy.ContentHash);

    static IEnumerable<SaveCopy> SoundCopiesBeside(SaveCopy copy) =>
        CopiesOf(copy.Slot).Where(other => other != copy && other.IsSound);

    static void RemoveSaveInstance(SaveCopy copy)
    {
        Log.Message($"[SaveManager] Removing instance of save at {copy.FilePath} from available saves.");
        copy.Reject();
    }

    static void ArchiveSaves(IReadOnlyList<StoredFile> files)
    {
        foreach (int id in Slots)
        {
            if (BestCopyOf(id) is not { } best || IsInDoubt(best)) continue;

            string text = files.First(file => file.Path == best.FilePath).Text;
            SaveArchive.Add(best, text, [.. CopiesOf(id).Where(static copy => copy.IsArchived)]);
        }
    }
}
