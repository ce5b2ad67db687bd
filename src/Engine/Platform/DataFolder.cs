namespace Engine;

/// <summary>The folder for all that belongs to the player: saves, settings, preferences.</summary>
public static class DataFolder
{
    [OutlivesRestart("the files stay where they are")] static string? path;
    [OutlivesRestart("nobody else gets it meanwhile")] static FileStream? claim;

    public static string Path => path ?? throw new InvalidOperationException("nobody has chosen the data folder yet");

    /// <summary>Fails while another program has claimed the folder: both would overwrite each other's files.</summary>
    public static void Lock()
    {
        string file = System.IO.Path.Combine(Path, "in-use");
        if (claim?.Name == file) return;
        Unlock();
        try
        {
            Directory.CreateDirectory(Path);
            claim = new(file, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None, bufferSize: 1, FileOptions.DeleteOnClose);     // reading works on any disk
        }
        catch (IOException error) when (File.Exists(file)) { throw new IOException($"{Path} is in use. Is the game open already?", error); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }      // nobody can write here, so there is nothing to protect
    }

    public static void Unlock()
    {
        claim?.Dispose();
        claim = null;
    }

    /// <summary>Where players of this system expect such files.</summary>
    public static void Use(string maker, string game)
    {
        string shared = OperatingSystem.IsWindows()
            ? System.IO.Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), "AppData/LocalLow")
            : Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        Use(System.IO.Path.Combine(shared, maker, game));
    }

    /// <summary>For tests, and for players who want to keep the files elsewhere.</summary>
    public static void Use(string folder) => path = System.IO.Path.GetFullPath(folder);
}
