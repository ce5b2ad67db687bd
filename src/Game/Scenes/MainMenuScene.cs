using Engine;

namespace Game;

/// <summary>Where the game begins: three runs to choose from, and the way out.</summary>
sealed class MainMenuScene : Canvas
{
    public MainMenuScene() : base("MainMenu")
    {
        Add(new SceneSound("music_Menu"));
        Add(new Column
        {
            Spacing = 24,
            Children =
            [
                new TextButton("Menu_Start") { IsPrimary = true, OnSubmit = static () => SceneLoader.LoadScene(GameSave.Instance!.startScene) },
                new TextButton("Menu_Quit") { OnSubmit = GameInitializerManaged.SaveAndQuit },
            ],
        });
    }
}
