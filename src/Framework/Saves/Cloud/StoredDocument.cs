using Engine;

namespace Framework;

/// <summary>A small JSON document in a file store. Its changes are written one after another.</summary>
/// <param name="parse">Reads the document, or returns null for a damaged one, in whose place a new one begins.</param>
sealed class StoredDocument<T>(IFileHandler files, string fileName, Func<string, T?> parse) where T : class, new()
{
    readonly WorkQueue queue = new();

    /// <summary>A task that completes when all changes requested so far have been written.</summary>
    public Task Idle => queue.Completion;

    public async Task<T> Read()
    {
        var copies = await files.ReadFileAsync(fileName);
        return copies.Select(file => parse(file.Text)).FirstOrDefault(static one => one is not null) ?? new();
    }

    public Task Change(Action<T> change) => ChangeAfter(Task.FromResult(true), change);

    /// <summary>Changes the document once an operation has succeeded, and returns whether it has.</summary>
    public Task<bool> ChangeAfter(Task<bool> operation, Action<T> change) => queue.Add(async () =>
    {
        await Task.WhenAny(operation);      // whoever started the operation handles its exception
        if (operation is not { IsCompletedSuccessfully: true, Result: true }) return false;

        var document = await Read();
        change(document);
        await files.WriteFileAsync(fileName, SaveJson.Write(document, pretty: true));
        return true;
    });
}
