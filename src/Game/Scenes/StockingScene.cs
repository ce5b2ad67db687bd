namespace Game;

/// <summary>The scene in which the player stocks the shop's shelves. Leaving it saves the run.</summary>
sealed class StockingScene : GameScene
{
    public StockingScene() : base(SceneLoader.STOCKING_SCREEN_SCENE, UIManager.locationUIManager)
    {
        Add(new SaveCaller());
        Add(new SceneSound("music_Map"));
    }

    protected override Task BuildPlace() =>
        BuildDiorama("stocking", "stocking", LightGradients.MixMood("noon", "clear", "indoors"));
}
