using Engine;

namespace Framework;

/// <summary>
/// The start-up step that loads the run to play: one handed over by a restart, that of the chosen slot, the most
/// recent one, or else a new one.
/// </summary>
public static class SaveInitialization
{
    /// <summary>
    /// The save slot that the next start-up loads, or a negative number for the most recently saved one.
    /// </summary>
    [field: CarriedOver("it is chosen for the next start")]
    public static int SaveSlotToLoadID { get; set; } = SaveManager.MostRecent;

    /// <summary>
    /// Whether the current run is a new one, started in an empty save slot that the player chose.
    /// </summary>
    public static bool reloadedFromFreshSave { get; private set; }

    /// <summary>
    /// The save that a restart has handed over, or null. The disk may not have it until the run is saved.
    /// </summary>
    public static GameSave? HandedOverSave { get; private set; }

    /// <summary>
    /// Whether start-up is restoring a saved run, and has not begun to build the first scene. Whatever begins now had
    /// begun before the run was saved.
    /// </summary>
    public static bool IsRestoringRun =>
        GameInitializerManaged.initializing
        && SceneLoader.LoadingFromEmptyScene
        && GameSave.Instance is { IsNew: false };

    public static async Task InitAsync()
    {
        Log.Message($"[SaveInitialization] Trying to get save for id {SaveSlotToLoadID}.");
        if (!await TryLoadReloadSave())
        {
            // The slot seemed empty when the player chose it, but then another machine's run came from the cloud.
            int chosenSlot = SaveSlotToLoadID;
            if (SaveManager.NeedsLaterVersion(chosenSlot))
            {
                SaveSlotToLoadID = SaveManager.MostRecent;
                GameSceneInitializer.ResetSceneToLoad();
            }

            if (await SaveManager.LoadBestSave(SaveSlotToLoadID) is null)
                await InitSaveFromTemplate(CMSManager.Get<TemplateSave>(TemplateSave.NewGameName));
            if (SaveManager.GetLoadWarning(chosenSlot) is { } warning) SaveAlerts.ShowAfterStart(warning);
        }

        Log.Message("[SaveInitialization] Successfully deserialized save.");
        SaveSlotToLoadID = SaveManager.MostRecent;
    }

    static async Task<bool> TryLoadReloadSave()
    {
        var save = GameSave.ReloadGameSave;
        GameSave.ReloadGameSave = null;
        if (save is null) return false;

        Log.Message("[SaveManager] Using reload save.");
        if (!await save.TryDeserialize()) return false;

        HandedOverSave = save;
        return true;
    }

    /// <summary>
    /// Creates a new run from a save template, loads it, and makes the main menu the first scene.
    /// </summary>
    static async Task InitSaveFromTemplate(TemplateSave template)
    {
        Log.Message($"[SaveInitialization] Initializing from template {template}.");

        var save = template.Init();
        reloadedFromFreshSave = SaveSlotToLoadID > 0;
        save.id = reloadedFromFreshSave ? SaveSlotToLoadID : SaveManager.FindFreeSlot() ?? 1;
        GameSceneInitializer.ResetSceneToLoad();

        if (!await save.TryDeserialize())
            throw new ContentError("the template for a new run cannot be loaded", template.name);
    }
}
