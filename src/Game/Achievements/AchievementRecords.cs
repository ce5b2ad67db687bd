using System.Text.Json;
using System.Text.Json.Serialization;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// What the player has achieved in all runs together, kept in <c>achievements.json</c>. It is the local player's
/// stand-in for the records of an online service.
/// </summary>
public static class AchievementRecords
{
    const string FileName = "achievements.json";
    const string SetAsideExtension = ".broken";

    [CarriedOver("they belong to the player, not to the run")]
    static readonly Dictionary<string, AchievementRecord> records = [];

    /// <summary>The paths of the copies that could not be used when they were last read.</summary>
    [CarriedOver("they are still on the disk")] static readonly List<string> unusableCopies = [];

    [CarriedOver("the files are read once")] static Task? loading;

    /// <summary>Returns the record of an achievement, which is empty until some progress is reported.</summary>
    public static AchievementRecord Get(string identifier) => records.GetValueOrDefault(identifier);

    /// <summary>Keeps the progress of an achievement, in percent, if it is the best so far.</summary>
    public static Task Report(string identifier, double percent) =>
        Update(identifier, new(percent, IsAnnounced: false));

    /// <summary>Remembers that the player has been told of an earned achievement.</summary>
    public static Task SetAnnounced(string identifier) => Update(identifier, new(0, IsAnnounced: true));

    static async Task Update(string identifier, AchievementRecord news)
    {
        await (loading ??= Load());
        if (!Merge(identifier, news)) return;

        // A copy that was merely out of reach for a moment must not be replaced by one without its records.
        if (unusableCopies.Count > 0) await (loading = Load());
        foreach (string path in unusableCopies) ManagedFileSystem.FileHandler.Preserve(path);
        unusableCopies.Clear();

        // A sale can come this far, so the text is produced by the worker that writes it.
        var copy = new Dictionary<string, AchievementRecord>(records);
        _ = ManagedFileSystem.FileHandler.WriteFileAsync(FileName, () => JsonSerializer.Serialize(copy));
    }

    /// <summary>
    /// Reads the file, its backup, and those that were set aside because they could not be used. Records only ever
    /// grow, so all that can be read count.
    /// </summary>
    static async Task Load()
    {
        var store = ManagedFileSystem.FileHandler;
        var copies = await store.ReadFileAsync(FileName);
        var setAside = (await store.ReadAllFilesAsync("", SetAsideExtension)).Files.Where(static file =>
            Path.GetFileName(file.Path).StartsWith(FileName, StringComparison.Ordinal));

        unusableCopies.Clear();
        unusableCopies.AddRange(copies.Where(static file => !TryMerge(file)).Select(static file => file.Path));
        foreach (var file in setAside) TryMerge(file);
    }

    static bool TryMerge(StoredFile file)
    {
        try
        {
            var copy = JsonSerializer.Deserialize<Dictionary<string, AchievementRecord>>(file.Text) ?? [];
            foreach (var (identifier, record) in copy) Merge(identifier, record);
            return true;
        }
        catch (JsonException error)
        {
            Log.Warning($"[AchievementRecords] {file.Path} cannot be read: {error.Message}");
            return false;
        }
    }

    /// <summary>Raises a record to another one of the same achievement. Returns whether that changed it.</summary>
    static bool Merge(string identifier, AchievementRecord other)
    {
        var old = Get(identifier);
        double percent = Math.Clamp(Math.Max(old.Percent, other.Percent), 0, 100);
        var merged = new AchievementRecord(percent, old.IsAnnounced || other.IsAnnounced);
        if (merged == old) return false;

        records[identifier] = merged;
        return true;
    }
}

/// <summary>How far the player has come towards an achievement.</summary>
/// <param name="Percent">The best progress of any run, from 0 to 100. The achievement is earned at 100.</param>
/// <param name="IsAnnounced">Whether the player has been told that it is earned.</param>
public readonly record struct AchievementRecord(double Percent, bool IsAnnounced)
{
    [JsonIgnore] public bool IsUnlocked => Percent >= 100;
}
