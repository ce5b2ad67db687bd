/*
 * Answers each call at once with an already completed task and keeps no state between calls, so
 * reads find nothing and writes and deletions report false.
 */
namespace Framework;

/// <summary>A file store that holds nothing, and in which nothing can be stored.</summary>
public sealed class EmptyFileHandler : IFileHandler
{
    static readonly Task<bool> failure = Task.FromResult(false);

    public Task Idle => Task.CompletedTask;

    /// <summary>
    /// The body is never invoked, so no text is produced.
    /// </summary>
    public Task<bool> WriteFileAsync(string fileName, Func<string> body) => failure;
    public Task<IReadOnlyList<StoredFile>> ReadFileAsync(string fileName) =>
        Task.FromResult<IReadOnlyList<StoredFile>>([]);
    /// <summary>
    /// Complete, so callers can tell this empty folder from one that could not be listed.
    /// </summary>
    public Task<FolderContents> ReadAllFilesAsync(string folder, string extension) =>
        Task.FromResult(new FolderContents([], IsComplete: true));
    public Task<bool> DeleteFileAsync(string fileName) => failure;
    public Task<bool> DeleteAllFilesInFolder(string folder) => failure;

    public void Preserve(string path)
    {
    }
}
