namespace Game;

/// <summary>All places that the shop can go to. What changes here is saved when the player leaves.</summary>
sealed class MapScene : GameScene
{
    public MapScene() : base(SceneLoader.MAP_SCENE, UIManager.mapUIManager)
    {
        Add(new SaveCaller());
        Add(new SceneSound("music_Map"));
    }

    protected override Task BuildPlace() => BuildDiorama("map", "map", LightGradients.MixMood("noon", "clear", "indoors"));
}
