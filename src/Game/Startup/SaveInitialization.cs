using Engine;

namespace Game;

/// <summary>The step of the start that finds the run to play: one handed over, that of the chosen slot, the newest, or a new one.</summary>
public static class SaveInitialization
{
    const string fallBack = "save_NewGame";

    /// <summary>The slot for the next start. Negative for the run that was played last.</summary>
    [field: CarriedOver("it is chosen for the next start")] public static int SaveSlotToLoadID { get; set; } = SaveManager.MostRecent;

    /// <summary>True after the player chose an empty slot.</summary>
    public static bool reloadedFromFreshSave { get; private set; }

    public static async Task InitAsync()
    {
        if (await Find() is not { } save)
        {
            if (SaveManager.HasBrokenSave(SaveSlotToLoadID)) TellLater("Error_Load_New");
            await Begin();
        }
        else if (SaveManager.IsArchived(save)) TellLater("Error_Load");
        Log.Message("[SaveInitialization] Successfully deserialized save.");
        SaveSlotToLoadID = SaveManager.MostRecent;
    }

    /// <summary>Not that of a run which only another version of the game can read.</summary>
    static int FreeSlot => Enumerable.Range(1, SaveManager.SAVE_COUNT).FirstOrDefault(static id => !SaveManager.HasSlotAvailableSave(id) && !SaveManager.HasBrokenSave(id), 1);

    /// <summary>There is no language yet.</summary>
    static void TellLater(string problem) => GameInitializerManaged.OnApplicationInitialized += () => SaveManager.ShowAlert(problem, "Close");

    /// <summary>Tries one copy after the other until one can be played.</summary>
    static async Task<GameSave?> Find()
    {
        Log.Message($"[SaveInitialization] Trying to get save for id {SaveSlotToLoadID}.");
        while ((TakeReloadSave() ?? SaveManager.GetSave(SaveSlotToLoadID)) is { } save)
        {
            Log.Message($"[SaveManager] Getting save from path {save.FilePath}");
            if (await save.TryDeserialize()) return save;
            SaveManager.RemoveSaveInstance(save);
        }
        return null;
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
        var template = CMSManager.Get<TemplateSave>(fallBack);
        Log.Message($"[SaveInitialization] Initializing from template {template}.");
        var save = template.Init();
        reloadedFromFreshSave = SaveSlotToLoadID > 0;
        save.id = reloadedFromFreshSave ? SaveSlotToLoadID : FreeSlot;
        GameSceneInitializer.SetStartScene(SceneLoader.MAIN_MENU_SCENE);
        if (!await save.TryDeserialize()) throw new ContentError("a new game cannot be read", fallBack);
    }
}
