using Engine;

namespace Game;

/// <summary>
/// Plain files on this machine, kept in each of the given folders: should one copy be damaged, there is another. Files are
/// written whole or not at all, and one after the other, whoever asks.
/// </summary>
public sealed class StandaloneFileHandler(params string[] folders) : IFileHandler
{
    readonly WorkQueue work = new();

    public Task Done => work.Done;

    public Task<bool> WriteFileAsync(string fileName, Func<string> body) => work.Add(() =>
    {
        string text = body();
        bool isSafe = false;
        foreach (string folder in folders.Reverse()) isSafe |= Try("write", Path.Combine(folder, fileName), path => WholeFile.Write(path, text));      // the first is the last to change
        return isSafe;
    });

    public Task<IReadOnlyList<StoredFile>> ReadFileAsync(string fileName) =>
        work.Add(() => Read(folders.Select(folder => Path.Combine(folder, fileName)).Where(File.Exists)));

    public Task<IReadOnlyList<StoredFile>> ReadAllFilesAsync(string folder, string ending) => work.Add(() =>
        Read(folders.Select(root => Path.Combine(root, folder)).Where(Directory.Exists).SelectMany(path => Directory.GetFiles(path, $"*{ending}"))));

    /// <param name="fileName">May also be a whole path.</param>
    public Task<bool> DeleteFileAsync(string fileName) => work.Add(() =>
    {
        bool isDone = false;
        foreach (string path in folders.Select(folder => Path.Combine(folder, fileName)).Where(File.Exists)) isDone |= Try("delete", path, File.Delete);
        return isDone;
    });

    static IReadOnlyList<StoredFile> Read(IEnumerable<string> paths)
    {
        var files = new List<StoredFile>();
        foreach (string path in paths)
            Try("read", path, _ =>
            {
                if (File.ReadAllText(path) is { Length: > 0 } text) files.Add(new(path, StringCompression.Decompress(text)));
            });
        return files;
    }

    static bool Try(string what, string path, Action<string> action)
    {
        try { action(path); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException or InvalidDataException)
        {
            Log.Warning($"[StandaloneFileHandler] Could not {what} file {path}\nError: {error.Message}");
            return false;
        }
        return true;
    }
}
