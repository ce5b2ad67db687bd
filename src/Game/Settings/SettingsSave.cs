using Engine;

namespace Game;

/// <summary>A setting and its value, as a text.</summary>
public sealed class SavableSettingEntry
{
    [FormerName("hash")] public SettingID id;
    public string savedValue = "";
}

/// <summary>
/// The player's settings as they lie in their file, one for each machine. What this version of the game does not know stays in there.
/// </summary>
public sealed class SettingsSave
{
    [SavedAs("m_Keys", "m_Values")] public Dictionary<SettingID, SavableSettingEntry> entriesDict = [];

    static string SettingsPath => $"{Device.Id[..7]}.settings";

    /// <summary>From the first copy that can be read. What cannot is not written over, and where there is none, all is new.</summary>
    public static async Task<SettingsSave> Load()
    {
        foreach (var file in await ManagedFileSystem.FileHandler.ReadFileAsync(SettingsPath))
        {
            if (SaveJson.TryRead<SettingsSave>(file.Text, out var save) && save.entriesDict is { Count: > 0 }) return save;
            Log.Warning($"[SettingsSave] {file.Path} cannot be read.");
            ManagedFileSystem.FileHandler.Preserve(file.Path);
        }
        return new();
    }

    public string? FindValue(SettingID id) => entriesDict.GetValueOrDefault(id)?.savedValue;

    /// <summary>Takes over the present value of every setting that the player can see.</summary>
    public void Update(SettingsManager settings)
    {
        foreach (var (id, behavior) in settings.behaviors)
            if (settings.IsVisible(id)) entriesDict[id] = new() { id = id, savedValue = behavior.ToSavableString() };
            else entriesDict.Remove(id);
    }

    /// <summary>True when it lies there safely.</summary>
    public Task<bool> Write()
    {
        var copy = new SettingsSave { entriesDict = new(entriesDict) };         // the game goes on while it is being written
        return ManagedFileSystem.FileHandler.WriteFileAsync(SettingsPath, () => SaveJson.Write(copy));
    }
}
