using Engine;

namespace Framework;

/// <summary>A run that is not the same on this machine and in the cloud.</summary>
/// <param name="Cloud">The cloud's run, or null if it has none any more.</param>
/// <param name="IsContinued">
/// Whether the run on this machine continues what the cloud has, and only has to be uploaded.
/// </param>
sealed record RunDifference(string FileName, SavedRun Local, SavedRun? Cloud, bool IsContinued);

/// <summary>
/// Copies runs between this machine and the cloud, and remembers which of the cloud's copies this machine has written.
/// Its methods must not run at the same time. None of them throws.
/// </summary>
/// <param name="files">The store on this machine.</param>
sealed class CloudSync(IFileHandler files, ICloudSaves cloud)
{
    /// <summary>Stands in the local manifest for the playing time of a run that is still to leave the cloud.</summary>
    const int Deleted = -1;

    static readonly string[] runNames = [.. SaveManager.Slots.Select(GameSave.ToSaveFile)];

    readonly CloudMirror mirror = new(cloud);
    readonly StoredDocument<KnownCopies> knownCopies = new(files, "known_cloud_copies.json", KnownCopies.Parse);
    readonly HashSet<string> waitingRuns = [];
    Dictionary<string, SavedRun> foundRuns = [];        // in the cloud, at the last comparison
    bool isPaused;

    /// <summary>The playing times of the runs that were saved while there was a cloud.</summary>
    public StoredDocument<SaveManifest> LocalManifest { get; } =
        new(files, "local_save_manifest.json", SaveManifest.Parse);

    /// <summary>Whether other machines will find the runs. Can be read at any time.</summary>
    public SharingState State { get; private set; } = SharingState.Waiting;

    bool IsCloudAvailable => GameAccount.Service.IsSignedIn && !isPaused;

    /// <summary>Leaves the cloud alone until the game ends.</summary>
    public void Pause()
    {
        isPaused = true;
        State = SharingState.OutOfReach;
    }

    /// <summary>
    /// Fetches the runs that only the cloud has, and returns all others that differ. What is whole in the cloud counts,
    /// whether or not its manifest lists it: an upload may have been interrupted.
    /// </summary>
    public async Task<List<RunDifference>> CompareAll()
    {
        foundRuns = [];
        waitingRuns.UnionWith(runNames);
        if (!IsCloudAvailable || await DownloadAll() is not { } copies)
        {
            State = SharingState.OutOfReach;
            return [];
        }

        State = SharingState.Waiting;
        var differences = new List<RunDifference>();
        foreach (string fileName in runNames)
        {
            if (await Compare(fileName, copies[fileName]) is { } difference) differences.Add(difference);
        }
        return differences;
    }

    /// <summary>Returns whether nothing at all is in the cloud, as on a drive that is not connected.</summary>
    public Task<bool> IsCloudEmpty() => mirror.IsEmptyAsync();

    /// <summary>Makes the cloud's manifest list the runs that the last comparison has found there.</summary>
    public async Task<bool> CorrectManifest() => foundRuns.Count == 0 || await mirror.CorrectManifest(foundRuns);

    /// <summary>
    /// Uploads a run, unless the cloud holds one that it does not continue: another machine has played on since, or has
    /// deleted it. The next comparison then finds the difference.
    /// </summary>
    public async Task<bool> Upload(string fileName, SavedRun run)
    {
        if (!IsCloudAvailable) return false;

        Note(fileName, isShared: false);
        var copy = await mirror.DownloadFromCloudAsync(fileName);
        var known = (await knownCopies.Read())[fileName];
        if (copy.IsUnknown || !known.IsReplaceable(copy))
        {
            if (copy.IsUnknown) State = SharingState.OutOfReach;
            Log.Message($"[CloudSave] The cloud may hold another {fileName}. The next start will compare them.");
            return false;
        }

        // Written down first, so that the next start recognises the copy even if the game ends now.
        await knownCopies.Change(all => all.Set(fileName, held: copy.Run?.Hash ?? 0, sent: run.Hash));
        if (!await mirror.UploadToCloudAsync(fileName, run))
        {
            State = SharingState.OutOfReach;
            return false;
        }

        await knownCopies.Change(all => all.Set(fileName, held: run.Hash));
        Note(fileName, isShared: true);
        return true;
    }

    /// <summary>Uploads a run that the player has chosen to keep.</summary>
    /// <param name="rejected">The cloud's copy, whose place it takes, or null if there is none.</param>
    public async Task<bool> UploadInstead(string fileName, SavedRun run, SavedRun? rejected)
    {
        await LocalManifest.Change(manifest => manifest.SetEntry(fileName, run.SecondsPlayed));
        await knownCopies.Change(all => all.Set(fileName, held: rejected?.Hash ?? 0));
        return await Upload(fileName, run);
    }

    /// <summary>
    /// Replaces all copies of a run on this machine by one from the cloud, and returns whether that has succeeded.
    /// Damaged copies are set aside.
    /// </summary>
    public async Task<bool> Fetch(string fileName, SavedRun run)
    {
        foreach (var file in await files.ReadFileAsync(fileName))
        {
            if (SavedRun.FindNewest([file]) is null) files.Preserve(file.Path);
        }

        // An old backup that could not be replaced might be newer than the run, and would be played in its place.
        bool isReplaced = await files.WriteFileAsync(fileName, run.Text)
            && (await files.ReadFileAsync(fileName)).All(file => file.Text == run.Text);
        if (!isReplaced) return false;

        await LocalManifest.Change(manifest => manifest.SetEntry(fileName, run.SecondsPlayed));
        await knownCopies.Change(all => all.Set(fileName, held: run.Hash));
        Note(fileName, isShared: true);
        return true;
    }

    /// <summary>
    /// Deletes a run in the cloud, unless another machine has played on since. If the cloud is out of reach, the next
    /// comparison tries again.
    /// </summary>
    public async Task<bool> Delete(string fileName)
    {
        if (!IsCloudAvailable) return false;

        var copy = await mirror.DownloadFromCloudAsync(fileName);
        var known = (await knownCopies.Read())[fileName];
        if (copy.IsUnknown || !known.IsForeign(copy) && !await mirror.DeleteFromCloudAsync(fileName)) return false;

        await LocalManifest.Change(manifest =>
        {
            bool hasNewRun = manifest.GetEntry(fileName)?.secondsPlayed != Deleted;
            if (!hasNewRun) manifest.RemoveEntry(fileName);
        });
        await knownCopies.Change(all => all.copies.Remove(fileName));
        Note(fileName, isShared: true);
        return true;
    }

    /// <summary>Remembers that a run is to leave the cloud, once its deletion on this machine has succeeded.</summary>
    public Task<bool> MarkAsDeletedAfter(Task<bool> deletion, string fileName) =>
        LocalManifest.ChangeAfter(deletion, manifest => manifest.SetEntry(fileName, Deleted));

    /// <summary>Reads every run in the cloud, or returns null if that is out of reach.</summary>
    async Task<Dictionary<string, CloudCopy>?> DownloadAll()
    {
        var copies = new Dictionary<string, CloudCopy>();
        foreach (string fileName in runNames)
        {
            var copy = await mirror.DownloadFromCloudAsync(fileName);
            if (copy.IsOutOfReach) return null;

            copies[fileName] = copy;
            if (copy.Run is not null) foundRuns[fileName] = copy.Run;
        }
        return copies;
    }

    /// <summary>Fetches a run that this machine lacks, or returns how the two copies differ.</summary>
    async Task<RunDifference?> Compare(string fileName, CloudCopy copy)
    {
        var manifest = await LocalManifest.Read();
        var known = (await knownCopies.Read())[fileName];
        var copies = await files.ReadFileAsync(fileName);
        var local = SavedRun.FindNewest(copies);
        int? listedSeconds = manifest.GetEntry(fileName)?.secondsPlayed;

        if (local is null)
        {
            bool isDeleted = copies.Count == 0 && listedSeconds == Deleted;
            if (isDeleted && !known.IsForeign(copy)) await Delete(fileName);
            else if (copy.Run is { } run) await FetchMissing(run);
            else if (copy.IsMissing) Note(fileName, isShared: true);
            return null;
        }

        if (copy.IsDamaged) return null;        // it may still be arriving, and otherwise the next save replaces it

        if (copy.Run?.Hash == local.Hash)
        {
            if (known.held != local.Hash) await knownCopies.Change(all => all.Set(fileName, held: local.Hash));
            Note(fileName, isShared: true);
            return null;
        }

        // The local manifest misses what was played without a cloud. Whether that is to be shared, the player decides.
        bool isContinued = known.IsReplaceable(copy) && (copy.IsMissing || listedSeconds == local.SecondsPlayed);
        return new(fileName, local, copy.Run, isContinued);

        async Task FetchMissing(SavedRun run)
        {
            bool isOlder = copies.Count > 0 && listedSeconds != run.SecondsPlayed;
            if (await Fetch(fileName, run) && isOlder) SaveAlerts.ShowAfterStart(Text.Key("Error_Load"));
        }
    }

    void Note(string fileName, bool isShared)
    {
        if (isShared) waitingRuns.Remove(fileName);
        else waitingRuns.Add(fileName);
        State = waitingRuns.Count == 0 ? SharingState.Shared : SharingState.Waiting;
    }
}
