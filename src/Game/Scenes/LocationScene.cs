/*
 * Puts together a shop day in two steps. The constructor adds the wagon, the visitors and the
 * components that run the day; then Prepare, called by GameScenes.Build, reaches BuildPlace for
 * the slow work. The wagon field links them: it is built in BuildPlace and aims the cameras in
 * SetUpCamera.
 */
using Engine;

namespace Game;

/// <summary>The scene of a shop day: the place, the wagon in it, its visitors, and the day that runs them.</summary>
sealed class LocationScene : PlaceScene
{
    readonly Wagon wagon;
    readonly RecommendationSet adviceSet;

    public LocationScene(string address)
        : base(address, UIManager.locationUIManager, address, shotName: null, music: $"music_{address}")
    {
        AddTutorial();
        string place = Set.model.Name;
        wagon = Add(new Wagon(ModelLibrary.Recipes.GetMarker(place, "wagon")));
        wagon.Add(new SalePoint(UIManager.locationUIManager.WorldLayer));
        var visitors = Add(new VisitorGrounds(place));
        adviceSet = Add(new RecommendationSet());
        Add(new LookWarmUp());
        UIManager.locationUIManager.Sums.Prepare(Location.Template!);
        UIManager.locationUIManager.PrepareEffectIcons();

        Add(new CharacterGameplayEffectManager());
        // Takes its paths and spawner from the visitor grounds, which therefore have to be made
        // first.
        Add(new Location { PathHandler = visitors.Paths, VisitorSpawnerInstance = visitors.Spawner });
        // The events are looked up by name now, while the scene is made; later calls go straight
        // to them.
        Add(new LocationEventListener
        {
            onMorning = CMSManager.Get<ScriptableEvent>("event_Morning").Invoke,
            onMidMorning = CMSManager.Get<ScriptableEvent>("event_MidMorning").Invoke,
            onNoon = CMSManager.Get<ScriptableEvent>("event_Noon").Invoke,
            onAfternoon = CMSManager.Get<ScriptableEvent>("event_Afternoon").Invoke,
            onEvening = CMSManager.Get<ScriptableEvent>("event_Evening").Invoke,
            onBookshopClosed = static () => SceneSound.PlayMusic("music_Evening"),
        });
    }

    protected override Task BuildPlace()
    {
        // The clock and the mood both start at 0, so the wagon is built in the light of the day's
        // beginning.
        GameWorldTimeManager.SetTime(0);
        var morning = WeatherManager.todaysLightGradients!.GetMoodAt(0);
        // These overlap, so none may rely on another's result; if one fails, GameScenes.Build
        // throws instead of returning the scene.
        return Task.WhenAll(
            base.BuildPlace(), wagon.BuildForDay(morning), BookSpines.PrepareStock(), adviceSet.Build(),
            UIManager.journalUIManager.Prepare());
    }

    protected override Func<Viewpoint[]> SetUpCamera(Camera camera, CameraShot shot)
    {
        camera.Object.Add(new CameraDirector());
        // Hands over the method, not its result: the views are worked out when the caller asks.
        // Needs the wagon, so it cannot run from a base constructor.
        return Add(new ShopCameras(camera, shot, wagon.Position, Set.CameraTemplate)).GetOutermostViews;
    }
}
