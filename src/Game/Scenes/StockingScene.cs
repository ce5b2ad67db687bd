namespace Game;

/// <summary>The shelves of the shop, seen from within. What changes here is saved when the player leaves.</summary>
sealed class StockingScene : GameScene
{
    public StockingScene() : base(SceneLoader.STOCKING_SCREEN_SCENE, UIManager.locationUIManager)
    {
        Add(new SaveCaller());
        Add(new SceneSound("music_Map"));
    }

    protected override Task BuildPlace() => BuildDiorama("stocking", "stocking", LightGradients.MixMood("noon", "clear", "indoors"));
}
