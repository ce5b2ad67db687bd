using Engine;

namespace Framework;

/// <summary>The start-up step that loads the first scene: the main menu, unless a restart asked for another.</summary>
public static class GameSceneInitializer
{
    [CarriedOver("it names the scene that the restart leads to")]
    static string _sceneToLoadDuringInit = SceneLoader.MAIN_MENU_SCENE;

    /// <summary>Sets the first scene of the next start-up. "" stands for the loaded run's start scene.</summary>
    public static void SetStartScene(string address) => _sceneToLoadDuringInit = address;

    /// <summary>Makes the main menu the first scene of the next start-up.</summary>
    public static void ResetSceneToLoad() => SetStartScene(SceneLoader.MAIN_MENU_SCENE);

    public static async Task InitAsync()
    {
        string address = _sceneToLoadDuringInit.Length > 0 ? _sceneToLoadDuringInit : GameSave.Instance!.startScene;
        ResetSceneToLoad();
        await SceneLoader.LoadScene(address);

        // A player who chose an empty slot goes straight on to the new run.
        if (SaveInitialization.reloadedFromFreshSave) await SceneLoader.LoadScene(GameSave.Instance!.startScene);
    }
}
