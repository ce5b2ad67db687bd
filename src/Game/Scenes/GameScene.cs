using Engine;

namespace Game;

/// <summary>A place in the world, and the screen that belongs to it. All of it is made before any of it is seen.</summary>
abstract class GameScene : SceneObject
{
    readonly LocalUIManager screen;

    protected GameScene(string name, LocalUIManager screen) : base(name)
    {
        this.screen = screen;
        Add(new Opening(screen));
    }

    public Task Prepare() => Task.WhenAll(PicturePreloader.Preload(screen), BuildPlace());

    protected abstract Task BuildPlace();

    /// <summary>Puts a place into the scene. Without a window there is nobody to see it.</summary>
    /// <param name="view">One of its cameras.</param>
    /// <param name="light">The light that always falls there.</param>
    protected async Task BuildDiorama(string place, string view, Mood light)
    {
        var camera = Add(Diorama.CreateCamera(ModelLibrary.Recipes.GetShots(place).First(shot => shot.Name == view)));
        camera.Add(new MainCamera());
        camera.Add(new GameViewRenderer());
        Add(new SceneObjectSpawner(Name, light));
        if (!Window.IsOpen) return;
        var (toPicture, size) = (camera.Get<Camera>()!.ViewProjection, Screen.Size);
        light = light.WithTag(view);
        var diorama = await Task.Run(() => Diorama.Build(place, light, toPicture, size));
        ShaderManager.ApplyMoodBlend(light, light, 0);
        Add(diorama).Add(new StageRebuilder(place, light));
    }

    sealed class Opening(LocalUIManager screen) : Component
    {
        protected override void OnStarted() => UIManager.SetUI(screen);

        /// <summary>The cover lies over it now. It must not be seen fading when that opens.</summary>
        protected override void OnDestroyed() => screen.Active = false;
    }
}
