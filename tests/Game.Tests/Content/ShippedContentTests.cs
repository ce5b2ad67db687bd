using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests that the game's content loads and matches the designers' pages.</summary>
public class ShippedContentTests : GameTest
{
    [Fact]
    public void The_font_is_copied_to_the_output_folder() =>
        Assert.True(File.Exists(Path.Combine(AppContext.BaseDirectory, "engine", "fonts", "OpenSans-Medium.ttf")));

    static string Page(string name) =>
        File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "content", "assets", name));

    static string[] Examples(string page) =>
        [.. Page(page).Split("```json").Skip(1).Select(static rest => rest.Split("```")[0])];

    /// <summary>Returns the assets of a file, which may name the scenes of two places.</summary>
    static Dictionary<string, Asset> Load(string json)
    {
        const string Places = """
            [ { "kind": "LocationTemplate", "name": "harbour", "title": "harbour", "_sprite": "wren", "scene": "Harbour" },
              { "kind": "LocationTemplate", "name": "park", "title": "park", "_sprite": "wren", "scene": "Park" } ]
            """;

        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([("a.json", json), ("places.json", Places)]);
        return loader.Assets.ExceptBy(["harbour", "park"], static pair => pair.Key).ToDictionary();
    }

    [Theory]
    [InlineData("README.md")]
    [InlineData("CONDITIONS.md")]
    [InlineData("DIALOGUES.md")]
    [InlineData("ACHIEVEMENTS.md")]
    public void The_examples_that_designers_read_can_be_loaded(string name)
    {
        Assert.NotEmpty(Examples(name));
        Assert.All(Examples(name), example => Assert.NotEmpty(Load(example)));
    }

    /// <summary>
    /// Loads the whole examples of a page with the game's content. What their other files define, such as a model, has
    /// a stand-in from the game. An example that the game has itself gets another name.
    /// </summary>
    [Theory]
    [InlineData("PLACES.md", "Mill Park", "mill bandstand", "mill-door bandstand")]
    [InlineData("FEASTS.md", "UmbrellaParade HatDay")]
    [InlineData("WEATHER.md", "honey rosy", "Hail Storm", "hail storm", "ambience-hail ambience-storm",
        "icons/weather-hail icons/weather-storm")]
    [InlineData("ATTRIBUTES.md")]
    [InlineData("CHALLENGES.md", "stamps/example stamps/a-cold-reader")]
    [InlineData("COMPONENTS.md")]
    [InlineData("CUTSCENES.md", "chest-lid dog-tail", "motion_Opens a")]
    [InlineData("EFFECTS.md")]
    [InlineData("EMOTES.md")]
    [InlineData("EVENTS.md")]
    [InlineData("LOOKS.md")]
    [InlineData("NAVIGATION.md", "navigation_Start a", "navigation_List b")]
    [InlineData("OFFERS.md", "offer_Globe a")]
    [InlineData("SHOP-DAY.md")]
    [InlineData("PROPS.md", "wagonObject_Dog a", "interaction_Snowman b")]
    public async Task The_whole_examples_that_designers_read_fit_into_the_game(string name, params string[] standIns)
    {
        // An example that ends with a comma replaces an asset of the game.
        string[] examples = [.. Examples(name).Where(static example => !example.TrimEnd().EndsWith(','))];
        Assert.NotEmpty(examples);
        foreach (string[] names in standIns.Select(static pair => pair.Split(' ')))
            examples = Array.ConvertAll(examples, example => example.Replace($"\"{names[0]}\"", $"\"{names[1]}\""));

        await CMSManager.BuildCMSTree();        // loads the sounds as well
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([.. ContentFiles.Read("assets", "*.json"), .. examples.Select(example => (name, example))]);
    }

    [Fact]
    public async Task The_example_condition_holds_on_wet_autumn_Fridays_once_the_flag_is_set()
    {
        await CMSManager.BuildCMSTree();
        WeatherManager.InitAsync();
        var comes = (ScriptableConditionContainer)Load(Examples("CONDITIONS.md")[0])["condition_SailorComes"];
        comes.Setup();

        const int YearOfUnlocking = 5;
        HashSet<(bool IsUnlocked, bool IsWet)> fridays = [];
        for (var day = Date.Today; day.year < 2 * YearOfUnlocking; day.AdvanceByOne())
        {
            bool isUnlocked = day.year >= YearOfUnlocking;
            bool isWet = WeatherManager.todaysWeather is Weather.Rain or Weather.Storm;
            bool isFriday = day is { WeekdayAsEnum: Date.WeekdayEnum.Friday, SeasonAsEnum: Date.SeasonEnum.Autumn };
            GameState.SetBool("$harbourUnlocked", isUnlocked);
            Assert.Equal(isUnlocked && isWet && isFriday, comes.isTrue);
            if (isFriday) fridays.Add((isUnlocked, isWet));
        }

        Assert.Equal(4, fridays.Count);         // every case has come up
    }

    [Theory]
    [InlineData(typeof(Effect))]
    [InlineData(typeof(TriggerMechanism))]
    [InlineData(typeof(TriggerCondition))]
    [InlineData(typeof(ITriggerEffectPair))]
    [InlineData(typeof(IEmoteMember))]
    [InlineData(typeof(NavigationBehavior))]
    public void Some_designers_page_names_every_kind_of_which_effects_and_emotes_are_made(Type family)
    {
        string pages = string.Concat(ContentFiles.Read("assets", "*.md").Select(static page => page.Text));
        var kinds = new KindRegistry(GameDefinition.Current.Assemblies).GetKinds(family).Keys;
        Assert.All(kinds, kind => Assert.Contains($"`{kind}`", pages));
    }

    [Fact]
    public async Task The_designers_page_lists_every_event_and_toggle()
    {
        await CMSManager.BuildCMSTree();
        var names = CMSManager.AllAssets
            .Where(static asset => asset is ScriptableEvent or ScriptableToggle)
            .Select(static asset => asset.name);
        var listed = Page("EVENTS.md").Split('`').Where(static word => word.Split('_')[0] is "event" or "toggle");
        Assert.Equal(names.Order(), listed.Order());
    }

    [Theory]
    [InlineData(typeof(Condition), "## Conditions")]
    [InlineData(typeof(DynamicFloat), "## Values")]
    [InlineData(typeof(ValueGetter), "## Properties")]
    [InlineData(typeof(INumberTranslator), "## Numbers for the player")]
    [InlineData(typeof(DynamicColor), "## Colours")]
    public void The_designers_page_lists_every_kind_with_all_its_members(Type family, string chapter)
    {
        string[] lines = Page("CONDITIONS.md").Split($"{chapter}\n")[1].Split("\n## ")[0].Split('\n');
        string[] rows = [.. lines.Where(static line => line.StartsWith("| `", StringComparison.Ordinal))];
        var kinds = new KindRegistry(GameDefinition.Current.Assemblies).GetKinds(family);
        Assert.All(kinds, kind =>
        {
            string row = rows.FirstOrDefault(row => row.Split('|')[1].Contains($"`{kind.Key}`"))
                ?? throw new KeyNotFoundException($"{kind.Key} is missing on the page");
            var ownFields = kind.Value.GetFields().Where(field => field.DeclaringType == kind.Value && !field.IsStatic);
            foreach (var member in ownFields) Assert.Contains(member.Name, row);
        });
        Assert.Equal(kinds.Count, rows.Sum(static row => row.Split('|')[1].Count(static letter => letter == '`') / 2));
    }

    [Theory]
    [InlineData("""{ "kind": "DateCondition", "dat": {} }""",
        ".dat: DateCondition has no such member: did you mean 'date'?")]
    [InlineData("""{ "kind": "Weather" }""",
        ": there is no Condition of kind 'Weather': did you mean 'WeatherCondition'?")]
    [InlineData("""{ "kind": "SeasonCondition", "season": "Fall" }""",
        ".season: \"Fall\" is not a valid SeasonEnum: there are Spring, Summer, Autumn, Winter")]
    [InlineData("""{ "kind": "ScheduleCondition", "schedule": { "days": [28] } }""",
        ".schedule.days: 28 is not from 0 to 27")]
    [InlineData("""{ "kind": "SceneCondition", "sceneName": "Harbor" }""",
        ".sceneName: there is no scene 'Harbor': did you mean 'Harbour'?")]
    [InlineData("""{ "kind": "ScriptableCondition", "conditionContainer": "a", "Not": true }""",
        ".conditionContainer: circular reference: a > a")]
    [InlineData("""
        { "kind": "ObjectOccuredCondition",
          "occurenceReference": { "_asset": "bell", "occurrenceAction": "Occurred" } }
        """, ".occurenceReference.occurrenceAction: "
        + "ScriptableEvent bell has no occurrence action 'Occurred': did you mean 'Occured'?")]
    [InlineData("""{ "kind": "ObjectOccuredCondition", "occurenceReference": "a" }""",
        ".occurenceReference.occurrenceAction: "
        + "ScriptableConditionContainer a has no occurrence action 'Occured': there are New, NotNew")]
    public void An_invalid_condition_fails_the_load_with_file_and_member(string condition, string message)
    {
        var error = Assert.Throws<ContentError>(() => Load($$"""
            [ { "kind": "ScriptableEvent", "name": "bell" },
              { "kind": "ScriptableConditionContainer", "name": "a", "condition": {{condition}} } ]
            """));
        Assert.Equal($"a.json: a.condition{message}", error.Message);
    }

    [Theory]
    [InlineData("BookProfile", "\"pages\": 0", "pages: 0 is less than 1")]
    [InlineData("BookProfile", "\"published\": 19310", "published: 19310 is not from -9999 to 9999")]
    [InlineData("LocationTemplate", "\"totalDuration\": -1", "totalDuration: -1 is less than 0")]
    [InlineData("EquipableItem", """
        "gameplayEffect": { "iTriggerEffectPairs": [ { "kind": "TriggerEffectPair",
            "triggerMechanism": { "kind": "WhenWithChance", "when": "OnVisitorExit", "baseChance": 50 } } ] }
        """, "gameplayEffect.iTriggerEffectPairs[0].triggerMechanism.baseChance: 50 is not from 0 to 1")]
    [InlineData("SaleTestProvider", """
        "saleTest": { "kind": "FixedRollBookSaleTestCreator", "genresToBuyInOrder": ["Kids", "All"] }
        """, "saleTest.genresToBuyInOrder: cannot be \"All\"")]
    public void A_value_that_only_a_mistake_can_have_fails_the_load(string kind, string member, string message)
    {
        var error = Assert.Throws<ContentError>(() => Load($$"""{ "kind": "{{kind}}", "name": "a", {{member}} }"""));
        Assert.Equal($"a.json: a.{message}", error.Message);
    }

    [Fact]
    public void More_sale_bubbles_than_there_is_room_for_fail_the_load()
    {
        var error = Assert.Throws<ContentError>(() => Load("""
            [ { "kind": "ScriptableConditionContainer", "name": "open", "condition": true },
              { "kind": "SalePointConfig", "name": "a", "canRecommend": "open", "bubbleCount": 4,
                "conditionalBubbles": [true, true] } ]
            """));
        Assert.Equal("a.json: a.conditionalBubbles: there is only room for 5 bubbles in all", error.Message);
    }

    /// <summary>
    /// A book that is always of this year, a crowd that waits for the shop, a place that is cheaper to reach than others,
    /// and a visitor who stays away for now.
    /// </summary>
    [Fact]
    public void Unusual_numbers_that_have_a_meaning_are_loaded() => Assert.NotEmpty(Load("""
        [ { "kind": "BookProfile", "name": "a", "title": "a", "author": "a", "description": "a", "mainGenres": ["Fact"],
            "published": 9999 },
          { "kind": "LocationTemplate", "name": "b", "title": "b", "_sprite": "wren", "scene": "Park",
            "totalDuration": 0, "priceOfAttendance": -5 },
          { "kind": "CharacterVisualizationTemplate", "name": "look" },
          { "kind": "BarkConfig", "name": "barks" },
          { "kind": "VisitorArchetype", "name": "poets", "archetypeName": "poets" },
          { "kind": "VisitorTemplate", "name": "poet", "visitorArchetype": "poets", "visualizationTemplate": "look",
            "barks": "barks" },
          { "kind": "LocationVisitorProfile", "name": "c", "locationTemplates": ["b"],
            "locationVisitorProfiles": [{ "Template": "poet", "count": 0 }] } ]
        """));

    [Fact]
    public void An_unknown_mood_or_paint_fails_the_load()
    {
        var unknownMood = Assert.Throws<ContentError>(
            () => Load("""{ "kind": "LightGradients", "name": "a", "moods": ["fogg"] }"""));
        Assert.Equal("a.json: a: moods.txt has no section for 'fogg'", unknownMood.Message);

        var unknownPaint = Assert.Throws<ContentError>(
            () => new MoodTable("moods.txt", "paints\n grass #B9C27A\nin winter\n gras #FFFFFF"));
        Assert.Equal("moods.txt(4): there is no paint 'gras': did you mean 'grass'?", unknownPaint.Message);
    }

    [Fact]
    public async Task All_content_of_the_game_can_be_loaded_and_set_up()
    {
        await CMSManager.BuildCMSTree();
        await CMSManager.SetupCMSAtoms();
        Assert.True(CMSManager.AreAtomsSetup);
    }

    [Fact]
    public async Task No_dialogue_and_no_place_lacks_anything()
    {
        await CMSManager.BuildCMSTree();
        await DialogueScripts.InitAsync();
        await ContentCheck.Run();
    }

    [Fact]
    public async Task All_dialogues_can_be_played_and_translated()
    {
        await DialogueScripts.InitAsync();
        var project = DialogueScripts.Project;

        // Running the game with "--add-line-ids" adds missing ids to the scripts.
        Assert.All(project.NodeNames.SelectMany(project.GetLineIds), id => Assert.True(LineIds.IsValid(id), id));
    }
}
