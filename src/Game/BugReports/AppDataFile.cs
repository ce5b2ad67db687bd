using System.Diagnostics.CodeAnalysis;
using System.Text;
using Engine;

namespace Game;

/// <summary>Reads text files of this machine for bug reports.</summary>
public static class AppDataFile
{
    const int MaxFileSize = 32 << 20;           // bytes

    /// <summary>Reads a text file. Returns false if it is missing, unreadable or empty.</summary>
    /// <param name="pathParts">The folders and the name of the file, which are joined in order.</param>
    public static bool TryGet(out string text, params string[] pathParts)
    {
        string path = Path.Combine(pathParts);
        text = "";
        try
        {
            text = Encoding.UTF8.GetString(Disk.Current.Read(path, MaxFileSize) ?? []);
        }
        catch (Exception error) when (Disk.IsFileError(error))
        {
            Log.Message($"{path}: {error.Message}");
        }

        if (text == "") Log.Warning($"Failed to read file at {path}");
        else Log.Message($"Managed to read file at {path}");
        return text != "";
    }

    /// <summary>Reads a text file as the attachment of a bug report, under the file's own name.</summary>
    /// <inheritdoc cref="TryGet(out string, string[])"/>
    public static bool TryGet([NotNullWhen(true)] out TaskAttachment? attachment, params string[] pathParts)
    {
        bool isFound = TryGet(out string text, pathParts);
        attachment = isFound ? TaskAttachment.CreateTextFileAttachment(pathParts[^1], text) : null;
        return isFound;
    }
}
