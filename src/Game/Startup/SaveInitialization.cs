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
        await SaveManager.LoadAllSaves();
        var save = TakeReloadSave() ?? SaveManager.GetSave(SaveSlotToLoadID);
        while (save is not null && !await save.TryDeserialize())
        {
            SaveManager.RemoveSaveInstance(save);
            save = SaveManager.GetSave(SaveSlotToLoadID);
        }
        if (save is null) await Begin();
        SaveSlotToLoadID = SaveManager.MostRecent;
    }

    static GameSave? TakeReloadSave()
    {
        var save = GameSave.ReloadGameSave;
        GameSave.ReloadGameSave = null;
        return save;
    }

    /// <summary>A new run shows the main menu first.</summary>
    static async Task Begin()
    {
        if (!CMSManager.TryGetFirstByPath<TemplateSave>(fallBack, out var template)) throw new ContentError($"there is no new game '{fallBack}'");
        Log.Message($"[SaveInitialization] Initializing from template {template}.");
        var save = template.Init();
        if (SaveSlotToLoadID > 0) (save.id, reloadedFromFreshSave) = (SaveSlotToLoadID, true);
        GameSceneInitializer.SetStartScene(SceneLoader.MAIN_MENU_SCENE);
        if (!await save.TryDeserialize()) throw new ContentError("a new game cannot be read", fallBack);
    }
}
