using Engine;

namespace Game;

/// <summary>
/// Starts the game again without leaving the program: on the way to the main menu, or into another run. Nothing of what was
/// there before lives on, but what says so itself.
/// </summary>
public static class GameResetter
{
    /// <summary>From the wish to restart until everything stands again.</summary>
    [field: CarriedOver("it is what happens")] public static bool isReloading { get; private set; }

    /// <param name="scenePath">Where the player comes out. Empty for the scene that the loaded run names.</param>
    public static async void ReloadGame(string scenePath)
    {
        if (isReloading) return;
        isReloading = true;
        try
        {
            await Task.WhenAll(UIManager.loadingScreen.Cover(), ManagedFileSystem.WhenIdle());
            await Task.Yield();             // to the start of a frame, when no object is in the middle of something
            GameSceneInitializer.SetStartScene(scenePath);
            SettingsManager.KeepForRestart();
            World.Clear();
            StaticState.Reset();
            MainThread.Install();
            await GameInitializerManaged.Start();
        }
        finally { isReloading = false; }
    }

    public static void LoadFromSave(GameSave save)
    {
        GameSave.ReloadGameSave = save;
        ReloadGame(save.startScene);
    }
}
