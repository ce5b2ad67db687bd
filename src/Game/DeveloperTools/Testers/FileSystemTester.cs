using Engine;
using Framework;

namespace Game;

/// <summary>Writes and reads a test file in a file store, and logs the result, when a developer asks.</summary>
/// <param name="fileHandler">The file store to test.</param>
public sealed class FileSystemTester(IFileHandler fileHandler)
{
    const string FileName = "Test.txt";

    public async Task Write()
    {
        bool isWritten = await fileHandler.WriteFileAsync(FileName, "Hello World");
        Log.Message(isWritten ? "Succeeded Writing" : $"Could not write {FileName}");
    }

    public async Task Read()
    {
        var copies = await fileHandler.ReadFileAsync(FileName);
        Log.Message(copies.Count > 0 ? $"Succeeded Reading {copies[0].Text}" : $"Could not read {FileName}");
    }
}
