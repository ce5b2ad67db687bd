using Engine;

namespace Game;

/// <summary>Where the game begins: the season, weather and hour of the run that was played last, at a place drawn by lot for its day.</summary>
sealed class MainMenuScene() : PlaceScene(SceneLoader.MAIN_MENU_SCENE, UIManager.mainMenuUIManager, PlaceOfToday, "menu", "music_Menu", seconds: 300)
{
    static readonly string[] places = ["Harbour", "MarketSquare", "Park"];

    static string PlaceOfToday => places[(uint)Rng.Draw(Date.Today.ToSeed() + 1) % places.Length];

    /// <summary>A new run only passes through.</summary>
    protected override Task BuildPlace() => SaveInitialization.reloadedFromFreshSave ? Task.CompletedTask : base.BuildPlace();
}
