using Engine;
using Framework;

namespace Game;

/// <summary>
/// The registry of game scenes, which builds a fresh scene for an address. Besides the fixed scenes, every
/// <see cref="LocationTemplate"/> has one.
/// </summary>
public static class GameScenes
{
    static readonly Dictionary<string, Func<GameScene>> factories = new()
    {
        [SceneLoader.MAIN_MENU_SCENE] = static () => new MainMenuScene(PlaceOfToday),
        [SceneLoader.MAP_SCENE] = static () => new MapScene(),
        [SceneLoader.STOCKING_SCREEN_SCENE] = static () => new StockingScene(),
        [SceneLoader.CUSTOMIZATION_SCREEN_SCENE] = static () => new CustomizationScene(),
    };

    /// <summary>The addresses of the scenes in which the shop can open.</summary>
    public static IEnumerable<string> Places => GetPlaces(LocationTemplate.All);

    /// <summary>The place shown behind the main menu, chosen by a hash of the run's current date.</summary>
    public static string PlaceOfToday
    {
        get
        {
            var backdrops = LocationTemplate.GetBest(LocationTemplate.All)
                .Where(static location => location.mainMenuConditional.Evaluate());
            string[] places = [.. GetPlaces(backdrops)];
            return places[(uint)Rng.Hash(Date.Today.ToSeed() + 1) % places.Length];
        }
    }

    /// <summary>Returns the addresses of all scenes that the game has with the given content.</summary>
    public static IEnumerable<string> GetAddresses(IEnumerable<Asset> content) =>
        factories.Keys.Concat(GetPlaces(content.OfType<LocationTemplate>()));

    /// <summary>
    /// Lists the names of the objects that scenes can have: places with their ground, pieces, props, people, spots and
    /// paths, the wagon with what stands on it, what comes and goes, and the people of the story.
    /// </summary>
    public static IEnumerable<string> GetObjectNames() =>
    [
        FurnishedWagon.ObjectName,
        Stage.GroundName,
        .. Places,
        .. ModelLibrary.Recipes.ModelNames.SelectMany(ModelLibrary.GetObjectNames),
        .. CMSManager.GetAtomsOfType<Character>().Select(static character => character.CharacterName),
        .. CMSManager.AllAssets
            .Where(static asset => asset is SceneObjectContentAtom or WagonObject or EquipableItem)
            .Select(static asset => asset.name),
    ];

    /// <summary>
    /// Builds the scene with the given address, ready to be added to the world. Throws if the address is unknown.
    /// </summary>
    public static async Task<SceneObject> Build(string address)
    {
        var scene = Create(address);
        if (scene is not MainMenuScene) AddTutorial(scene);

        List<Task> preparing = [scene.Prepare(), PicturePreloader.Preload(UIManager.GetScreen<TutorialNoteLayer>())];
        if (scene is not MainMenuScene) preparing.Add(UIManager.GetScreen<JournalUIManager>().Prepare());

        await Task.WhenAll(preparing);
        return scene;
    }

    /// <summary>Lets the tutorial play its steps in a scene, as long as the run is in its tutorial phase.</summary>
    static void AddTutorial(GameScene scene)
    {
        var phase = CMSManager.Get<ScriptableConditionContainer>("condition_IsTutorialPhase");
        scene.Add(new TutorialStack { tutorialCondition = new ScriptableCondition { conditionContainer = phase } });
    }

    static GameScene Create(string address)
    {
        if (factories.TryGetValue(address, out var create)) return create();
        if (Places.Contains(address)) return new LocationScene(address);

        throw new InvalidOperationException($"there is no scene '{address}'");
    }

    static IEnumerable<string> GetPlaces(IEnumerable<LocationTemplate> locations) =>
        locations.Select(static location => location.scene).Distinct();
}
