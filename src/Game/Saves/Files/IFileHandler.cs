namespace Game;

/// <summary>A text that was read, and where it lies. That of a file which is there, but cannot be read, is empty.</summary>
public readonly record struct StoredFile(string Path, string Text);

/// <summary>
/// A place where texts are kept between runs of the program. A missing file, a full disk or a broken line is an answer,
/// never an exception: it is logged where it happens.
/// </summary>
public interface IFileHandler
{
    /// <summary>Over when all that was asked for so far has been done.</summary>
    Task Idle { get; }

    /// <summary>True when the text lies there safely. Otherwise the old one still does.</summary>
    /// <param name="body">Is called on another thread, when its turn comes.</param>
    Task<bool> WriteFileAsync(string fileName, Func<string> body);
    Task<bool> WriteFileAsync(string fileName, string body) => WriteFileAsync(fileName, () => body);

    /// <summary>All copies, the one to be trusted first.</summary>
    Task<IReadOnlyList<StoredFile>> ReadFileAsync(string fileName);

    /// <param name="ending">Of the names of the files.</param>
    Task<IReadOnlyList<StoredFile>> ReadAllFilesAsync(string folder, string ending);

    /// <summary>True when nothing is left of it.</summary>
    Task<bool> DeleteFileAsync(string fileName);

    /// <summary>
    /// For a file that the game can make nothing of, though another version or a patient person might: it stays as it is, and
    /// moves aside when a new text needs its name.
    /// </summary>
    /// <param name="path">As it was read.</param>
    void Preserve(string path);
}
