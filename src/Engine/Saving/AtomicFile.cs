using System.Text;

namespace Engine;

/// <summary>
/// Replaces files atomically: a crash or a power cut leaves the old text or the new one, never a mixture.
/// </summary>
public static class AtomicFile
{
    /// <summary>Writes a text as UTF-8.</summary>
    /// <inheritdoc cref="Write(string, byte[], string?)"/>
    public static void Write(string path, string text, string? keepOldAs = null) =>
        Write(path, Encoding.UTF8.GetBytes(text), keepOldAs);

    /// <summary>
    /// Writes bytes to a temporary file and renames that over the target, creating missing folders. Blocks until they
    /// have reached the storage device, and throws if that cannot be confirmed.
    /// </summary>
    /// <param name="keepOldAs">The path to which the replaced file is moved, or null to discard that file.</param>
    public static void Write(string path, byte[] bytes, string? keepOldAs = null)
    {
        string folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        string temporary = path + ".new";

        if (Disk.Current.CreateFolder(folder)) Disk.Current.SyncFolder(Path.GetDirectoryName(folder)!);

        try
        {
            // In a shared folder anybody could plant a link there, which would lead the write to another file. A named
            // pipe would block it for ever.
            Disk.Current.Delete(temporary);
            WriteAndSync(temporary, bytes);
            Replace(path, temporary, keepOldAs);
        }
        catch (Exception error) when (Disk.IsFileError(error))
        {
            CleanUp(() => Disk.Current.Delete(temporary));      // on a full disk it would hold the last free space
            throw;
        }

        Disk.Current.SyncFolder(folder);
    }

    static void WriteAndSync(string path, byte[] bytes)
    {
        using var file = Disk.Current.Create(path);
        Disk.Current.Write(file, bytes);
        Disk.Current.Sync(file);
    }

    static void Replace(string path, string temporary, string? keepOldAs)
    {
        // Renaming works where copying does not: without the right to read the file, and on a full disk.
        bool isOldMoved = keepOldAs is not null && Disk.Current.Rename(path, keepOldAs);
        try
        {
            if (!Disk.Current.Rename(temporary, path)) throw new IOException($"'{temporary}' has disappeared.");
        }
        catch (Exception error) when (isOldMoved && Disk.IsFileError(error))
        {
            CleanUp(() => Disk.Current.Rename(keepOldAs!, path));
            throw;
        }
    }

    /// <summary>Runs a file call after a failure, and only logs its own error so as not to hide the first.</summary>
    static void CleanUp(Action call)
    {
        try
        {
            call();
        }
        catch (Exception error) when (Disk.IsFileError(error))
        {
            Log.Warning($"[AtomicFile] Could not clean up after a failed write: {error.Message}");
        }
    }
}
