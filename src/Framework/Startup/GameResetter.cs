using Engine;

namespace Framework;

/// <summary>
/// Restarts the game inside the running process, to return to the main menu or to switch to another run. All objects
/// are destroyed and all static fields reset, except those marked to survive.
/// </summary>
public static class GameResetter
{
    /// <summary>Whether a restart is in progress, from its request until start-up has completed again.</summary>
    [field: CarriedOver("it describes the restart itself")]
    public static bool isReloading { get; private set; }

    /// <summary>Restarts the game behind the loading screen. Ignored during a restart.</summary>
    /// <param name="scenePath">The first scene after the restart, or "" for the loaded run's start scene.</param>
    public static async void ReloadGame(string scenePath)
    {
        if (isReloading) return;

        isReloading = true;
        try
        {
            await Task.WhenAll(UIManager.loadingScreen.FadeIn(), ManagedFileSystem.WhenIdle());
            await Task.Yield();             // resumes at the start of a frame, when no object's callback is running

            GameSceneInitializer.SetStartScene(scenePath);
            SettingsManager.KeepForRestart();
            World.Clear();
            GameSave.Instance?.Dispose();
            StaticState.Reset();
            MainThread.Install();
            await GameInitializerManaged.Start();
        }
        finally
        {
            isReloading = false;
        }
    }

    /// <summary>Restarts the game into the given save, instead of one from disk.</summary>
    /// <param name="scenePath">The first scene after the restart. By default the save's own.</param>
    public static void LoadFromSave(GameSave save, string? scenePath = null)
    {
        GameSave.ReloadGameSave = save;
        ReloadGame(scenePath ?? save.startScene);
    }

    /// <summary>
    /// Restarts the game into a new run that begins as a premade save, in the first free slot. If there is none, the
    /// player is asked first whether it may replace the loaded run.
    /// </summary>
    /// <inheritdoc cref="LoadFromSave"/>
    public static async void LoadFromTemplate(TemplateSave template, string? scenePath = null)
    {
        if (isReloading) return;

        int? freeSlot = SaveManager.FindFreeSlot();
        if (freeSlot is null && !await AskToReplaceRun()) return;

        var save = template.Init();
        save.id = freeSlot ?? GameSave.Instance!.id;
        LoadFromSave(save, scenePath);
    }

    static async Task<bool> AskToReplaceRun()
    {
        Text[] answers = [Text.Key("Cancel"), Text.Key("Menu_Replace")];
        return await Alert.Ask(Text.Key("Menu_Replace_Title"), Text.Key("Menu_Replace_Description"), answers) == 1;
    }
}
