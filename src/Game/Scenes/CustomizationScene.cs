namespace Game;

/// <summary>The scene in which the player furnishes the wagon. Leaving it saves the run.</summary>
sealed class CustomizationScene : GameScene
{
    public CustomizationScene() : base(SceneLoader.CUSTOMIZATION_SCREEN_SCENE, UIManager.CustomizationUIManager)
    {
        Add(new SaveCaller());
        Add(new SceneSound("music_Map"));
    }

    protected override Task BuildPlace()
    {
        var mood = LightGradients.MixMood("noon", "clear", "outdoors");
        return BuildDiorama("furnishing", "inside", mood);
    }
}
