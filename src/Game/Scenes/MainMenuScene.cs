namespace Game;

/// <summary>Where the game begins: the shop has found a hill for the night.</summary>
sealed class MainMenuScene : GameScene
{
    public MainMenuScene() : base(SceneLoader.MAIN_MENU_SCENE, UIManager.mainMenuUIManager) => Add(new SceneSound("music_Menu"));

    protected override Task BuildPlace() => Show("menu", "menu", "dusk");
}
