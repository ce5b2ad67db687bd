using static System.Environment;
using static System.IO.Path;

namespace Engine;

/// <summary>The folder that holds the player's files: saves, settings and preferences.</summary>
public static class DataFolder
{
    const string LockFileName = "in-use";

    [OutlivesRestart("the files stay where they are")] static string? path;
    [OutlivesRestart("no other process may take the folder during a restart")] static FileStream? lockFile;

    /// <summary>The full path of the data folder. Throws until <see cref="Use(string)"/> has been called.</summary>
    public static string Path => path ?? throw new InvalidOperationException("the data folder has not been set");

    /// <summary>Sets the data folder to the operating system's usual location for a game's files.</summary>
    public static void Use(string publisher, string game)
    {
        string applicationData = OperatingSystem.IsWindows()
            ? Combine(GetFolderPath(SpecialFolder.UserProfile), "AppData/LocalLow")
            : GetFolderPath(SpecialFolder.ApplicationData, SpecialFolderOption.DoNotVerify);
        Use(Combine(applicationData, publisher, game));
    }

    /// <summary>Sets the data folder to any path, for tests and for players who keep their files elsewhere.</summary>
    public static void Use(string folder) => path = GetFullPath(folder);

    /// <summary>Locks the data folder, so that two running games cannot overwrite each other's files.</summary>
    /// <exception cref="StartError">Another process holds the lock.</exception>
    public static void Lock()
    {
        string file = Combine(Path, LockFileName);
        if (lockFile?.Name == file) return;

        Unlock();
        try
        {
            Directory.CreateDirectory(Path);
            // Read access is enough for the lock, and works on a read-only disk.
            lockFile = new(
                file, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None, bufferSize: 1, FileOptions.DeleteOnClose);
        }
        catch (IOException error) when (File.Exists(file))
        {
            throw new StartError("Error_Already_Open", Path, error);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The folder is not writable, so there is nothing to protect.
        }
    }

    public static void Unlock()
    {
        lockFile?.Dispose();
        lockFile = null;
    }
}
