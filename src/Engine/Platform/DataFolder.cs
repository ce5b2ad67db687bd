namespace Engine;

/// <summary>The folder for all that belongs to the player: saves, settings, preferences.</summary>
public static class DataFolder
{
    [OutlivesRestart("the files stay where they are")] static string? path;

    public static string Path => path ?? throw new InvalidOperationException("nobody has chosen the data folder yet");

    /// <summary>Where players of this system expect such files.</summary>
    public static void Choose(string maker, string game)
    {
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string shared = OperatingSystem.IsWindows() ? "AppData/LocalLow"
            : OperatingSystem.IsMacOS() ? "Library/Application Support"
            : ".config";
        Choose(System.IO.Path.Combine(home, shared, maker, game));
    }

    /// <summary>
    /// For tests, and for players who want to keep the files elsewhere. Where it cannot be made, the game can be played all the same:
    /// whoever writes a file tells the player.
    /// </summary>
    public static void Choose(string folder)
    {
        path = System.IO.Path.GetFullPath(folder);
        try { Directory.CreateDirectory(path); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Warning($"[DataFolder] {error.Message}"); }
    }
}
