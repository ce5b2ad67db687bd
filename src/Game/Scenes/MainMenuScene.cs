using Engine;

namespace Game;

/// <summary>Where the game begins: dusk on the day of the run that was played last, at a place drawn by lot for it.</summary>
sealed class MainMenuScene() : PlaceScene(SceneLoader.MAIN_MENU_SCENE, UIManager.mainMenuUIManager, PlaceOfToday, "menu", "music_Menu", seconds: 300)
{
    const float Dusk = 0.8f;

    static readonly string[] places = ["Harbour", "MarketSquare", "Park"];

    static string PlaceOfToday => places[(uint)Rng.Draw(Date.Today.ToSeed() + 1) % places.Length];

    protected override Task BuildPlace()
    {
        GameWorldTimeManager.SetTime(Dusk);
        return SaveInitialization.reloadedFromFreshSave ? Task.CompletedTask : base.BuildPlace();       // a new run only passes through
    }
}
