using Engine;
using Framework;

namespace Game;

/// <summary>
/// Base class of game scenes: the root of a 3D set, paired with the UI screen that becomes current when it starts. A
/// scene is built completely before it enters the world.
/// </summary>
abstract class GameScene : SceneObject
{
    readonly LocalUIManager screen;

    protected GameScene(string name, LocalUIManager screen) : base(name)
    {
        this.screen = screen;
        Add(new ScreenActivator(screen));
    }

    /// <summary>The built model of the place that the scene shows, or null before it is there.</summary>
    protected SceneObject? BuiltPlace { get; private set; }

    /// <summary>
    /// Prepares a game scene for showing: builds its 3D environment and rasterizes the pictures of its UI screen, and of
    /// the tooltips over it.
    /// </summary>
    public Task Prepare() => Task.WhenAll(
        PicturePreloader.Preload(screen),
        PicturePreloader.Preload(UIManager.tooltipManager),
        BuildPlace());

    /// <summary>Builds a game scene's camera and 3D environment and adds them to the scene.</summary>
    protected abstract Task BuildPlace();

    /// <summary>
    /// Adds a camera and a place's diorama to the scene, building the diorama on a worker thread. Without a window the
    /// diorama has no shapes.
    /// </summary>
    /// <param name="place">Name of the place's model recipe.</param>
    /// <param name="shotName">Name of one of the recipe's camera shots.</param>
    /// <param name="mood">The lighting with which the place is built and first shown.</param>
    protected async Task BuildDiorama(string place, string shotName, Mood mood)
    {
        var shot = GetShot(place, shotName);
        var camera = Add(Diorama.CreateCamera(shot));
        camera.Add(new MainCamera());
        camera.Add(new GameViewRenderer());
        var getViews = SetUpCamera(camera.Get<Camera>()!, shot);

        var spawner = new SceneObjectSpawner(Name, mood.WithTag(place));
        Add(spawner);
        var building = Task.WhenAll(spawner.Preload(), AddDiorama(place, mood.WithTag(shotName), getViews));
        GameViewRenderer.CreateBuffers(camera.Get<Camera>()!);      // meanwhile
        await building;
    }

    /// <summary>
    /// Builds a place's diorama on a worker thread, and then puts it where the scene's present one is. Without a window
    /// it has no shapes.
    /// </summary>
    /// <param name="getViews">Lists the outermost views of the place, the opening view first.</param>
    /// <param name="preloaded">An optional build of this diorama that was started earlier.</param>
    protected async Task AddDiorama(
        string place, Mood mood, Func<Viewpoint[]> getViews, Task<SceneObject>? preloaded = null)
    {
        if (!Window.IsOpen)
        {
            BuiltPlace?.Destroy();
            BuiltPlace = Add(Diorama.CreateUnseen(place, mood));
            return;
        }

        var built = await (preloaded ?? StartBuilding(place, mood, getViews()));
        if (IsDestroyed)
        {
            built.Destroy();
            return;
        }

        BuiltPlace?.Destroy();
        BuiltPlace = built;
        ShaderManager.ApplyMoodBlend(mood, mood, 0);
        Add(built).Add(new StageRebuilder(place, mood, getViews));
    }

    /// <summary>Starts building a place's diorama on a worker thread.</summary>
    protected static Task<SceneObject> StartBuilding(string place, Mood mood, Viewpoint[] views) =>
        Task.Run(() => Diorama.Build(place, mood, views));

    protected static CameraShot GetShot(string place, string name) =>
        ModelLibrary.Recipes.GetShots(place).First(shot => shot.Name == name);

    /// <summary>
    /// Adds whatever moves the scene's camera, and returns a function that lists the outermost views that it can take,
    /// the opening view first. By default the camera stays in its shot.
    /// </summary>
    protected virtual Func<Viewpoint[]> SetUpCamera(Camera camera, CameraShot shot) => () => [camera.Viewpoint];

    /// <summary>Shows a scene's UI screen when the scene starts, and hides it when the scene is destroyed.</summary>
    sealed class ScreenActivator(LocalUIManager screen) : Component
    {
        protected override void OnStarted() => UIManager.SetUI(screen);

        // No fade: the loading screen is up now, and a fade could still be running when it goes.
        protected override void OnDestroyed() => screen.Active = false;
    }
}
