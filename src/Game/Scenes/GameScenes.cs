using Engine;

namespace Game;

/// <summary>The registry of game scenes, which builds a fresh scene for an address.</summary>
public static class GameScenes
{
    static readonly Dictionary<string, Func<GameScene>> factories = new()
    {
        [SceneLoader.MAIN_MENU_SCENE] = static () => new MainMenuScene(),
        [SceneLoader.MAP_SCENE] = static () => new MapScene(),
        [SceneLoader.STOCKING_SCREEN_SCENE] = static () => new StockingScene(),
        ["Harbour"] = static () => new LocationScene("Harbour"),
        ["MarketSquare"] = static () => new LocationScene("MarketSquare"),
        ["Park"] = static () => new LocationScene("Park"),
    };

    public static IReadOnlyCollection<string> Addresses => factories.Keys;

    /// <summary>The addresses of the scenes in which the shop can open.</summary>
    public static IReadOnlyList<string> Places { get; } = ["Harbour", "MarketSquare", "Park"];

    /// <summary>The place shown behind the main menu, chosen by a hash of the run's current date.</summary>
    public static string PlaceOfToday => Places[(int)((uint)Rng.Hash(Date.Today.ToSeed() + 1) % Places.Count)];

    /// <summary>
    /// Builds the scene with the given address, ready to be added to the world. Throws if the address is unknown.
    /// </summary>
    public static async Task<SceneObject> Build(string address)
    {
        if (!factories.TryGetValue(address, out var create))
            throw new InvalidOperationException($"there is no scene '{address}'");

        var scene = create();
        await scene.Prepare();
        return scene;
    }
}
