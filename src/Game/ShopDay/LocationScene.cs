using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The scene of a shop day: the place, the wagon in it, its visitors, and the day that runs them. When the condition of
/// one of its <see cref="PlaceSet"/>s changes during the day, it becomes another place.
/// </summary>
sealed class LocationScene : PlaceScene
{
    /// <summary>The music from closing time on.</summary>
    public const string EveningMusic = "music_Evening";

    const int CutsceneLayerCount = 2;           // how many cutscenes can play at once

    readonly Wagon wagon;
    readonly RecommendationSet adviceSet;
    readonly Location location = new();
    VisitorGrounds? visitors;
    PlaceInteractions? interactions;
    ShopCameras? cameras;
    PreloadedPlace? preloaded;

    public LocationScene(string address)
        : base(address, UIManager.GetScreen<LocationUIManager>(), address, shotName: null, GetMusic(address))
    {
        var screen = UIManager.GetScreen<LocationUIManager>();
        wagon = Add(new Wagon(GetPitch(Set), screen.DoorLayer, LocationUIManager.CreateIsHudShown()));
        wagon.Add(new SalePoint(screen.WorldLayer));
        adviceSet = Add(new RecommendationSet());
        Add(new VisitorRehearsal());
        screen.Sums.Prepare(Location.Template!);
        screen.PrepareEffectIcons();

        Add(new CharacterGameplayEffectManager());
        AddVisitorGrounds();
        Add(location);
        Add(new TimeLineManager { timelineTracks = AddDirectors(CutsceneLayerCount) });
        Add(new PlaceSetWatcher(address, () => _ = ChangePlace(), Preload));

        var onBookshopClosed = CMSManager.Get<ScriptableEvent>("event_BookshopClosed");
        Add(new ScriptableEventListener
        {
            scriptableEvent = onBookshopClosed, response = static () => SceneSound.PlayMusic(EveningMusic),
        });
    }

    protected override async Task BuildPlace()
    {
        GameWorldTimeManager.SetTime(Location.FirstTime);
        var mood = WeatherManager.todaysLightGradients!.GetMoodAt(Location.FirstTime);
        await Task.WhenAll(
            base.BuildPlace(), wagon.BuildForDay(mood, Location.BeginsWithOpenDoors), BookSpines.PrepareStock(),
            adviceSet.Build());
        AddInteractions(mood);
        Get<SceneObjectSpawner>()!.OnPlaced +=
            (prop, model) => prop.Add(new PlaceInteractions(Name, model, mood, prop));
    }

    protected override Func<Viewpoint[]> SetUpCamera(Camera camera, CameraShot shot)
    {
        camera.Object.Add(new CameraDirector());
        cameras = Add(CreateCameras(camera, Set));
        return cameras.GetOutermostViews;
    }

    static string GetMusic(string address) =>
        Location.FirstPhase >= LocationStateType.BeforeOutroPhase ? EveningMusic : $"music_{address}";

    static Marker GetPitch(PlaceSet set) => ModelLibrary.Recipes.GetMarker(set.model.Name, "wagon");

    static ShopCameras CreateCameras(Camera camera, PlaceSet set)
    {
        string model = set.model.Name;
        var created = new ShopCameras(camera, GetShot(model, set.shot), GetPitch(set).Position, set.CameraTemplate);
        foreach (var view in ModelLibrary.Recipes.GetShots(model))
            created.AddCutsceneCamera(view, set.pannedShots.GetValueOrDefault(view.Name));
        return created;
    }

    void AddVisitorGrounds()
    {
        visitors?.Destroy();
        visitors = Add(new VisitorGrounds(Set.model.Name));
        location.PathHandler = visitors.Paths;
        location.VisitorSpawnerInstance = visitors.Spawner;
    }

    void AddInteractions(Mood mood)
    {
        interactions?.Destroy();
        interactions = Add(new PlaceInteractions(Name, Set.model.Name, mood, BuiltPlace!));
    }

    TimelineDirector[] AddDirectors(int count)
    {
        TimelineDirector[] directors = [.. Enumerable.Range(0, count).Select(static _ => new TimelineDirector())];
        foreach (var director in directors) Add(director);
        return directors;
    }

    /// <summary>Starts building a place that the scene will soon become.</summary>
    void Preload(PlaceSet next)
    {
        if (!Window.IsOpen) return;

        var views = CreateCameras(MainCamera.camera!, next).GetOutermostViews();
        var diorama = StartBuilding(next.model.Name, CurrentMood.WithTag(next.shot), views);
        preloaded = new(next, diorama, LocalizationManager.currentLanguage, Screen.Size);
    }

    /// <summary>
    /// Builds the place that the scene should show by now, and then puts it where the present one is, with the wagon
    /// and the view in it. A cut through black that waits for the <see cref="SceneObjectLoadingFence"/> hides that.
    /// </summary>
    async Task ChangePlace()
    {
        var next = PlaceSet.Of(Name);
        if ((next.model, next.shot) == (Set.model, Set.shot)) return;

        SceneObjectLoadingFence.AddLoadingProcess();
        try
        {
            Set = next;
            var nextCameras = CreateCameras(MainCamera.camera!, next);
            var diorama = preloaded is { IsCurrent: true } ready && ready.Set == next ? ready.Diorama : null;
            preloaded = null;
            await AddDiorama(
                next.model.Name, CurrentMood.WithTag(next.shot), nextCameras.GetOutermostViews, diorama);
            if (IsDestroyed || Set != next) return;

            AddInteractions(CurrentMood);
            AddVisitorGrounds();
            (wagon.Position, wagon.Rotation) = GetPitch(Set);

            CutsceneCamera.DeactivateCutsceneSystem(CameraBlendStyle.Cut, time: 0);
            DragableCamera.SetTempTransitionParameters(new() { transitionBlendStyle = CameraBlendStyle.Cut });
            cameras!.Destroy();
            cameras = Add(nextCameras);
        }
        finally
        {
            SceneObjectLoadingFence.RemoveLoadingProcess();
        }
    }

    /// <summary>A place that is being built in advance, for one language and window size.</summary>
    sealed record PreloadedPlace(PlaceSet Set, Task<SceneObject> Diorama, string Language, Vector2 ScreenSize)
    {
        public bool IsCurrent => (Language, ScreenSize) == (LocalizationManager.currentLanguage, Screen.Size);
    }
}
