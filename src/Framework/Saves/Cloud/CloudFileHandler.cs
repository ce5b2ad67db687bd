using System.Collections.Concurrent;
using Engine;

namespace Framework;

/// <summary>
/// The file store of players who share their runs between machines. It keeps all files in a store on this machine, and
/// copies the runs to the cloud in the background: no file operation waits for the cloud or fails because of it.
/// </summary>
/// <param name="files">The store on this machine.</param>
public sealed class CloudFileHandler(IFileHandler files, ICloudSaves cloud) : IFileHandler
{
    /// <summary>How long quitting and restarting wait for the cloud.</summary>
    static readonly TimeSpan maxWait = TimeSpan.FromSeconds(5);

    readonly CloudSync sync = new(files, cloud);
    readonly WorkQueue cloudQueue = new();      // so that no two changes of a manifest overlap
    readonly ConcurrentDictionary<string, Task<bool>> latestWrites = [];
    readonly HashSet<ulong> waitingForUpdate = [];      // hashes of runs in the cloud about which the player knows

    public Task Idle => Task.WhenAll(
        files.Idle, sync.LocalManifest.Idle, Task.WhenAny(cloudQueue.Completion, Task.Delay(maxWait)));

    public SharingState Sharing => sync.State;

    /// <summary>Writes a file on this machine, and then uploads it if it is a run.</summary>
    public Task<bool> WriteFileAsync(string fileName, Func<string> body)
    {
        string text = "";
        int secondsPlayed = GameSave.Instance?.secondsPlayed ?? 0;
        var header = new GameSave { secondsPlayed = secondsPlayed };        // an upload needs no more of it
        var writing = files.WriteFileAsync(fileName, () => text = body());
        latestWrites[fileName] = writing;

        // Not in the cloud's queue: the next start has to know what this machine meant to upload.
        var recording = sync.LocalManifest.ChangeAfter(writing, manifest => manifest.SetEntry(fileName, secondsPlayed));
        if (!CloudMirror.IsSyncableFile(fileName)) return writing;

        cloudQueue.Add(async () =>
        {
            bool isWritten = await recording;
            var latest = latestWrites[fileName];
            bool isReplaced = latest != writing && await latest;        // the next save is uploaded instead
            return isWritten && !isReplaced && await sync.Upload(fileName, new(text, header));
        });
        return writing;
    }

    public Task<IReadOnlyList<StoredFile>> ReadFileAsync(string fileName) => files.ReadFileAsync(fileName);

    public Task<FolderContents> ReadAllFilesAsync(string folder, string extension) =>
        files.ReadAllFilesAsync(folder, extension);

    /// <summary>Deletes a file on this machine, and then in the cloud unless only one copy of it was named.</summary>
    public Task<bool> DeleteFileAsync(string fileName)
    {
        var deletion = files.DeleteFileAsync(fileName);
        if (CloudMirror.IsSyncableFile(fileName)) StopSharingAfter(deletion, fileName);
        return deletion;
    }

    /// <summary>Deletes a folder on this machine, and then its runs in the cloud.</summary>
    public Task<bool> DeleteAllFilesInFolder(string folder)
    {
        var deletion = files.DeleteAllFilesInFolder(folder);
        var runs = SaveManager.Slots.Select(GameSave.ToSaveFile);
        foreach (string run in runs.Where(run => run.StartsWith($"{folder}/", StringComparison.Ordinal)))
        {
            StopSharingAfter(deletion, run);
        }
        return deletion;
    }

    public void StopSharing(string fileName) => StopSharingAfter(Task.FromResult(true), fileName);

    public void Preserve(string path) => files.Preserve(path);

    /// <summary>
    /// Copies each run that only this machine or only the cloud has to the other. The player is asked about a run that
    /// was played on elsewhere, and about one that has left the cloud.
    /// </summary>
    public async Task SynchronizeAsync()
    {
        var differences = await cloudQueue.Add(sync.CompareAll);
        bool hasLostRuns = differences.Exists(static one => one is { Cloud: null, IsContinued: false });
        bool isEmptied = hasLostRuns && await cloudQueue.Add(sync.IsCloudEmpty);
        if (isEmptied && !await SaveConflictQuestion.AskToRefillCloud())
        {
            sync.Pause();
            return;
        }

        _ = cloudQueue.Add(sync.CorrectManifest);
        foreach (var difference in differences)
        {
            var (fileName, local, run, isContinued) = difference;
            if (isContinued) _ = cloudQueue.Add(() => sync.Upload(fileName, local));
            else if (run is not null) await Resolve(fileName, local, run);
            else if (isEmptied || await SaveConflictQuestion.AskToKeepRun(local.Header)) Keep(fileName, local);
            else await Delete(fileName);
        }
    }

    /// <summary>
    /// Lets the player choose between two copies of a run. If the other copy cannot be archived, or the chosen one
    /// cannot be written, nothing changes and the player is told. If a later version of the game has saved one of them,
    /// both stay until the game has been updated, which the player is told once.
    /// </summary>
    async Task Resolve(string fileName, SavedRun local, SavedRun run)
    {
        if (local.Header.IsFromLaterVersion || run.Header.IsFromLaterVersion)
        {
            if (waitingForUpdate.Add(run.Hash)) await SaveConflictQuestion.AskToUpdateGame(local.Header, run.Header);
            return;
        }

        var choice = await SaveConflictQuestion.ShowConflictDialogAsync(local.Header, run.Header);
        bool usesCloud = choice == ConflictChoice.UseCloud;
        bool isResolved = await SaveArchive.KeepRejected(fileName, usesCloud ? local.Text : run.Text)
            && (!usesCloud || await cloudQueue.Add(() => sync.Fetch(fileName, run)));

        if (!isResolved) SaveAlerts.ShowAfterStart(Text.Key("Error_Save"));
        else if (!usesCloud) Keep(fileName, local, run);
    }

    void Keep(string fileName, SavedRun local, SavedRun? rejected = null) =>
        cloudQueue.Add(() => sync.UploadInstead(fileName, local, rejected));

    static async Task Delete(string fileName)
    {
        int slot = SaveManager.Slots.First(slot => GameSave.ToSaveFile(slot) == fileName);
        if (!await SaveManager.DeleteSave(slot)) SaveAlerts.ShowAfterStart(Text.Key("Error_Delete"));
    }

    void StopSharingAfter(Task<bool> deletion, string fileName)
    {
        var marking = sync.MarkAsDeletedAfter(deletion, fileName);
        cloudQueue.Add(async () => await marking && await sync.Delete(fileName));
    }
}
