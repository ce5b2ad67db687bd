namespace Game;

/// <summary>Where the game begins: dusk on the day of the run that was played last, at a place drawn by lot for it.</summary>
sealed class MainMenuScene() : PlaceScene(SceneLoader.MAIN_MENU_SCENE, UIManager.mainMenuUIManager, GameScenes.PlaceOfToday, "menu", "music_Menu", seconds: 300)
{
    const float Dusk = 0.73f;                   // half the lamps have still to be lit

    protected override Task BuildPlace()
    {
        GameWorldTimeManager.SetTime(Dusk);
        return SaveInitialization.reloadedFromFreshSave ? Task.CompletedTask : base.BuildPlace();       // a new run only passes through
    }
}
