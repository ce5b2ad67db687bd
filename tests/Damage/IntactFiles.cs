using System.Text.Json;
using Framework;
using Game;
using Game.Tests;

namespace Damage;

/// <summary>
/// The undamaged files that every trial starts from, written by the real game: an early run and two late ones that
/// were each saved twice, with their backups, their archive and their copies in the cloud, and the settings.
/// </summary>
sealed class IntactFiles
{
    /// <summary>Name of the cloud's folder, which lies in the data folder for simplicity.</summary>
    public const string Cloud = "Cloud";

    const string Achievements = "achievements.json";

    public IntactFiles(string folder)
    {
        RunAccount.InstallPremadeRuns(folder);
        Directory.CreateDirectory(Path.Combine(folder, Cloud));
        for (int round = 0; round < 2; round++)
        {
            foreach (int slot in SaveManager.Slots)
            {
                using var game = new GameRun(folder, slot, hasCloud: round > 0);
                game.PlayOnAndSave();
                RunStates[slot] = game.RunState;
                WrittenStates.Add(game.RunState);
                Settings = game.Settings;
            }
        }

        FilesWithCloud = ReadFolder(folder);
        Files = new(FilesWithCloud);
        foreach (string name in FilesWithCloud.Keys.Where(IsFromCloud)) Files.Remove(name);
        SettingsName = Files.Keys.Single(static name => name.EndsWith("settings", StringComparison.Ordinal)
            && !name.Contains('/'));
    }

    /// <summary>
    /// The content of every file of a player without a cloud, by its path relative to the data folder.
    /// </summary>
    public SortedDictionary<string, byte[]> Files { get; }

    /// <summary>The same with the files in the cloud, and the list that this machine has of them.</summary>
    public SortedDictionary<string, byte[]> FilesWithCloud { get; }

    /// <summary>The <see cref="GameRun.RunState"/> of each slot's last save.</summary>
    public Dictionary<int, string> RunStates { get; } = [];

    /// <summary>The <see cref="GameRun.RunState"/> of every save, including the earlier ones in the archive.</summary>
    public HashSet<string> WrittenStates { get; } = [];

    public Dictionary<SettingID, string> Settings { get; } = [];
    public string SettingsName { get; }

    /// <summary>Returns the relative paths of a slot's archived copies, the oldest first.</summary>
    public string[] ArchiveOf(int slot) =>
        [.. Files.Keys.Where(name => name.StartsWith($"Archive/SaveBackup_{slot}_", StringComparison.Ordinal))];

    /// <summary>Returns whether a file is in the cloud, or there because of it.</summary>
    public static bool IsFromCloud(string name) =>
        name.StartsWith($"{Cloud}/", StringComparison.Ordinal)
        || name.EndsWith("local_save_manifest.json", StringComparison.Ordinal)
        || name.EndsWith("known_cloud_copies.json", StringComparison.Ordinal);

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
    /// Throws unless the content of each given file is still somewhere in the folder, under any name. The files for the
    /// cloud are copies, and may change. The achievements may grow.
    /// </summary>
    public static void CheckKept(string folder, IEnumerable<KeyValuePair<string, byte[]>> files)
    {
        var present = ReadFolder(folder).Values;
        foreach (var (name, bytes) in files.Where(static file => !IsFromCloud(file.Key)))
        {
            // A file that could not be read gets another name before the next one takes its place.
            bool isKept = present.Any(other => other.AsSpan().SequenceEqual(bytes))
                || (Path.GetFileName(name) == Achievements
                    && HoldsAchievements(File.ReadAllBytes(Path.Combine(folder, name)), bytes));
            HarmException.ThrowIf(!isKept, Outcome.GoodCopyOverwritten, $"{name} is gone");
        }
    }

    /// <summary>Returns whether a file holds the achievements of an earlier one, with no less progress.</summary>
    static bool HoldsAchievements(byte[] file, byte[] earlier)
    {
        var records = Read(file);
        return Read(earlier).All(old => records.TryGetValue(old.Key, out var record)
            && record.Percent >= old.Value.Percent
            && (record.IsAnnounced || !old.Value.IsAnnounced));

        static Dictionary<string, AchievementRecord> Read(byte[] file) =>
            JsonSerializer.Deserialize<Dictionary<string, AchievementRecord>>(file)!;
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
