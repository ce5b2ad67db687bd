using System.Text;
using Engine;

namespace Framework;

/// <summary>
/// Cloud storage in a folder that the player names, such as one that their sync program or network drive shares. Each
/// slot is a file. A call that hangs is given up after a while, and until it has really ended all others fail at once:
/// a dead network drive holds up the game only once.
/// </summary>
/// <param name="folder">The full path. The folder is never created: a drive that is not there must stay so.</param>
public sealed class CloudFolder(string folder) : ICloudSaves
{
    const int MaxFileSize = StandaloneFileHandler.MaxFileSize;

    readonly Lock gate = new();
    Task lastCall = Task.CompletedTask;

    /// <summary>How long a call may take before it is given up.</summary>
    public TimeSpan Patience { get; init; } = TimeSpan.FromSeconds(5);

    public async Task<(CloudStatus Status, string Text)> Read(string slot)
    {
        string text = "";
        var status = await Call(slot, path => text = ReadText(path));
        return (status, status == CloudStatus.Success ? text : "");
    }

    /// <inheritdoc/>
    /// <param name="description">Ignored, as a folder has no list to show it in.</param>
    public Task<CloudStatus> Commit(string slot, string description, string text) =>
        Call(slot, path => AtomicFile.Write(path, text));

    public Task<CloudStatus> Delete(string slot) => Call(slot, Disk.Current.Delete);

    async Task<CloudStatus> Call(string slot, Action<string> operation)
    {
        Task<CloudStatus> call;
        lock (gate)
        {
            if (!lastCall.IsCompleted) return CloudStatus.TimedOut;
            lastCall = call = Task.Run(() => TryCall(slot, operation));
        }

        await Task.WhenAny(call, Task.Delay(Patience));
        return call.IsCompleted ? await call : CloudStatus.TimedOut;
    }

    CloudStatus TryCall(string slot, Action<string> operation)
    {
        if (!Directory.Exists(folder)) return CloudStatus.Offline;

        try
        {
            operation(Path.Combine(folder, slot));
            return CloudStatus.Success;
        }
        catch (Exception error) when (Disk.IsFileError(error))
        {
            Log.Warning($"[CloudSave] {error.Message}");
            return CloudStatus.Refused;
        }
        catch (InvalidDataException error)
        {
            Log.Warning($"[CloudSave] {error.Message}");
            return CloudStatus.Damaged;
        }
    }

    static string ReadText(string path)
    {
        var file = new FileInfo(path);

        // Whoever shares the folder could make any file of this machine pass for a slot.
        if (file.LinkTarget is not null) throw new InvalidDataException($"'{path}' is a link.");
        if (file is { Exists: true, Length: > MaxFileSize }) throw new InvalidDataException($"'{path}' is too large.");

        return Encoding.UTF8.GetString(Disk.Current.Read(path, MaxFileSize) ?? []);
    }
}
