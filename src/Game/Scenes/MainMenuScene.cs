namespace Game;

/// <summary>Where the game begins: the shop has found a hill for the night.</summary>
sealed class MainMenuScene : GameScene
{
    public MainMenuScene() : base(SceneLoader.MAIN_MENU_SCENE, UIManager.mainMenuUIManager) => Add(new SceneSound("music_Menu"));

    /// <summary>A new run only passes through.</summary>
    protected override Task BuildPlace() => SaveInitialization.reloadedFromFreshSave ? Task.CompletedTask : Show("menu", "menu", "dusk");
}
