using Engine;

namespace Game;

/// <summary>
/// The file store of players who share their runs between machines. It keeps all files in a store on this machine, and
/// copies the runs to the cloud in the background: no file operation waits for the cloud or fails because of it.
/// </summary>
/// <param name="files">The store on this machine.</param>
public sealed class CloudFileHandler(IFileHandler files, ICloudSaves cloud) : IFileHandler
{
    const string LocalManifestFileName = "local_save_manifest.json";

    /// <summary>Stands in the local manifest for the playing time of a run that is still to leave the cloud.</summary>
    const int Deleted = -1;

    /// <summary>How long quitting and restarting wait for the cloud.</summary>
    static readonly TimeSpan maxWait = TimeSpan.FromSeconds(5);

    readonly CloudMirror mirror = new(cloud);
    readonly WorkQueue cloudQueue = new();      // so that no two changes of a manifest overlap

    /// <summary>
    /// The playing times of the copies in the cloud that the runs of this session continue, by file name. Such a copy
    /// is replaced without a question. Used only within the queue.
    /// </summary>
    readonly Dictionary<string, int> continuedTimes = [];

    public Task Idle => Task.WhenAll(files.Idle, Task.WhenAny(cloudQueue.Completion, Task.Delay(maxWait)));

    static bool IsCloudAvailable => GameAccount.Service.IsSignedIn;

    /// <summary>Writes a file on this machine, and then uploads it if it is a run.</summary>
    public Task<bool> WriteFileAsync(string fileName, Func<string> body)
    {
        string text = "";
        int secondsPlayed = GameSave.Instance?.secondsPlayed ?? 0;
        var writing = files.WriteFileAsync(fileName, () => text = body());
        AfterSuccess(writing, async () =>
        {
            await ChangeLocalManifest(manifest => manifest.SetEntry(fileName, secondsPlayed));
            if (!CloudMirror.IsSyncableFile(fileName)) return;

            if (!await MayHoldUnknownRun(fileName)) await Upload(fileName, new(text, secondsPlayed));
            else Log.Message($"[CloudSave] The cloud may hold another {fileName}. The next start will compare them.");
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
        if (CloudMirror.IsSyncableFile(fileName)) AfterSuccess(deletion, () => DeleteFromCloud(fileName));
        return deletion;
    }

    /// <summary>Deletes a folder on this machine, and then its runs in the cloud.</summary>
    public Task<bool> DeleteAllFilesInFolder(string folder)
    {
        var deletion = files.DeleteAllFilesInFolder(folder);
        var runs = SaveManager.Slots.Select(GameSave.ToSaveFile);
        foreach (string run in runs.Where(run => run.StartsWith($"{folder}/", StringComparison.Ordinal)))
        {
            AfterSuccess(deletion, () => DeleteFromCloud(run));
        }
        return deletion;
    }

    public void Preserve(string path) => files.Preserve(path);

    /// <summary>
    /// Fetches the runs that only the cloud has. Where this machine and the cloud hold a run with different playing
    /// times, the player chooses which copy to keep; the other one goes into the archive.
    /// </summary>
    public async Task SynchronizeAsync()
    {
        if (!IsCloudAvailable) return;

        foreach (var conflict in await cloudQueue.Add(CompareWithCloud))
        {
            var choice = await SaveConflictQuestion.ShowConflictDialogAsync(
                conflict.Local.SecondsPlayed, conflict.Cloud.SecondsPlayed);
            if (!await Resolve(conflict, choice)) SaveAlerts.ShowAfterStart(Text.Key("Error_Save"));
        }
    }

    /// <summary>Fetches the runs that are missing here, and returns those that differ.</summary>
    async Task<List<SaveConflict>> CompareWithCloud()
    {
        var conflicts = new List<SaveConflict>();
        if (await mirror.ReadCloudManifestAsync() is not { } manifest) return conflicts;

        foreach (string fileName in manifest.GetAllFileNames().Where(CloudMirror.IsSyncableFile).Distinct())
        {
            int cloudSeconds = manifest.GetEntry(fileName)!.secondsPlayed;
            if (await Compare(fileName, cloudSeconds) is { } conflict) conflicts.Add(conflict);
        }
        return conflicts;
    }

    /// <summary>
    /// Returns whether the cloud may hold a run that this machine does not continue: another machine has saved it
    /// since, or the cloud was out of reach when the game started, or is now.
    /// </summary>
    async Task<bool> MayHoldUnknownRun(string fileName)
    {
        if (await mirror.ReadCloudManifestAsync() is not { } manifest) return true;

        var entry = manifest.GetEntry(fileName);
        if (entry is null || continuedTimes.GetValueOrDefault(fileName, Deleted) == entry.secondsPlayed) return false;

        return await mirror.DownloadFromCloudAsync(fileName) is not null;
    }

    async Task<SaveConflict?> Compare(string fileName, int cloudSeconds)
    {
        // The saves tell their playing times themselves: the local manifest misses what was played without a cloud.
        var copies = await files.ReadFileAsync(fileName);
        var local = SavedRun.FindNewest(copies);
        if (local?.SecondsPlayed == cloudSeconds)
        {
            continuedTimes[fileName] = cloudSeconds;
            return null;
        }

        bool isContinued = continuedTimes.GetValueOrDefault(fileName, Deleted) == cloudSeconds;
        if (local is not null && isContinued)
        {
            await Upload(fileName, local);      // it has failed before
            return null;
        }

        int? listedSeconds = (await ReadLocalManifest()).GetEntry(fileName)?.secondsPlayed;
        if (copies.Count == 0 && listedSeconds == Deleted)
        {
            await DeleteFromCloud(fileName);
            return null;
        }

        var run = await mirror.DownloadFromCloudAsync(fileName);
        if (run?.SecondsPlayed != cloudSeconds)
        {
            Log.Warning($"[CloudSave] The cloud does not hold {fileName} as its manifest lists it. It is left alone.");
            return null;
        }

        if (local is not null) return new(fileName, local, run);

        bool isOlder = copies.Count > 0 && listedSeconds != cloudSeconds;
        if (await ReplaceLocalCopies(fileName, run) && isOlder) SaveAlerts.ShowAfterStart(Text.Key("Error_Load"));
        return null;
    }

    /// <summary>
    /// Carries out the player's choice. Returns false, and changes nothing, if the other copy cannot be archived or the
    /// chosen one cannot be written.
    /// </summary>
    async Task<bool> Resolve(SaveConflict conflict, ConflictChoice choice)
    {
        var (fileName, local, run) = conflict;
        bool usesCloud = choice == ConflictChoice.UseCloud;
        if (!await SaveArchive.Keep(fileName, usesCloud ? local.Text : run.Text)) return false;
        if (usesCloud) return await cloudQueue.Add(() => ReplaceLocalCopies(fileName, run));

        _ = cloudQueue.Add(() =>
        {
            continuedTimes[fileName] = run.SecondsPlayed;
            return Upload(fileName, local);
        });
        return true;
    }

    /// <summary>Replaces all copies of a run on this machine. Damaged ones are set aside.</summary>
    async Task<bool> ReplaceLocalCopies(string fileName, SavedRun run)
    {
        foreach (var file in await files.ReadFileAsync(fileName))
        {
            if (SavedRun.FindNewest([file]) is null) files.Preserve(file.Path);
        }

        // An old backup that could not be replaced might be newer than the run, and would be played in its place.
        bool isReplaced = await files.WriteFileAsync(fileName, run.Text)
            && (await files.ReadFileAsync(fileName)).All(file => file.Text == run.Text);
        if (!isReplaced) return false;

        continuedTimes[fileName] = run.SecondsPlayed;
        await ChangeLocalManifest(manifest => manifest.SetEntry(fileName, run.SecondsPlayed));
        return true;
    }

    async Task<bool> Upload(string fileName, SavedRun run)
    {
        if (!IsCloudAvailable || !await mirror.UploadToCloudAsync(fileName, run)) return false;

        continuedTimes[fileName] = run.SecondsPlayed;
        return true;
    }

    /// <summary>Deletes a run in the cloud. If that fails, the next start tries again instead of fetching it.</summary>
    async Task DeleteFromCloud(string fileName)
    {
        await ChangeLocalManifest(manifest => manifest.SetEntry(fileName, Deleted));
        if (!IsCloudAvailable || !await mirror.DeleteFromCloudAsync(fileName)) return;

        await ChangeLocalManifest(manifest => manifest.RemoveEntry(fileName));
    }

    async Task<SaveManifest> ReadLocalManifest()
    {
        var copies = await files.ReadFileAsync(LocalManifestFileName);
        return copies.Select(static file => SaveManifest.Parse(file.Text)).FirstOrDefault(static one => one is not null)
            ?? new();
    }

    async Task ChangeLocalManifest(Action<SaveManifest> change)
    {
        var manifest = await ReadLocalManifest();
        change(manifest);
        await files.WriteFileAsync(LocalManifestFileName, SaveJson.Write(manifest, pretty: true));
    }

    /// <summary>Queues a step that follows an operation on this machine, unless that fails.</summary>
    void AfterSuccess(Task<bool> operation, Func<Task> step) => cloudQueue.Add(async () =>
    {
        await Task.WhenAny(operation);      // whoever started the operation handles its exception
        if (operation is not { IsCompletedSuccessfully: true, Result: true }) return false;

        await step();
        return true;
    });

    sealed record SaveConflict(string FileName, SavedRun Local, SavedRun Cloud);
}
