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

    public Task Prepare() => Task.WhenAll(Pictures.Prepare(screen), BuildPlace());

    protected abstract Task BuildPlace();

    /// <summary>Puts a place into the scene, as it looks in the present season. Without a window there is nobody to see it.</summary>
    protected async Task<Camera> Show(string place, string shotName, string time)
    {
        string season = Date.Today.SeasonAsEnum.ToString().ToLowerInvariant();
        var (shot, mood) = await Task.Run(() => (Workshop.Recipes.ShotsOf(place).First(shot => shot.Name == shotName), Workshop.Moods.Mix(time, season, "clear")));
        var camera = Add(Diorama.ToCamera(shot)).Get<Camera>()!;
        if (!Window.IsOpen) return camera;
        var (toPicture, size) = (camera.ToPicture, Screen.Size);
        var diorama = await Task.Run(() => new Diorama(place, mood, toPicture, size));
        mood.Show();
        Add(diorama.ToObject());
        return camera;
    }

    sealed class Opening(LocalUIManager screen) : Component
    {
        protected override void OnStarted() => UIManager.SetUI(screen);
    }
}
