using System.Text.RegularExpressions;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests what is found wrong with content before the game begins, and what a developer then gets.</summary>
public sealed partial class ContentCheckTests : GameTest
{
    [Fact]
    public void Names_in_scripts_and_dialogues_without_a_script_are_found()
    {
        Load("""
            [ { "kind": "Character", "name": "char_Ada", "CharacterName": "Ada", "LocalizedCharacterName": "ada" },
              { "kind": "CharacterPortraitAtom", "name": "portrait_Ada", "character": "char_Ada", "displayName": "ada" },
              { "kind": "Character", "name": "char_Pim", "CharacterName": "Pim", "LocalizedCharacterName": "pim" },
              { "kind": "CharacterPortraitAtom", "name": "portrait_Pim", "character": "char_Pim", "displayName": "pim" },
              { "kind": "DialogSnippet", "name": "snippet_Ada_Hop", "character": "char_Ada" },
              { "kind": "PortraitEmotions", "name": "emotions", "emotions": [{ "name": "Happy" }] },
              { "kind": "EquipableItem", "name": "item_Barrel", "icon": "wren",
                "gameplayEffect": { "localizableName": "barrel" } },
              { "kind": "DialogSnippet", "name": "snippet_Ada_Barrel", "character": "char_Ada" } ]
            """);
        var scripts = DialogueCompiler.Compile([("ada.txt", """
            node Ada_Barel
            SetEmotion Hapy
            Ada: It rains.
            Adda: It rains.
            Keeper: It rains. #local
            H1: It rains.
            AddItem item_Barel
            Emote Ada_Wave
            if IsSeason("Autum")
                AddItem item_Barrel
            Ada: It rains. #locl #advance_2
            * Ada: it rains. #Lastline
            Ada: It rains. #true_once #true_if_emotions #true_unless_Ada_Barrl
            node Ada_Hop
            Pim: It rains. #Hidden
            if IsDayOfWeek("monday") and OwnsGenreAtLeast("crime", 1)
                AddGenre crime 1
                ToGameplayCamera easeinout 2
            """)], new(GameDefinition.Current.Assemblies));
        Assert.Equal(
            [
                "ada.txt(2): there is no emotion 'Hapy': did you mean 'Happy'?",
                "ada.txt(7): there is no EquipableItem 'item_Barel': did you mean 'item_Barrel'?",
                "ada.txt(8): there is no emote 'Ada_Wave'",
                "ada.txt(9): there is no SeasonEnum 'Autum': did you mean 'Autumn'?",
                "ada.txt(4): nobody who speaks is called 'Adda': did you mean 'Ada'?",
                "ada.txt(11): there is no tag 'locl': did you mean 'local'?",
                "ada.txt(12): there is no tag 'Lastline': did you mean 'lastline'?",
                "ada.txt(13): nothing called 'Ada_Barel' can happen or hold: did you mean 'Ada_Barrel'?",
                "ada.txt(13): nothing called 'emotions' can happen or hold",
                "ada.txt(13): nothing called 'Ada_Barrl' can happen or hold: did you mean 'Ada_Barrel'?",
                "a.json: snippet_Ada_Barrel: no dialogue script has a node 'Ada_Barrel': did you mean 'Ada_Barel'?",
                "a.json: snippet_Ada_Hop.character: 'Ada' says nothing in 'Ada_Hop', but Pim does",
            ],
            ContentCheck.FindInDialogues(scripts).Select(static error => error.Message));
    }

    [Theory]
    [InlineData("end", "AddMoney 1", "AddMoney 2", 4, "this line is never reached, because the dialogue has ended")]
    [InlineData("-> Pim", "if $caught == \"\"", "    AddMoney 1", 4, "this line is never reached")]
    [InlineData("if $caught == \"\" -> Pim", "else -> Pim", "AddMoney 1", 5, "this line is never reached")]
    [InlineData("* Listen", "    end", "* Go along", 0, null)]
    [InlineData("if $caught == \"\"", "    end", "AddMoney 1", 0, null)]
    [InlineData("AddMoney 1", "-> Pim", "end", 0, null)]
    [InlineData("AddMoney 1", "if $caught == \"Turnd\" -> Pim", "", 4,
        "$caught is never 'Turnd': did you mean 'Turned'?")]
    [InlineData("AddMoney 1", "if \"Gone\" != $caught -> Pim", "", 4,
        "$caught is never 'Gone': there is only Turned")]
    [InlineData("AddMoney 1", "if $caught == \"Turned\" -> Pim", "", 0, null)]
    [InlineData("set $caught = GetSpliceNode()", "if $caught == \"Turnd\" -> Pim", "", 0, null)]
    public void What_can_never_happen_in_a_dialogue_is_found(
        string first, string second, string third, int line, string? message)
    {
        Load("[]");
        string script = $"declare $caught = \"\"\nnode Pim\n{first}\n{second}\n{third}\n"
            + "node Pim_Caught\nset $caught = \"Turned\"";
        var scripts = DialogueCompiler.Compile([("pim.txt", script)], new(GameDefinition.Current.Assemblies));
        string[] messages = [.. ContentCheck.FindInDialogues(scripts).Select(static error => error.Message)];
        if (message is null) Assert.Empty(messages);
        else Assert.StartsWith($"pim.txt({line}): {message}", Assert.Single(messages));
    }

    [Fact]
    public void A_text_that_an_asset_expects_and_no_dialogue_gives_is_found()
    {
        var files = new[] { ("pim.txt", "declare $mapFlap = \"\"\nnode Pim\nset $mapFlap = \"Breakfast\"") };
        Load("""
            { "kind": "ScriptableConditionContainer", "name": "a", "condition": {
                "kind": "StringCompareCondition", "variableName": "$mapFlap", "compareValue": "Breakfest" } }
            """);
        var scripts = DialogueCompiler.Compile(files, new(GameDefinition.Current.Assemblies));
        Assert.Equal(
            "a.json: a.condition: $mapFlap is never 'Breakfest': did you mean 'Breakfast'?",
            Assert.Single(ContentCheck.FindInDialogues(scripts)).Message);
    }

    [Theory]
    [InlineData("""{ "kind": "CameraNameProvider", "camera": "photo" }""", "photo_Wave")]
    [InlineData(""" "SceneObjectPrefixProvider" """, "sceneObject_Choir_Wave")]
    public void An_emote_may_begin_with_the_name_of_what_its_object_belongs_to(string prefixProvider, string emote)
    {
        Load($$"""
            [ { "kind": "SceneObjectContentAtom", "name": "sceneObject_Choir", "model": "LateTide" },
              { "kind": "ComponentSet", "name": "a", "objects": ["alto"], "components": [
                { "kind": "EmoteActor", "prefixProvider": {{prefixProvider}},
                  "emotes": [{ "name": "Wave", "emoteMember": "InstantCompletionYielder" }] } ] } ]
            """);
        var scripts = DialogueCompiler.Compile(
            [("a.txt", $"node A\nEmote {emote}")], new(GameDefinition.Current.Assemblies));
        Assert.Empty(ContentCheck.FindInDialogues(scripts));
    }

    [Fact]
    public void A_gesture_that_nobody_can_make_is_found()
    {
        Load("""
            { "kind": "ComponentSet", "name": "a", "objects": ["Ada"], "components": [{ "kind": "EmoteActor", "emotes": [
                { "name": "A", "emoteMember": { "kind": "AnimatorEmoteActionTrigger", "name": "shrug" } },
                { "name": "B", "emoteMember": { "kind": "AnimatorEmoteActionTrigger", "name": "shrugg" } } ] }] }
            """);
        Assert.Equal(
            "a.json: a.components[0].emotes[1].emoteMember.name: there is no gesture or animation parameter 'shrugg': "
            + "did you mean 'shrug'?",
            Assert.Single(ContentCheck.FindInAssets()).Message);
    }

    [Theory]
    [InlineData("""{ "kind": "ContentGameplayEffect", "name": "a", "gameplayEffect": { "name": "item_Bell" } }""",
        "a.gameplayEffect.name: 'item_Bell' is taken by a.json: item_Bell.gameplayEffect.name")]
    [InlineData("""
        { "kind": "ContentGameplayEffect", "name": "a",
          "gameplayEffect": { "localizableName": "bell", "hasDescription": true, "description": "a" } },
        { "kind": "ContentGameplayEffect", "name": "b",
          "gameplayEffect": { "localizableName": "bell", "hasDescription": true, "description": "a" } }
        """, null)]
    [InlineData("""
        { "kind": "PurchasableEquipableItem", "name": "a", "item": "item_Bell", "title": "bell", "description": "bell",
          "initialPrices": [40] },
        { "kind": "ScheduledEvent", "name": "b", "icon": "wren", "body": "fair", "conditional": true },
        { "kind": "ScheduledEvent", "name": "c", "icon": null, "body": "fair", "conditional": true },
        { "kind": "Letter", "name": "d", "title": "greetings", "description": "greetings", "sender": "char_Isolde" },
        { "kind": "Letter", "name": "e", "title": "greetings", "description": "greetings" },
        { "kind": "VisitorArchetype", "name": "f", "archetypeName": "student" },
        { "kind": "VisitorArchetype", "name": "g", "archetypeName": "student" },
        { "kind": "Character", "name": "h", "CharacterName": "Isolde, aged 9", "LocalizedCharacterName": "isolde" },
        { "kind": "Challenge", "name": "i", "title": "sales", "shortTaskDescription": "sell", "completedStamp": null,
          "journalPageName": "", "challengeProgressProvider": { "kind": "FromDialog" } },
        { "kind": "Challenge", "name": "j", "title": "sales", "shortTaskDescription": "sell", "completedStamp": null,
          "journalPageName": "", "challengeProgressProvider": { "kind": "FromDialog" } },
        { "kind": "BookProfile", "name": "k", "title": "poems", "author": "ada", "description": "k", "mainGenres": ["Fact"] },
        { "kind": "BookProfile", "name": "l", "title": "poems", "author": "pim", "description": "l", "mainGenres": ["Fact"] }
        """, null)]
    [InlineData("""
        { "kind": "BookProfile", "name": "a", "title": "poems", "author": "ada", "description": "a", "mainGenres": ["Fact"] },
        { "kind": "BookProfile", "name": "b", "title": "poems", "author": "ada", "description": "b", "mainGenres": ["Fact"] }
        """, "b.title: 'poems by ada' is taken by a.json: a.title")]
    [InlineData("""
        { "kind": "ScriptableConditionContainer", "name": "a", "condition": { "kind": "IsTriggerCondition",
            "trigger": { "kind": "OnActivation", "gameplayEffectName": "item_Bel" } } }
        """,
        "a.condition.trigger.gameplayEffectName: there is no GameplayEffect 'item_Bel': did you mean 'item_Bell'?")]
    [InlineData("""
        { "kind": "ScriptableConditionContainer", "name": "a", "condition": { "kind": "IsTriggerCondition",
            "trigger": { "kind": "OnVisitorPurchase", "visitorName": "Isol" } } }
        """, null)]
    [InlineData("""
        { "kind": "ScriptableConditionContainer", "name": "a", "condition": { "kind": "IsTriggerCondition",
            "trigger": { "kind": "OnVisitorPurchase", "visitorName": "Isodle" } } }
        """,
        "a.condition.trigger.visitorName: there is no archetype or character 'Isodle': did you mean 'Isolde'?")]
    [InlineData("""
        { "kind": "ScriptableConditionContainer", "name": "a", "condition": { "kind": "IsTriggerCondition",
            "trigger": { "kind": "OnVisitorPurchase", "visitorName": "An" } } }
        """,
        "a.condition.trigger.visitorName: there is no archetype or character 'An': did you mean 'Any'?")]
    [InlineData("""
        { "kind": "ScriptableConditionContainer", "name": "a", "condition": { "kind": "IsTriggerCondition",
            "trigger": { "kind": "OnClickAction", "objectName": "Open_lefd" } } }
        """,
        "a.condition.trigger.objectName: there is no thing to tap 'Open_lefd': did you mean 'Open_left'?")]
    [InlineData("""
        { "kind": "ScriptableConditionContainer", "name": "a", "condition": { "kind": "IsTriggerCondition",
            "trigger": { "kind": "OnClickAction", "objectName": "lever" } } }
        """, null)]
    [InlineData("""
        { "kind": "EquipableItem", "name": "a", "template": "barrel",
          "gameplayEffect": { "localizableName": "a", "attributes": ["property_Wall"] } }
        """, "a: no slot accepts this thing: give its gameplayEffect the attributes of one")]
    [InlineData("""
        { "kind": "EquipableItem", "name": "a", "template": "barrel",
          "gameplayEffect": { "localizableName": "a", "attributes": ["property_Floor"] } }
        """, null)]
    [InlineData("""{ "kind": "SlotReferenceCollection", "name": "a", "_slots": ["slot_Colour"] }""",
        "slot_Colour: no model has a marker 'slot_Colour', so this slot is nowhere")]
    [InlineData("""{ "kind": "WeatherConfig", "name": "a", "weather": "Fog" }""", "a.weather: no LightGradients is for Fog")]
    [InlineData("""
        { "kind": "CharacterVisualizationTemplate", "name": "look" },
        { "kind": "VisitorTemplate", "name": "a", "visualizationTemplate": "look" }
        """, null)]
    [InlineData("""
        { "kind": "PurchasableEquipableItem", "name": "a", "item": "item_Bell", "title": "a", "description": "a",
          "initialPrices": [60], "useCondition": true, "condition": { "kind": "ObjectOccuredCondition",
            "occurenceReference": { "_asset": "offer_Bell", "occurrenceAction": "BeganBeingOnSale" } },
          "depreciationBehavior": { "kind": "Conditionally",
            "reduceCondition": { "kind": "ObjectOccuredCondition",
              "occurenceReference": { "_asset": "offer_Bell", "occurrenceAction": "BeganBeingOnSale" } },
            "removeCondition": { "kind": "ObjectOccuredTimePassedCondition", "daysPassedSince": 5,
              "occurenceReference": { "_asset": "offer_Bell", "occurrenceAction": "BeganBeingOnSale" } } } }
        """, "a.depreciationBehavior.removeCondition.condition.occurenceReference: "
            + "this offer has the age of offer_Bell: write its own name")]
    [InlineData("""
        { "kind": "ComponentSet", "name": "a", "objects": ["Wagon", "bandstand"], "within": "Harbour",
          "components": ["SelectableObject"] }
        """, "a.objects[1]: 'bandstand' is not in 'Harbour', but in Park")]
    public void Names_in_assets_that_nothing_has_or_two_things_share_are_found(string asset, string? message)
    {
        Load($$"""
            [ { "kind": "EquipableItem", "name": "item_Bell", "icon": "wren",
                "gameplayEffect": { "name": "item_Bell", "localizableName": "bell" } },
              { "kind": "PurchasableEquipableItem", "name": "offer_Bell", "item": "item_Bell", "title": "bell",
                "description": "bell", "initialPrices": [60] },
              { "kind": "LightGradients", "name": "light", "moods": ["rain"],
                "conditional": { "kind": "WeatherCondition", "_weathers": ["Rain"] } },
              { "kind": "ComponentSet", "name": "levers", "objects": ["lever"], "components": ["SelectableObject"] },
              { "kind": "Character", "name": "char_Isolde", "CharacterName": "Isolde", "LocalizedCharacterName": "isolde" },
              { "kind": "LocationTemplate", "name": "park", "title": "park", "_sprite": "wren", "scene": "Park" },
              { "kind": "LocationTemplate", "name": "harbour", "title": "harbour", "_sprite": "wren", "scene": "Harbour" },
              { "kind": "BoostableAttribute", "name": "property_Floor" },
              { "kind": "BoostableAttribute", "name": "property_Wall" },
              { "kind": "SlotReference", "name": "slot_Floor1", "andAttributes": ["property_Floor"] },
              { "kind": "SlotReference", "name": "slot_Colour" },
              { "kind": "SlotReferenceCollection", "name": "slots", "_slots": ["slot_Floor1"] },
              {{asset}} ]
            """);
        string[] expected = message is null ? [] : [$"a.json: {message}"];
        Assert.Equal(expected, ContentCheck.FindInAssets().Select(static error => error.Message));
    }

    [Fact]
    public void A_name_that_a_call_passes_on_is_checked()
    {
        var loader = Load("""
            [ { "kind": "PieceMotion", "name": "motion" },
              { "kind": "ComponentSet", "name": "a", "objects": ["lamp"], "components": [
                  { "kind": "MotionTweens", "motions": { "swing": { "motion": "motion" } } },
                  { "kind": "DoAfter", "delay": 1, "onElapsed": ["MotionTweens.Play swing", "MotionTweens.Play swim"] } ] } ]
            """);
        Assert.Equal(
            ["a.json: a.components[1].onElapsed[1]: there is no tween 'swim': there is only swing"],
            NameAttribute.FindUnknown(loader.CalledNames).Select(static error => error.Message));
    }

    [Theory]
    [InlineData("""
        { "kind": "CharacterPageTemplate", "name": "a", "chapter": "people", "_snippetBase": "snippet_Ada" }
        """, "spreadCharacter: is missing")]
    [InlineData("""{ "kind": "VisitorTemplate", "name": "a", "visitorArchetype": "ada" }""",
        "visualizationTemplate: is missing, so this visitor would never come")]
    [InlineData("""{ "kind": "Letter", "name": "a", "description": "Menu_Quit" }""", "title: is missing")]
    [InlineData("""
        { "kind": "PurchasableBookBooster", "name": "a", "title": "Menu_Quit", "description": "Menu_Quit",
          "initialPrices": [60], "boosterElements": [{ "genre": "Crime", "baseAmount": 20 }] }
        """, "visualizations: is missing, so this offer would never appear")]
    [InlineData("""
        { "kind": "SettingsPageTemplate", "name": "a", "title": "Menu_Quit", "icon": "wren",
          "elements": [{ "kind": "SettingSliderTemplate", "setting": "MusicVolume" }] }
        """, "elements[0].setting: the SettingsManager has no such setting")]
    [InlineData("""{ "kind": "EquipableItem", "name": "a", "icon": "wren" }""",
        "gameplayEffect.localizableName: is missing, and so the title")]
    public void An_asset_without_what_the_game_needs_of_it_is_found(string asset, string message)
    {
        var error = Assert.Throws<ContentError>(() => Load($$"""
            [ { "kind": "JournalChapter", "name": "people", "title": "Journal_Tab_People", "icon": "icons/visitors" },
              { "kind": "Character", "name": "ada", "CharacterName": "Ada", "LocalizedCharacterName": "ada" },
              { "kind": "DialogSnippet", "name": "snippet_Ada", "character": "ada" },
              {{asset}} ]
            """));
        Assert.Equal($"a.json: a.{message}", error.Message);
    }

    [Theory]
    [InlineData("", "does nothing without \"tryPlaceWhenPurchased\" or \"forcePlaceWhenPurchased\"")]
    [InlineData(", \"tryPlaceWhenPurchased\": true", "does not accept lamp")]
    public void An_offer_for_a_slot_in_which_its_thing_would_never_stand_is_found(string placing, string message)
    {
        var error = Assert.Throws<ContentError>(() => Load($$"""
            [ { "kind": "BoostableAttribute", "name": "property_Floor" },
              { "kind": "SlotReference", "name": "floor", "andAttributes": ["property_Floor"] },
              { "kind": "EquipableItem", "name": "lamp", "icon": "wren", "gameplayEffect": { "localizableName": "lamp" } },
              { "kind": "PurchasableEquipableItem", "name": "offer", "item": "lamp", "title": "a", "description": "a",
                "initialPrices": [60], "slotTarget": "floor"{{placing}} } ]
            """));
        Assert.Equal($"a.json: offer.slotTarget: {message}", error.Message);
    }

    [Theory]
    [InlineData("Park", "goose", "a: 'Park' has no piece or spot 'goose': there are bandstand, ")]
    [InlineData("Prk", "snowman", "a.sceneName: there is no scene 'Prk': did you mean 'Park'?")]
    public void A_thing_to_tap_that_is_nowhere_is_found(string scene, string piece, string message)
    {
        var error = Assert.Throws<ContentError>(() => Load($$"""
            [ { "kind": "LocationTemplate", "name": "park", "title": "park", "_sprite": "wren", "scene": "Park" },
              { "kind": "PlaceInteraction", "name": "a", "sceneName": "{{scene}}", "piece": "{{piece}}",
                "interaction": { "size": [1, 1, 1], "verb": "Tap_Pat" } } ]
            """));
        Assert.StartsWith($"a.json: {message}", error.Message);
    }

    [Theory]
    [InlineData("Fold", "true", "map.txt: marker Fold, marker Fold-wagon; fold.txt: shot menu")]
    [InlineData("Fold", "false", "map.txt: marker Fold, marker Fold-wagon")]
    [InlineData("HatDay", "false", "map.txt: marker HatDay, marker HatDay-wagon; "
        + "feasts.txt: shot place, page, marker wagon, path in, path out, shot photo")]
    [InlineData("Park", "true", "")]
    public void A_place_is_told_which_lines_its_models_lack(string scene, string isBackdrop, string expected)
    {
        Load($$"""
            [ { "kind": "LocationTemplate", "name": "place", "title": "place", "_sprite": "wren", "scene": "{{scene}}",
                "mainMenuConditional": {{isBackdrop}} },
              { "kind": "LocationTemplate", "name": "same", "title": "place", "_sprite": "wren", "scene": "{{scene}}",
                "mainMenuConditional": {{isBackdrop}} } ]
            """);
        var lacks =
            from error in PlaceCheck.FindMistakes()
            let file = ModelLine().Match(error.Message)
            where file.Success
            select $"{file.Groups[1]}: {string.Join(", ", Quoted().Matches(error.Message).Select(line => line.Value))}";
        Assert.Equal(expected, string.Join("; ", lacks));
    }

    [Fact]
    public void A_place_is_told_which_assets_it_lacks()
    {
        Load("""
            [ { "kind": "LocationTemplate", "name": "a", "title": "a", "_sprite": "wren", "scene": "Park" },
              { "kind": "LocationTemplate", "name": "b", "title": "b", "_sprite": "wren", "scene": "Prk" } ]
            """);
        Assert.Equal(
            [
                "a.json: a: this place needs an AudioEffect 'music_Park'",
                "a.json: a: this place needs an AudioEffect 'ambience_Park'",
                "a.json: a: this place needs an AudioEffect 'sound_StepGrass'",
                "a.json: a: this place needs a LocationVisitorProfile that lists it, or nobody comes",
                "a.json: b: there is no model 'Prk' for this place: did you mean 'Park'?",
            ],
            PlaceCheck.FindMistakes().Select(static error => error.Message));
    }

    [Fact]
    public async Task A_marker_for_a_slot_that_does_not_exist_is_found()
    {
        await ModelLibrary.LoadAsync();
        Load("""{ "kind": "SlotReference", "name": "slot_TopSeaChst" }""");
        Assert.Contains(
            ContentCheck.FindUnknownSlots(),
            static error => error.Message.EndsWith(
                "): there is no slot 'slot_TopSeaChest': did you mean 'slot_TopSeaChst'?", StringComparison.Ordinal));
    }

    [Fact]
    public void A_developer_sees_the_mistakes_in_the_running_game_which_overwrites_no_run_meanwhile()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        SaveNow();
        string file = Path.Combine(game.Folder, GameSave.ToSaveFile(1));
        string before = File.ReadAllText(file);

        Assert.Throws<ContentError>(static () => ContentMistakes.Report(["a.json: a mistake"]));
        ContentMistakes.AreTolerated = true;
        ContentMistakes.Report(["a.json: a mistake"]);
        ContentMistakesPanel.ShowTolerated();
        game.Play(0.5f);
        Assert.Contains(World.GetAll<Label>(activeOnly: true), static label => label.ShownText == "a.json: a mistake");

        Inventory.Instance.money.Set(0);
        SaveNow();
        Assert.Equal(before, File.ReadAllText(file));

        void SaveNow()
        {
            var saving = GameSave.Instance!.StageAndSaveAllLoadedInstances();
            game.Until(() => saving.IsCompleted);
        }
    }

    /// <summary>Matches the file and line with which an error in a model begins.</summary>
    [GeneratedRegex(@"^models/(\w+\.txt)\(")]
    private static partial Regex ModelLine();

    [GeneratedRegex("(?<=')[^',]+(?=')")]
    private static partial Regex Quoted();

    static ContentLoader Load(string json)
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([("a.json", json)]);
        CMSManager.BuildCMSTree(loader.Assets.Values);
        return loader;
    }
}
