using System.Text;
using Engine;

namespace Framework;

/// <summary>
/// A file store on this machine that keeps a copy of every file in each of its root folders. Operations run on worker
/// threads, one at a time and in the order of their requests.
/// </summary>
/// <param name="roots">The folder of the main copies, followed by those of the backups.</param>
public sealed class StandaloneFileHandler(params string[] roots) : IFileHandler
{
    /// <summary>The size limit of a stored text in bytes, some fifty times that of a very long run.</summary>
    public const int MaxFileSize = 32 << 20;

    readonly WorkQueue queue = new();
    readonly HashSet<string> preservedPaths = [];       // used only from within the queue

    public Task Idle => queue.Completion;

    /// <summary>
    /// Writes the backups and then the main copy of a file. Returns whether the main copy was written.
    /// </summary>
    public Task<bool> WriteFileAsync(string fileName, Func<string> body) => queue.Add(() =>
    {
        string text = body();
        string[] paths = GetPaths(fileName);

        foreach (string backup in paths[1..]) TryWrite(backup, text);
        return TryWrite(paths[0], text);
    });

    public Task<IReadOnlyList<StoredFile>> ReadFileAsync(string fileName) =>
        queue.Add(() => ReadExisting(GetPaths(fileName)));

    public Task<FolderContents> ReadAllFilesAsync(string folder, string extension) => queue.Add(() =>
    {
        var paths = new List<string>();
        bool isComplete = true;
        foreach (string copy in GetPaths(folder))
        {
            isComplete &= Try("Could not list folder", copy, () => paths.AddRange(Disk.Current.List(copy)));
        }

        var files = ReadExisting(paths.Where(path => path.EndsWith(extension, StringComparison.Ordinal)));
        return new FolderContents(files, isComplete);
    });

    /// <summary>Deletes the backups and then the main copy of a file, stopping at the first failure.</summary>
    public Task<bool> DeleteFileAsync(string fileName) =>
        queue.Add(() => GetPaths(fileName).Reverse().All(TryDelete));

    /// <summary>Deletes the backups and then the main copy of a folder, stopping at the first failure.</summary>
    public Task<bool> DeleteAllFilesInFolder(string folder) =>
        queue.Add(() => GetPaths(folder).Reverse().All(TryDeleteFolder));

    public void Preserve(string path) => queue.Add(() => preservedPaths.Add(path));

    string[] GetPaths(string name) => [.. roots.Select(root => Path.GetFullPath(name, root)).Distinct()];

    bool TryWrite(string path, string text) => Try("Could not write to file", path, () =>
    {
        if (Encoding.UTF8.GetByteCount(text) > MaxFileSize) throw new IOException("The text is too large to read.");

        // A player may keep a save elsewhere, and have only a link to it here.
        string target = new FileInfo(path) is { LinkTarget: not null } link
            ? link.ResolveLinkTarget(returnFinalTarget: true)!.FullName
            : path;
        string? keepOldAs = preservedPaths.Contains(path) ? $"{target}.{DateTime.UtcNow.Ticks}.broken" : null;
        AtomicFile.Write(target, text, keepOldAs);
        preservedPaths.Remove(path);
    });

    static bool TryDelete(string path) => Try("[StandaloneFileHandler] Failed to delete at", path, () =>
    {
        Disk.Current.Delete(path);
        Disk.Current.SyncFolder(Path.GetDirectoryName(path)!);
    });

    static bool TryDeleteFolder(string path) =>
        Try("[StandaloneFileHandler] Failed to delete all files at", path, () => Disk.Current.DeleteFolder(path));

    static IReadOnlyList<StoredFile> ReadExisting(IEnumerable<string> paths)
    {
        var files = new List<StoredFile>();
        foreach (string path in paths)
        {
            string? text = "";
            Try("Could not read file", path, () => text = ReadText(path));
            if (text is not null) files.Add(new(path, text));
        }
        return files;
    }

    /// <summary>Returns the decompressed text of a file, or null if there is no such file.</summary>
    static string? ReadText(string path)
    {
        if (Disk.Current.Read(path, MaxFileSize) is not { } bytes) return null;

        using var reader = new StreamReader(new MemoryStream(bytes));       // follows a byte order mark
        return StringCompression.Decompress(reader.ReadToEnd(), MaxFileSize);
    }

    /// <summary>Runs a file operation. If it fails, logs a warning and returns false.</summary>
    static bool Try(string warning, string path, Action operation)
    {
        try
        {
            operation();
            return true;
        }
        catch (Exception error) when (Disk.IsFileError(error) || error is FormatException or InvalidDataException)
        {
            Log.Warning($"{warning} {path}\nError: {error.Message}");
            return false;
        }
    }
}
