using Engine;

namespace Framework;

/// <summary>
/// The content of the player's settings file, of which each machine has its own. Entries that this version of the game
/// does not know are kept.
/// </summary>
public sealed class SettingsSave
{
    const string Extension = ".settings";

    [SavedAs("m_Keys", "m_Values")] public Dictionary<SettingID, SavableSettingEntry> entriesDict = [];

    string? fileName;       // of the file that was loaded

    static string SettingsPath => Device.Id[..7] + Extension;

    /// <summary>
    /// Loads the most trustworthy copy of the settings file, or empty settings if none can be read. Copies whose
    /// content may differ are preserved, and the player is told if the result may not be what they chose.
    /// </summary>
    public static async Task<SettingsSave> Load()
    {
        var files = await ReadFiles();
        if (files.Count == 0) return new();

        var ranked = files.Select(Parse)
            .OrderBy(static copy => copy.Save is null)
            .ThenBy(static copy => copy.Integrity)
            .ToArray();
        var best = ranked[0];

        bool isDisputed = best.Integrity == Integrity.Unverified
            && ranked.Any(copy => copy.Integrity == Integrity.Unverified && copy.ContentHash != best.ContentHash);
        bool isInDoubt = isDisputed || best.Integrity == Integrity.Damaged;

        foreach (var copy in ranked)
        {
            bool isRedundant = copy.Integrity == Integrity.Verified || copy.ContentHash == best.ContentHash;
            if (isInDoubt || !isRedundant) ManagedFileSystem.FileHandler.Preserve(copy.Path);
        }

        if (isInDoubt) SaveAlerts.ShowAfterStart(Text.Key("Error_Settings"));

        var save = best.Save ?? new();
        save.fileName = Path.GetFileName(best.Path);
        return save;
    }

    /// <summary>Returns the stored text of a setting's value, or null if the file has none.</summary>
    public string? FindValue(SettingID id) => entriesDict.GetValueOrDefault(id)?.savedValue;

    /// <summary>
    /// Copies the current value of every setting that the player can see into the settings file's data, and removes the
    /// entries of hidden settings.
    /// </summary>
    public void UpdateSaveEntries(SettingsManager settings)
    {
        foreach (var (id, behavior) in settings.behaviors)
        {
            if (!settings.IsVisible(id))
            {
                entriesDict.Remove(id);
                continue;
            }

            string value = behavior.ToSavableString();
            if (FindValue(id) is { } former && former != value) behavior.LogChange();
            entriesDict[id] = new() { id = id, savedValue = value };
        }
    }

    /// <summary>Writes the settings file on a worker thread, and returns whether it is safely stored.</summary>
    public Task<bool> WriteFile()
    {
        var snapshot = Snapshot.Of(this);
        return ManagedFileSystem.FileHandler.WriteFileAsync(
            fileName ?? SettingsPath, () => JsonChecksum.Append(SaveJson.Write(snapshot)));
    }

    /// <summary>Reads all copies of the settings file, the main one first.</summary>
    static async Task<IReadOnlyList<StoredFile>> ReadFiles()
    {
        var store = ManagedFileSystem.FileHandler;
        var files = await store.ReadFileAsync(SettingsPath);
        if (files.Count > 0) return files;

        // The device id is kept in the same folder, so a file with another name means that the id was lost.
        var others = (await store.ReadAllFilesAsync("", Extension)).Files;
        return [.. others.Where(file => Path.GetFileName(file.Path) == Path.GetFileName(others[0].Path))];
    }

    static Copy Parse(StoredFile file)
    {
        ulong hash = JsonChecksum.Hash(file.Text);
        if (SaveJson.TryRead<SettingsSave>(file.Text, out var save) && save.entriesDict is { Count: > 0 })
            return new(file.Path, save, GetIntegrity(file.Text), hash);

        Log.Warning($"[SettingsSave] {file.Path} cannot be read.");
        return new(file.Path, Save: null, Integrity.Damaged, hash);
    }

    /// <summary>Verifies a settings file. Without a checksum, an unknown member is the only sign of damage.</summary>
    static Integrity GetIntegrity(string text)
    {
        var integrity = JsonChecksum.Verify(text);
        if (integrity != Integrity.Unverified) return integrity;

        return SaveJson.TryRead<SettingsSave>(text, out _, isStrict: true) ? integrity : Integrity.Damaged;
    }

    /// <summary>The main settings file or its backup, with the parsed settings if it could be read.</summary>
    sealed record Copy(string Path, SettingsSave? Save, Integrity Integrity, ulong ContentHash);
}
