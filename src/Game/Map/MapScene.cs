using Engine;
using Framework;

namespace Game;

/// <summary>
/// The scene of the map, on which the player picks the next place for the shop. Leaving it saves the run.
/// </summary>
sealed class MapScene : GameScene
{
    /// <summary>The model of the map, with markers for all places.</summary>
    public const string Model = "map";

    public MapScene() : base(SceneLoader.MAP_SCENE, UIManager.GetScreen<MapUIManager>())
    {
        Add(new SaveCaller());
        Add(new SceneSound("music_Map") { KeptMusic = LocationScene.EveningMusic });
        Add(new LocationButtonWorldManager(Model));
        Add(new SceneObject("Wagon")
        {
            Components = [new RecipeModel("map-wagon") { IsDynamic = true }, new MapWagon(Model)],
        });
    }

    protected override Task BuildPlace()
    {
        var mood = LightGradients.MixMood("noon", "clear", "indoors");

        // A place that keeps a season of its own, as Wrenfold does at first, has it on the map as well.
        foreach (var place in LocationTemplate.All) mood = mood.WithTag(PlaceSet.Of(place.scene).shot);
        Add(new SlottedItems("wagon-paint", mood));
        return Task.WhenAll(
            BuildDiorama(Model, shotName: "map", mood),
            RecipeModel.BuildAll(this, mood),
            UIManager.GetScreen<NewspaperUIManager>().Prepare());
    }
}
