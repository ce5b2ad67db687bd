using Engine;

namespace Framework;

/// <summary>
/// Owns all player settings: applies their saved or default values at start-up, resets them and saves them. Other code
/// reads and changes settings through <see cref="SettingIDUtility"/>.
/// </summary>
public sealed class SettingsManager : Asset
{
    [CarriedOver("it is handed to the next start")] static SettingsSave? keptForRestart;

    public Dictionary<SettingID, BaseSettingBehavior> behaviors = [];

    // The same by number. Some settings are read every frame, and precompiled code allocates whenever a dictionary
    // compares an enum.
    Dictionary<int, BaseSettingBehavior> behaviorsByNumber = [];

    SettingsMask[] masks = [];
    SettingsTemplate[] templates = [];
    SettingsSave? save;

    /// <summary>Raised when start-up has chosen which settings the player can see.</summary>
    public static event Action? onMaskChanged;

    public static SettingsManager? Instance { get; private set; }

    /// <summary>Whether a setting has changed since the settings file was last written.</summary>
    public static bool SettingsChanged { get; set; }

    /// <summary>The start-up step that loads the settings file and applies every setting.</summary>
    public static async Task InitAsync()
    {
        var save = keptForRestart ?? await SettingsSave.Load();
        keptForRestart = null;
        Instance = CMSManager.Get<SettingsManager>("settings");
        Instance.Apply(save);

        // Keeps what was detected for a new player, such as the quality.
        GameInitializerManaged.OnApplicationInitialized += () => _ = Instance.Save();
    }

    /// <summary>
    /// The start-up step that writes the settings, and so finds out whether anything can be saved. If not, the player
    /// is told before a run begins.
    /// </summary>
    public static async Task TrySave()
    {
        if (!await Instance!.Save()) SaveAlerts.ShowAfterStart(Text.Key("Error_Cannot_Save"));
    }

    /// <summary>
    /// Keeps the player's current settings, including unsaved changes, for the start-up that follows an in-process
    /// restart of the game.
    /// </summary>
    public static void KeepForRestart()
    {
        if (Instance is not { save: { } save }) return;

        save.UpdateSaveEntries(Instance);
        keptForRestart = save;
    }

    /// <summary>Returns the object that implements a setting, or null if there is none.</summary>
    public BaseSettingBehavior? Find(SettingID id) => behaviorsByNumber.GetValueOrDefault((int)id);

    /// <summary>Returns the object that implements a setting. Logs an error if there is none of the type.</summary>
    public T? GetSettingBehavior<T>(SettingID id) where T : class
    {
        if (Find(id) is T behavior) return behavior;

        Log.Error($"Missing entry for setting ID {id}");
        return null;
    }

    /// <summary>Returns whether the player can see and change a setting. Hidden settings are not saved.</summary>
    public bool IsVisible(SettingID id)
    {
        foreach (var mask in masks)
        {
            if (mask.mask.TryGetValue(id, out bool isVisible)) return isVisible;
        }
        return false;
    }

    /// <summary>
    /// Returns whether the player has changed a setting from its default value. <see cref="AutoAdjustQuality"/> turns
    /// itself off, which does not count.
    /// </summary>
    public bool IsSettingChanged(SettingID id) =>
        Find(id) is not AutoAdjustQuality && FindTemplate(id)?.IsSettingChanged(id) == true;

    /// <summary>Returns the saved form of a setting's default value, or null if it has none.</summary>
    public string? FindDefault(SettingID id) => FindTemplate(id)?.save[id];

    /// <summary>Resets a setting to its default value. Returns false if it has no valid default.</summary>
    public bool TryReset(SettingID id) => FindDefault(id) is { } text && behaviors[id].TryAssignFromString(text);

    public void ResetAll()
    {
        foreach (var id in behaviors.Keys)
        {
            if (!TryReset(id)) Log.Error($"Could not reset setting {id}");
        }
    }

    /// <summary>
    /// Writes the settings file if a setting has changed, and returns whether it is up to date. A failure is retried by
    /// the next call.
    /// </summary>
    public async Task<bool> Save()
    {
        if (save is null || !SettingsChanged) return true;

        Log.Message("Updating and Saving Settings");
        SettingsChanged = false;                // cleared first, so that changes during the write are not missed
        save.UpdateSaveEntries(this);
        if (!await save.WriteFile())
        {
            SettingsChanged = true;
            return false;
        }

        Log.Message("Finished updating and Saving Settings");
        return true;
    }

    void Apply(SettingsSave stored)
    {
        behaviorsByNumber = behaviors.ToDictionary(static pair => (int)pair.Key, static pair => pair.Value);
        masks = GetActiveLayers<SettingsMask>();
        templates = Array.FindAll(GetActiveLayers<SettingsTemplate>(), static template => !template.isQualitySetting);
        onMaskChanged.InvokeSafely(nameof(SettingsManager));

        foreach (var (id, behavior) in behaviors)
        {
            if (behavior.description.IsKeyNullOrEmpty) behavior.description = $"{id}_D";
            behavior.Setup();

            string? savedText = IsVisible(id) ? stored.FindValue(id) : null;
            if (savedText is not null && behavior.TryAssignFromString(savedText)) continue;
            if (!TryReset(id)) Log.Error($"Setting {id} was not masked but not found in the save or template Stack");
        }
        save = stored;
    }

    /// <summary>Returns the template that decides a setting's default value, or null if none has one.</summary>
    SettingsTemplate? FindTemplate(SettingID id) =>
        Array.Find(templates, template => template.save.ContainsKey(id));

    /// <summary>
    /// Returns the assets that give the default values or the visibility of player settings and whose condition holds,
    /// the highest priority first.
    /// </summary>
    static T[] GetActiveLayers<T>() where T : class, IContentAtom, IPriorityAtom =>
    [
        .. CMSManager.GetAtomsOfType<T>()
            .Where(static layer => layer.IsAvailable)
            .OrderByDescending(static layer => layer.GetPriority()),
    ];
}
