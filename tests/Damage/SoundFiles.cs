using Game;

namespace Damage;

/// <summary>
/// The undamaged files that every trial starts from, written by the real game: three runs that were each saved twice,
/// with their backups and archive, and the settings.
/// </summary>
sealed class SoundFiles
{
    public SoundFiles(string folder)
    {
        for (int round = 0; round < 2; round++)
        {
            foreach (int slot in SaveManager.Slots)
            {
                using var game = new GameRun(folder, slot);
                game.PlayOnAndSave();
                RunStates[slot] = game.RunState;
                WrittenStates.Add(game.RunState);
                Settings = game.Settings;
            }
        }

        Files = ReadFolder(folder);
        SettingsName = Files.Keys.Single(static name => name.EndsWith("settings", StringComparison.Ordinal)
            && !name.Contains('/'));
    }

    /// <summary>The content of every file, by its path relative to the data folder.</summary>
    public SortedDictionary<string, byte[]> Files { get; }

    /// <summary>The <see cref="GameRun.RunState"/> of each slot's last save.</summary>
    public Dictionary<int, string> RunStates { get; } = [];

    /// <summary>The <see cref="GameRun.RunState"/> of every save, including the earlier ones in the archive.</summary>
    public HashSet<string> WrittenStates { get; } = [];

    public Dictionary<SettingID, string> Settings { get; } = [];
    public string SettingsName { get; }

    /// <summary>Returns the relative paths of a slot's archived copies, the oldest first.</summary>
    public string[] ArchiveOf(int slot) =>
        [.. Files.Keys.Where(name => name.StartsWith($"Archive/SaveBackup_{slot}_", StringComparison.Ordinal))];

    public static void WriteFolder(string folder, IEnumerable<KeyValuePair<string, byte[]>> files)
    {
        foreach (var (name, bytes) in files)
        {
            string path = Path.Combine(folder, name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllBytes(path, bytes);
        }
    }

    /// <summary>
    /// Throws unless the content of each given file is still somewhere in the folder, under any name.
    /// </summary>
    public static void CheckKept(string folder, IEnumerable<KeyValuePair<string, byte[]>> files)
    {
        var present = ReadFolder(folder).Values;
        foreach (var (name, bytes) in files)
        {
            bool isKept = present.Any(other => other.AsSpan().SequenceEqual(bytes));
            HarmException.ThrowIf(!isKept, Outcome.GoodCopyOverwritten, $"{name} is gone");
        }
    }

    static SortedDictionary<string, byte[]> ReadFolder(string folder)
    {
        var files = new SortedDictionary<string, byte[]>(StringComparer.Ordinal);
        foreach (string path in Directory.GetFiles(folder, "*", SearchOption.AllDirectories))
        {
            files[Path.GetRelativePath(folder, path).Replace('\\', '/')] = File.ReadAllBytes(path);
        }
        return files;
    }
}
