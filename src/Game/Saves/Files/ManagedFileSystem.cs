using Engine;

namespace Game;

/// <summary>Where the game keeps its texts. Nothing else of the game touches the player's files.</summary>
public static class ManagedFileSystem
{
    /// <summary>Saves and settings, everything twice. A mirror in a cloud would take this place.</summary>
    public static IFileHandler FileHandler => field ??= new StandaloneFileHandler(DataFolder.Path, Path.Combine(DataFolder.Path, "Backup"));

    /// <summary>Dated copies of saves.</summary>
    public static IFileHandler ArchiveHandler => field ??= new StandaloneFileHandler(Path.Combine(DataFolder.Path, "Archive"));

    /// <summary>Before the program ends or starts again, for what was begun has to arrive.</summary>
    public static Task WhenIdle() => Task.WhenAll(FileHandler.Idle, ArchiveHandler.Idle);
}
