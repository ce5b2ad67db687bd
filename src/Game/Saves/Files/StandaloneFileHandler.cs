using Engine;

namespace Game;

/// <summary>
/// Plain files on this machine, kept in each of the given folders: should one copy be damaged, there is another. Files are
/// written whole or not at all, and one after the other, whoever asks.
/// </summary>
public sealed class StandaloneFileHandler(params string[] folders) : IFileHandler
{
    readonly WorkQueue work = new();
    readonly HashSet<string> spared = [];           // only the work touches it

    public Task Idle => work.Completion;

    /// <summary>The first folder is the last to change, and the one that counts.</summary>
    public Task<bool> WriteFileAsync(string fileName, Func<string> body) => work.Add(() =>
    {
        string text = body();
        bool isSafe = false;
        foreach (string path in Paths(fileName).Reverse()) isSafe = Try("Could not write to file", path, () => Write(path, text));
        return isSafe;
    });

    public Task<IReadOnlyList<StoredFile>> ReadFileAsync(string fileName) => work.Add(() => Read(Paths(fileName).Where(File.Exists)));

    public Task<IReadOnlyList<StoredFile>> ReadAllFilesAsync(string folder, string ending) =>
        work.Add(() => Read(Paths(folder).Where(Directory.Exists).SelectMany(path => Directory.GetFiles(path, $"*{ending}"))));

    /// <param name="fileName">May also be a whole path.</param>
    public Task<bool> DeleteFileAsync(string fileName) => work.Add(() =>
        Paths(fileName).Reverse().Where(File.Exists).All(static path => Try("[StandaloneFileHandler] Failed to delete at", path, () => File.Delete(path))));

    public void Preserve(string path) => work.Add(() => spared.Add(path));

    IEnumerable<string> Paths(string name) => folders.Select(folder => Path.GetFullPath(name, folder));

    /// <summary>A file can be moved where it cannot be copied: without the right to read it, and on a full disk.</summary>
    void Write(string path, string text)
    {
        if (spared.Contains(path) && File.Exists(path)) File.Move(path, $"{path}.{DateTime.UtcNow.Ticks}.broken");
        spared.Remove(path);
        AtomicFile.Write(path, text);
    }

    static IReadOnlyList<StoredFile> Read(IEnumerable<string> paths) => [.. paths.Select(Read)];

    static StoredFile Read(string path)
    {
        string text = "";
        Try("Could not read file", path, () => text = StringCompression.Decompress(File.ReadAllText(path)));
        return new(path, text);
    }

    static bool Try(string complaint, string path, Action action)
    {
        try { action(); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or FormatException or InvalidDataException)
        {
            Log.Warning($"{complaint} {path}\nError: {error.Message}");
            return false;
        }
        return true;
    }
}
