using Engine;

namespace Game;

/// <summary>The last step of the start: the first scene. That is the main menu, unless a restart asked for another.</summary>
static class GameSceneInitializer
{
    [CarriedOver("says where the restart leads to")] static string _sceneToLoadDuringInit = SceneLoader.MAIN_MENU_SCENE;

    /// <summary>For the next start. An empty text stands for the scene that the loaded run names.</summary>
    public static void SetStartScene(string address) => _sceneToLoadDuringInit = address;

    public static async Task InitAsync()
    {
        string address = _sceneToLoadDuringInit.Length > 0 ? _sceneToLoadDuringInit : GameSave.Instance!.startScene;
        SetStartScene(SceneLoader.MAIN_MENU_SCENE);
        await SceneLoader.LoadScene(address);
        if (SaveInitialization.reloadedFromFreshSave) await SceneLoader.LoadScene(GameSave.Instance!.startScene);     // who chose a blank page wants to begin
    }
}
