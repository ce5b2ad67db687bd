using Engine;
using Framework;

namespace Game;

/// <summary>Writes and reads a test file in a file store, and logs the result, when a developer asks.</summary>
public sealed class FileSystemTester : Component
{
    const string FileName = "Test.txt";

    /// <summary>The file store to test.</summary>
    public IFileHandler fileHandler = new EmptyFileHandler();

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
