namespace Framework;

/// <summary>The full path and the text of a stored file. The text is empty if the file could not be read.</summary>
public readonly record struct StoredFile(string Path, string Text);

/// <summary>The files that were found in a folder of a file store.</summary>
/// <param name="IsComplete">Whether the folder could be listed. If not, it may hold other files too.</param>
public sealed record FolderContents(IReadOnlyList<StoredFile> Files, bool IsComplete);

/// <summary>
/// A store that keeps named texts between runs of the program. A missing file, a full disk or a lost connection is
/// logged and reported in the result, never thrown.
/// </summary>
public interface IFileHandler
{
    /// <summary>A task that completes when all file operations requested so far have finished.</summary>
    Task Idle { get; }

    /// <summary>Whether the player's other machines will find the runs. Can be read on any thread.</summary>
    SharingState Sharing => SharingState.Off;

    /// <summary>Writes a file atomically, and returns whether the new text is safely stored.</summary>
    /// <param name="body">Produces the text. Called on a worker thread when the write has its turn.</param>
    Task<bool> WriteFileAsync(string fileName, Func<string> body);

    /// <summary>Writes a file atomically, and returns whether the new text is safely stored.</summary>
    Task<bool> WriteFileAsync(string fileName, string body) => WriteFileAsync(fileName, () => body);

    /// <summary>Reads all copies of a file, the main copy first. Returns none if the file does not exist.</summary>
    Task<IReadOnlyList<StoredFile>> ReadFileAsync(string fileName);

    /// <summary>Reads the stored files in a folder that have a given extension, followed by their backups.</summary>
    Task<FolderContents> ReadAllFilesAsync(string folder, string extension);

    /// <summary>Deletes all copies of a file, and returns whether none is left.</summary>
    /// <param name="fileName">A name in the store, or the full path of one copy.</param>
    Task<bool> DeleteFileAsync(string fileName);

    /// <summary>Deletes all copies of a folder with everything in it, and returns whether none is left.</summary>
    Task<bool> DeleteAllFilesInFolder(string folder);

    /// <summary>
    /// Takes a deleted run away from where the player's other machines find it. They ask before they delete theirs.
    /// </summary>
    void StopSharing(string fileName)
    {
    }

    /// <summary>
    /// Brings the saved runs up to date with the player's other machines, which may ask the player to choose a copy.
    /// Does nothing in a store that shares no files.
    /// </summary>
    Task SynchronizeAsync() => Task.CompletedTask;

    /// <summary>
    /// Protects a file from being overwritten: when a new text needs its name, it is renamed to "*.broken" first.
    /// Meant for files that the game cannot use, but that a person or another version of the game might.
    /// </summary>
    /// <param name="path">The full path of one copy.</param>
    void Preserve(string path);
}
