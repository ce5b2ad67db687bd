using Engine;

namespace Game;

/// <summary>The scene of a shop day at one place, starting in the morning.</summary>
sealed class LocationScene(string place) : PlaceScene(
    place, UIManager.locationUIManager, place, shotName: "place", music: $"music_{place}", daySeconds: 120)
{
    protected override Task BuildPlace()
    {
        GameWorldTimeManager.SetTime(0);
        return base.BuildPlace();
    }

    protected override Func<Viewpoint[]> SetUpCamera(Camera camera, string model, CameraShot shot)
    {
        var wagon = ModelLibrary.Recipes.GetMarker(model, "wagon");
        camera.Object.Add(new CameraDirector());
        return Add(new ShopCameras(camera, shot, wagon.Position, PlaceSet.Of(Name).CameraTemplate)).GetOutermostViews;
    }
}
