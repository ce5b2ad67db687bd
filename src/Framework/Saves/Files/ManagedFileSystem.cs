using Engine;

namespace Framework;

/// <summary>The file stores through which the game reads and writes the player's saves and settings.</summary>
public static class ManagedFileSystem
{
    /// <summary>
    /// The store for saves and settings, which keeps a backup of every file. It shares the runs with the player's other
    /// machines if there is a cloud when it is first used.
    /// </summary>
    [field: CarriedOver("it knows which files must not be overwritten")]
    public static IFileHandler FileHandler => field ??= CreateMainStore();

    /// <summary>The store for dated copies of saves.</summary>
    public static IFileHandler ArchiveHandler => field ??= new StandaloneFileHandler(ArchivePath);

    /// <summary>The full path of the folder with the dated copies.</summary>
    public static string ArchivePath => Path.Combine(DataFolder.Path, "Archive");

    /// <summary>
    /// Completes when all pending file operations have finished. Await it before quitting or restarting.
    /// </summary>
    public static Task WhenIdle() => Task.WhenAll(FileHandler.Idle, ArchiveHandler.Idle);

    static IFileHandler CreateMainStore()
    {
        var files = new StandaloneFileHandler(DataFolder.Path, Path.Combine(DataFolder.Path, "Backup"));
        return GameAccount.Service.Cloud is { } cloud ? new CloudFileHandler(files, cloud) : files;
    }
}
