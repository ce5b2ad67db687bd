using Engine;

namespace Game;

/// <summary>All scenes by their addresses. Every call builds a new one.</summary>
public static class GameScenes
{
    static readonly Dictionary<string, Func<SceneObject>> all = new()
    {
        [SceneLoader.UI_SCENE] = static () => new Canvas("UI") { Order = 500, Components = [new NavigatableControllerGlobal()], Children = [new PhotoCorners()] },
        [SceneLoader.MAIN_MENU_SCENE] = static () => new MainMenuScene(),
        [SceneLoader.MAP_SCENE] = static () => new MapScene(),
    };

    public static IReadOnlyCollection<string> Addresses => all.Keys;

    /// <summary>With everything painted that it shows. It is not in the world yet.</summary>
    public static async Task<SceneObject> Build(string address)
    {
        if (!all.TryGetValue(address, out var build)) throw new InvalidOperationException($"there is no scene '{address}'");
        var scene = build();
        foreach (var canvas in scene.GetAll<Canvas>()) await Pictures.Prepare(canvas);
        return scene;
    }
}
