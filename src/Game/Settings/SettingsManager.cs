using Engine;

namespace Game;

/// <summary>
/// All settings of the game. The start gives each of them the player's value from their file, or else the default, and makes it felt.
/// Whoever wants to know a setting, or to change one, asks its <see cref="SettingID"/>.
/// </summary>
public sealed class SettingsManager : Asset
{
    [CarriedOver("it is handed to the next start")] static SettingsSave? kept;

    public Dictionary<SettingID, BaseSettingBehavior> behaviors = [];

    SettingsMask[] masks = [];
    SettingsTemplate[] templates = [];
    SettingsSave? save;

    public static SettingsManager? Instance { get; private set; }

    /// <summary>Something is not in the file yet.</summary>
    public static bool SettingsChanged { get; set; }

    /// <summary>A step of the start.</summary>
    public static async Task InitAsync()
    {
        var save = kept ?? await SettingsSave.Load();
        kept = null;
        Instance = CMSManager.Get<SettingsManager>("settings");
        Instance.Apply(save);
        GameInitializerManaged.OnApplicationInitialized += () => _ = Instance.Save();       // what was found for new players is theirs from now on
    }

    /// <summary>A restart goes on with what the player chose, though it may not be in the file.</summary>
    public static void KeepForRestart()
    {
        if (Instance is not { save: { } save }) return;
        save.Update(Instance);
        kept = save;
    }

    /// <summary>Whether the player may see and change it. What is hidden is not in the file either.</summary>
    public bool IsVisible(SettingID id)
    {
        foreach (var mask in masks)
            if (mask.mask.TryGetValue(id, out bool isVisible)) return isVisible;
        return false;
    }

    /// <summary>Whether it differs from the default.</summary>
    public bool IsSettingChanged(SettingID id) => DefaultOf(id) is { } text && !behaviors[id].IsCurrentValue(text);

    /// <summary>Back to the default.</summary>
    public bool TryReset(SettingID id) => DefaultOf(id) is { } text && behaviors[id].TryAssignFromString(text);

    public void ResetAll()
    {
        foreach (var id in behaviors.Keys)
            if (!TryReset(id)) Log.Error($"Could not reset setting {id}");
    }

    /// <summary>For whoever lets the player change settings, after each change.</summary>
    public async Task Save()
    {
        if (save is null || !SettingsChanged) return;
        SettingsChanged = false;                // what changes from now on is for the next time
        save.Update(this);
        if (!await save.Write()) SettingsChanged = true;
    }

    void Apply(SettingsSave stored)
    {
        (masks, templates) = (Available<SettingsMask>(), Available<SettingsTemplate>());
        foreach (var (id, behavior) in behaviors)
        {
            if (behavior.description.IsKeyNullOrEmpty) behavior.description = $"{id}_D";
            behavior.Setup();
            if (IsVisible(id) && stored.FindValue(id) is { } text && behavior.TryAssignFromString(text)) continue;
            if (!TryReset(id)) Log.Error($"Setting {id} was not masked but not found in the save or template Stack");
        }
        save = stored;
    }

    string? DefaultOf(SettingID id)
    {
        foreach (var template in templates)
            if (template.save.TryGetValue(id, out string? text)) return text;
        return null;
    }

    /// <summary>Those that count now, the one that decides first. They count until the next start.</summary>
    static T[] Available<T>() where T : class, IContentAtom, IPriorityAtom =>
        [.. CMSManager.GetAtomsOfType<T>().Where(static one => one.IsAvailable).OrderByDescending(static one => one.GetPriority())];
}
