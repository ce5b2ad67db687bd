using Engine;

namespace Game;

/// <summary>The step of the start that finds the run to play: one handed over, that of the chosen slot, the newest, or a new one.</summary>
public static class SaveInitialization
{
    const string fallBack = "save_NewGame";

    /// <summary>The slot for the next start. Negative for the run that was played last.</summary>
    [field: OutlivesRestart("it is chosen for the next start")] public static int SaveSlotToLoadID { get; set; } = SaveManager.MostRecent;

    /// <summary>True after the player chose an empty slot.</summary>
    public static bool reloadedFromFreshSave { get; private set; }

    public static async Task InitAsync()
    {
        Log.Message($"[SaveInitialization] Trying to get save for id {SaveSlotToLoadID}.");
        var save = TakeReloadSave() ?? SaveManager.GetSave(SaveSlotToLoadID);
        while (save is not null && !await save.TryDeserialize())
        {
            await SaveManager.RemoveSaveInstance(save);
            save = SaveManager.GetSave(SaveSlotToLoadID);
        }
        string? problem = save is null ? SaveManager.HasBrokenSave(SaveSlotToLoadID) ? "Error_Load_New" : null : SaveManager.IsArchived(save) ? "Error_Load" : null;
        if (save is null) await Begin();
        if (problem is not null) GameInitializerManaged.OnApplicationInitialized += () => Tell(problem);
        SaveSlotToLoadID = SaveManager.MostRecent;
        Log.Message($"[SaveInitialization] Successfully deserialized save {GameSave.Instance!.FilePath}.");
    }

    /// <summary>Not that of a run which only another version of the game can read.</summary>
    static int FreeSlot => Enumerable.Range(1, SaveManager.SAVE_COUNT).FirstOrDefault(static id => !SaveManager.HasSlotAvailableSave(id) && !SaveManager.HasBrokenSave(id), 1);

    static void Tell(string problem) => Alert.Show("Error_Title".Localize(),
        problem.Localize(new StaticReplacementPair("$Folder", Path.Combine(DataFolder.Path, GameSave.Folder))), new AlertButton("Close".Localize()));

    static GameSave? TakeReloadSave()
    {
        var save = GameSave.ReloadGameSave;
        GameSave.ReloadGameSave = null;
        return save;
    }

    /// <summary>A new run shows the main menu first.</summary>
    static async Task Begin()
    {
        var template = CMSManager.Get<TemplateSave>(fallBack);
        Log.Message($"[SaveInitialization] Initializing from template {template}.");
        var save = template.Init();
        reloadedFromFreshSave = SaveSlotToLoadID > 0;
        save.id = reloadedFromFreshSave ? SaveSlotToLoadID : FreeSlot;
        GameSceneInitializer.SetStartScene(SceneLoader.MAIN_MENU_SCENE);
        if (!await save.TryDeserialize()) throw new ContentError("a new game cannot be read", fallBack);
    }
}
