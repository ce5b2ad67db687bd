namespace Game;

/// <summary>
/// The scene of the map, on which the player picks the next place for the shop. Leaving it saves the run.
/// </summary>
sealed class MapScene : GameScene
{
    public MapScene() : base(SceneLoader.MAP_SCENE, UIManager.mapUIManager)
    {
        Add(new SaveCaller());
        Add(new SceneSound("music_Map"));
    }

    protected override Task BuildPlace() =>
        BuildDiorama("map", "map", LightGradients.MixMood("noon", "clear", "indoors"));
}
