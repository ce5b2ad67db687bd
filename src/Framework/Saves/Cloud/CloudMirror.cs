using System.Globalization;
using Engine;

namespace Framework;

/// <summary>What was found in the cloud's slot of a run.</summary>
/// <param name="IsMissing">Whether the cloud could be reached and has no such run.</param>
/// <param name="Run">The run, or null if there is none that is whole.</param>
readonly record struct CloudCopy(CloudStatus Status, bool IsMissing = false, SavedRun? Run = null)
{
    public bool IsOutOfReach => Status is CloudStatus.Offline or CloudStatus.TimedOut;

    /// <summary>Whether the slot may hold a run that cannot be read now, as while a sync program writes it.</summary>
    public bool IsUnknown => IsOutOfReach || Status == CloudStatus.Refused;

    /// <summary>Whether the cloud has something in the slot that cannot be read, or is no whole run.</summary>
    public bool IsDamaged => Run is null && !IsMissing && !IsOutOfReach;
}

/// <summary>
/// Keeps copies of save files in the cloud: one slot for each file, and one for the manifest that lists them. Its
/// methods must not run at the same time, because each change of the manifest replaces the whole of it.
/// </summary>
sealed class CloudMirror(ICloudSaves cloud)
{
    const string ManifestSlotName = "cloud_save_manifest";

    /// <summary>
    /// Returns whether a file belongs in the cloud: the saved runs do, the settings of a machine do not. Whatever else
    /// a manifest names is ignored, so it cannot make the game read or write any other file.
    /// </summary>
    public static bool IsSyncableFile(string fileName) =>
        SaveManager.Slots.Any(slot => GameSave.ToSaveFile(slot) == fileName);

    /// <summary>Returns the name of a file's slot: the file name with an underscore for each slash and dot.</summary>
    public static string ToCloudSlotName(string fileName) =>
        fileName.Replace('/', '_').Replace('\\', '_').Replace('.', '_');

    /// <summary>
    /// Reads the cloud's manifest, or returns null if the cloud cannot be reached. A damaged manifest is rebuilt from
    /// the runs in the cloud.
    /// </summary>
    public async Task<SaveManifest?> ReadCloudManifestAsync()
    {
        var (status, text) = await cloud.Read(ManifestSlotName);
        if (status != CloudStatus.Success)
        {
            Log.Warning($"[CloudSave] The cloud's manifest cannot be read. Status: {status}");
            return null;
        }

        if (text == "") return new();
        return SaveManifest.Parse(text) ?? await RebuildManifest();
    }

    /// <summary>Copies a save file to the cloud, and returns whether other machines will find it there.</summary>
    public async Task<bool> UploadToCloudAsync(string fileName, SavedRun run)
    {
        string slot = ToCloudSlotName(fileName);
        var status = await cloud.Commit(slot, Describe("Synced"), StringCompression.Compress(run.Text));
        Log.Message($"[CloudSave] Upload to '{slot}'. Status: {status}");

        return status == CloudStatus.Success
            && await ChangeManifest(manifest => manifest.SetEntry(fileName, run.SecondsPlayed));
    }

    /// <summary>Reads a run from the cloud.</summary>
    public async Task<CloudCopy> DownloadFromCloudAsync(string fileName)
    {
        string slot = ToCloudSlotName(fileName);
        var (status, body) = await cloud.Read(slot);
        Log.Message($"[CloudSave] Download from '{slot}'. Status: {status}");
        if (body == "") return new(status, IsMissing: status == CloudStatus.Success);

        try
        {
            string text = StringCompression.Decompress(body);
            var copy = new SaveCopy(new(fileName, text));
            if (copy is { Save: { } save, Integrity: Integrity.Verified })
                return new(status, Run: new(text, save));
        }
        catch (Exception error) when (error is FormatException or InvalidDataException)
        {
            Log.Warning($"[CloudSave] {error.Message}");
        }

        Log.Warning($"[CloudSave] The copy in '{slot}' is damaged or not complete yet.");
        return new(status);
    }

    /// <summary>Returns whether the cloud can be reached and holds nothing, not even a manifest.</summary>
    public async Task<bool> IsEmptyAsync() => await cloud.Read(ManifestSlotName) == (CloudStatus.Success, "");

    /// <summary>
    /// Lists runs in the cloud's manifest with their own playing times. An upload that was interrupted may have left it
    /// without them.
    /// </summary>
    public Task<bool> CorrectManifest(IReadOnlyDictionary<string, SavedRun> runs) => ChangeManifest(manifest =>
    {
        foreach (var (fileName, run) in runs) manifest.SetEntry(fileName, run.SecondsPlayed);
    });

    /// <summary>Deletes a file's copy in the cloud. Returns whether no machine will find it there any more.</summary>
    public async Task<bool> DeleteFromCloudAsync(string fileName)
    {
        var status = await cloud.Delete(ToCloudSlotName(fileName));
        return status == CloudStatus.Success
            && await ChangeManifest(manifest => manifest.RemoveEntry(fileName));
    }

    /// <summary>Changes the cloud's manifest, unless its present state is unknown.</summary>
    async Task<bool> ChangeManifest(Action<SaveManifest> change)
    {
        if (await ReadCloudManifestAsync() is not { } manifest) return false;

        string before = SaveJson.Write(manifest);
        change(manifest);
        string after = SaveJson.Write(manifest);
        return after == before || await CommitManifest(after);
    }

    async Task<bool> CommitManifest(string text) =>
        await cloud.Commit(ManifestSlotName, Describe("Manifest updated"), text) == CloudStatus.Success;

    async Task<SaveManifest> RebuildManifest()
    {
        Log.Warning("[CloudSave] The cloud's manifest is damaged. It is rebuilt.");
        var manifest = new SaveManifest();
        foreach (string fileName in SaveManager.Slots.Select(GameSave.ToSaveFile))
        {
            if (await DownloadFromCloudAsync(fileName) is { Run: { } run }) manifest.SetEntry(fileName, run.SecondsPlayed);
        }
        await CommitManifest(SaveJson.Write(manifest));
        return manifest;
    }

    static string Describe(string action) =>
        string.Create(CultureInfo.InvariantCulture, $"{action} at {DateTime.UtcNow:yyyy-MM-dd HH:mm:ss} UTC");
}
