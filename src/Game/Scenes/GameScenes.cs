using Engine;

namespace Game;

/// <summary>All game scenes by their addresses. Every call builds a new one.</summary>
public static class GameScenes
{
    static readonly Dictionary<string, Func<GameScene>> all = new()
    {
        [SceneLoader.MAIN_MENU_SCENE] = static () => new MainMenuScene(),
        [SceneLoader.MAP_SCENE] = static () => new MapScene(),
        [SceneLoader.STOCKING_SCREEN_SCENE] = static () => new StockingScene(),
        ["Harbour"] = static () => new LocationScene("Harbour"),
        ["MarketSquare"] = static () => new LocationScene("MarketSquare"),
        ["Park"] = static () => new LocationScene("Park"),
    };

    public static IReadOnlyCollection<string> Addresses => all.Keys;
    public static IReadOnlyList<string> Places { get; } = ["Harbour", "MarketSquare", "Park"];

    /// <summary>The one behind the main menu.</summary>
    public static string PlaceOfToday => Places[(int)((uint)Rng.Hash(Date.Today.ToSeed() + 1) % Places.Count)];

    /// <summary>With everything painted that it shows. It is not in the world yet.</summary>
    public static async Task<SceneObject> Build(string address)
    {
        if (!all.TryGetValue(address, out var build)) throw new InvalidOperationException($"there is no scene '{address}'");
        var scene = build();
        await scene.Prepare();
        return scene;
    }
}
