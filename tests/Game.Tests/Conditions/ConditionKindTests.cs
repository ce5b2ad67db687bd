using Engine;
using Framework;
using Xunit;
using static Framework.Date;

namespace Game.Tests;

/// <summary>Tests the answers and change reports of the individual condition kinds.</summary>
public class ConditionKindTests : GameTest
{
    readonly ContentLoader loader = new(GameDefinition.Current.Assemblies);
    readonly Dictionary<string, Action> changes;

    public ConditionKindTests()
    {
        loader.Load([("a.json", """
            [ { "kind": "ScriptableToggle", "name": "toggle_Journal" },
              { "kind": "ScriptableToggle", "name": "toggle_Map" },
              { "kind": "ScriptableEvent", "name": "event_Bell", "logOccurrence": true },
              { "kind": "GameVariable", "name": "Met_Pim" },
              { "kind": "GameVariable", "name": "$DogName", "isText": true },
              { "kind": "GameVariable", "name": "Pears" }, { "kind": "GameVariable", "name": "Apples" } ]
            """)]);
        changes = new()
        {
            ["nothing happens"] = () => { },
            ["the next day comes"] = () => Today.AdvanceByOne(),
            ["autumn comes"] = () => Today.SetDate(0, (int)SeasonEnum.Autumn, 0),
            ["a Friday in autumn comes"] = () => Today.SetDate(11, (int)SeasonEnum.Autumn, 3),
            ["Pim is met"] = () => GameState.SetBool("Met_Pim", true),
            ["there are three pears"] = () => GameState.SetInt("Pears", 3),
            ["the dog gets a name"] = () => GameState.SetString("$DogName", "Comma"),
            ["the journal opens"] = () => Find<ScriptableToggle>("toggle_Journal").SetState(true),
            ["the bell rings"] = RingBell,
            ["the bell rings, and two days pass"] = () =>
            {
                RingBell();
                Today.Add(2);
            },
            ["the bell rings twice"] = () =>
            {
                RingBell();
                RingBell();
            },
            ["the language becomes German"] = () => SetLanguage("de"),
            ["unfinished languages are shown"] = LocalizationManager.EnableDebugMode,
        };
    }

    T Find<T>(string name) where T : Asset => (T)loader.Assets[name];

    void RingBell() => Find<ScriptableEvent>("event_Bell").Invoke();

    Condition Read(string json)
    {
        loader.Load([("b.json", $$"""
            { "kind": "ScriptableConditionContainer", "name": "b", "condition": {{json}} }
            """)]);
        return Find<ScriptableConditionContainer>("b").condition;
    }

    [Theory]
    [InlineData("""{ "kind": "DateCondition", "date": { "day": 1, "season": 1 } }""", "the next day comes")]
    [InlineData("""{ "kind": "DateCondition", "date": { "day": 1, "season": 1 }, "comparison": "SmallerEqual" }""",
        "autumn comes")]
    [InlineData("""
        { "kind": "DateCondition", "date": { "day": 1, "season": 1 }, "comparison": "Greater", "Not": true }
        """, "the next day comes")]
    [InlineData("""{ "kind": "SeasonCondition", "season": "Autumn" }""", "autumn comes")]
    [InlineData("""{ "kind": "ScheduleCondition", "schedule": { "seasons": ["Autumn"] } }""", "autumn comes")]
    [InlineData("""{ "kind": "ScheduleCondition", "schedule": { "weekdays": ["Friday"], "seasons": ["Autumn"] } }""",
        "a Friday in autumn comes")]
    [InlineData("""{ "kind": "ScheduleCondition", "schedule": { "days": [1] } }""", "the next day comes")]
    [InlineData("""{ "kind": "TimeCondition", "playedDaysAfterStart": 28 }""", "autumn comes")]
    [InlineData("""
        { "kind": "EvaluationDayOffset", "offset": -1,
          "condition": { "kind": "DateCondition", "date": { "season": 1 } } }
        """, "the next day comes")]
    [InlineData("""{ "kind": "OccuredCondition", "conditionName": "Met_Pim" }""", "Pim is met")]
    [InlineData("""{ "kind": "IntCompareCondition", "variableName": "Pears", "compareValue": 2 }""",
        "there are three pears")]
    [InlineData("""
        { "kind": "IntCompareCondition", "variableName": "Pears", "compareType": "Smaller", "Not": true }
        """, "there are three pears")]
    [InlineData("""{ "kind": "VariableCompareCondition", "variableName1": "Pears", "variableName2": "Apples" }""",
        "there are three pears")]
    [InlineData("""{ "kind": "StringCompareCondition", "variableName": "$DogName", "compareValue": "Comma" }""",
        "the dog gets a name")]
    [InlineData("""{ "kind": "ScriptableToggleCondition", "scriptableToggle": "toggle_Journal" }""",
        "the journal opens")]
    [InlineData("""
        { "kind": "ScriptableToggleGroupCondition", "toggles": ["toggle_Journal", "toggle_Map"],
          "combinationType": "Or" }
        """, "the journal opens")]
    [InlineData("""
        { "kind": "ScriptableToggleGroupCondition", "toggles": ["toggle_Journal", "toggle_Map"],
          "combinationType": "None", "Not": true }
        """, "the journal opens")]
    [InlineData("""
        { "kind": "ObjectOccuredCondition",
          "occurenceReference": { "_asset": "event_Bell", "occurrenceAction": "Occured" } }
        """, "the bell rings")]
    [InlineData("""
        { "kind": "ObjectOccuredThisPlaySessionCondition",
          "occurenceReference": { "_asset": "event_Bell", "occurrenceAction": "Occured" } }
        """, "the bell rings")]
    [InlineData("""
        { "kind": "ObjectOccuredTimePassedCondition", "daysPassedSince": 1,
          "occurenceReference": { "_asset": "event_Bell", "occurrenceAction": "Occured" } }
        """, "the bell rings, and two days pass")]
    [InlineData("""
        { "kind": "ObjectOccurenceCountCondition", "occurenceCount": 1,
          "occurenceReference": { "_asset": "event_Bell", "occurrenceAction": "Occured" } }
        """, "the bell rings twice")]
    [InlineData("""{ "kind": "DynamicFloatCondition", "a": { "kind": "GameStateInt", "key": "Pears" }, "b": 2.5 }""",
        "there are three pears")]
    [InlineData("""{ "kind": "LanguageCondition", "languageID": "de" }""", "the language becomes German")]
    [InlineData(""" "LocaDebugModeEnabled" """, "unfinished languages are shown")]
    public void A_holder_is_notified_when_its_condition_comes_true(string json, string change)
    {
        var heard = new List<bool>();
        var watched = new Conditional { condition = Read(json) };
        watched.Setup(heard.Add);

        changes["nothing happens"]();
        Frame.Step(0.02f);
        changes[change]();
        Frame.Step(0.02f);
        Assert.Equal([false, true], heard);

        watched.Dispose();
        changes["the next day comes"]();
        Frame.Step(0.02f);
        Assert.Equal(2, heard.Count);
    }

    [Theory]
    [InlineData(""" "EnableDebugUICondition" """, true)]
    [InlineData(""" "DemoCompileCondition" """, false)]
    [InlineData(""" "MobileCompileCondition" """, false)]
    [InlineData("""{ "kind": "IsGraphicsDeviceType", "expectedGraphicDeviceType": "None" }""", true)]
    [InlineData(""" "IsGraphicsDeviceType" """, false)]
    [InlineData(""" "SupportsMSAARenderTextures" """, false)]
    [InlineData("""{ "kind": "SupportsShader", "shader": "book" }""", false)]
    [InlineData(""" "IsLowEndMobileGPU" """, true)]
    [InlineData(""" "ApplicationOutOfFocusConditionPS5" """, false)]
    [InlineData("""{ "kind": "ScheduleCondition", "schedule": {} }""", false)]
    [InlineData("""{ "kind": "ScriptableToggleGroupCondition", "combinationType": "And" }""", true)]
    [InlineData("""{ "kind": "ScriptableToggleGroupCondition", "combinationType": "Or" }""", false)]
    [InlineData("""{ "kind": "ScriptableToggleGroupCondition", "toggles": ["toggle_Map"] }""", false)]
    [InlineData("""{ "kind": "IsCurrentSave", "id": 1 }""", true)]
    [InlineData("""{ "kind": "IsCurrentSave", "id": 2 }""", false)]
    [InlineData("""{ "kind": "SaveSlotTotalTimePlayed", "comparer": "SmallerEqual" }""", true)]
    [InlineData("""{ "kind": "RandomCondition", "probability": 0 }""", false)]
    [InlineData("""{ "kind": "RandomCondition", "probability": 1 }""", true)]
    [InlineData("""{ "kind": "RandomConditionDynamic", "probability": 1 }""", true)]
    [InlineData("""{ "kind": "SceneCondition", "sceneName": "Map" }""", false)]
    [InlineData("""{ "kind": "SceneStateCondition", "loadingStates": "FadeIn, FadeOut" }""", false)]
    [InlineData("""{ "kind": "InputActionCondition", "action": "ToggleEscMenu" }""", false)]
    public void A_condition_gives_the_expected_answer_in_a_new_run(string json, bool holds) =>
        Assert.Equal(holds, Read(json).Evaluate());

    [Theory]
    [InlineData("Cup", "kitchen", true)]
    [InlineData("Cup", "shelf", true)]
    [InlineData("Cup", "fragile", false)]
    [InlineData("Spoon", "kitchen", false)]
    public void A_parent_with_a_tag_is_found_however_far_up(string transform, string tag, bool holds)
    {
        World.Add(new SceneObject("Kitchen")
        {
            Tag = "kitchen",
            Children =
            [
                new SceneObject("Shelf") { Tag = "shelf", Children = [new SceneObject("Cup") { Tag = "fragile" }] },
            ],
        });
        Assert.Equal(holds, new HasAnyParentWithTag { transform = transform, tag = tag }.Evaluate());
    }

    [Theory]
    [InlineData("Mali-G52", true)]
    [InlineData("Mali-G52 MC3", false)]
    [InlineData("NVIDIA GeForce", false)]
    public void Slow_graphics_chips_are_known_by_their_names(string gpu, bool isLowEnd) =>
        Assert.Equal(isLowEnd, IsLowEndMobileGPU.IsLowEnd(gpu));

    [Fact]
    public void A_random_condition_is_independent_from_day_to_day_and_repeatable()
    {
        var rain = Read("""{ "kind": "RandomCondition", "probability": 0.5, "seed": 811 }""");
        bool[] days = [.. Enumerable.Range(0, 2000).Select(day => rain.Evaluate(new(day)))];
        Assert.InRange(days.Count(static holds => holds), 900, 1100);
        Assert.InRange(days.Zip(days.Skip(1)).Count(static pair => pair.First == pair.Second), 900, 1100);
        Assert.Equal("1111100100110011", string.Concat(days.Take(16).Select(static holds => holds ? '1' : '0')));
        GameState.Instance.seed++;
        Assert.Equal(days[1], rain.Evaluate(new(0)));
    }

    [Fact]
    public void A_random_condition_depends_on_its_seed_and_not_on_its_asset()
    {
        var inAsset = Read("""{ "kind": "RandomCondition", "seed": 5 }""");

        Assert.Equal(DrawDays(new RandomCondition { seed = 5 }), DrawDays(inAsset));
        Assert.NotEqual(DrawDays(new RandomCondition { seed = 6 }), DrawDays(inAsset));

        static bool[] DrawDays(Condition chance) =>
            [.. Enumerable.Range(0, 32).Select(day => chance.Evaluate(new(day)))];
    }

    [Theory]
    [InlineData("""{ "kind": "ScriptableEventConditionTrigger", "scriptableEvent": "event_Bell" }""")]
    [InlineData("""
        { "kind": "IsTriggerCondition", "trigger": { "kind": "OnEvent", "_eventReceiver": "event_Bell" } }
        """)]
    [InlineData("""
        { "kind": "UpdateConditionTriggerMechanism", "triggerMechanism":
            { "kind": "When", "when": { "kind": "OnEvent", "_eventReceiver": "event_Bell" } } }
        """)]
    public void A_trigger_makes_each_of_its_holders_evaluate_again(string json)
    {
        bool answer = false;
        Condition condition = new[] { Read(json), new FuncCondition(() => answer) };
        Conditional first = new() { condition = condition }, second = new() { condition = condition };
        first.Setup();
        second.Setup();
        first.Dispose();
        answer = true;
        Frame.Step(0.02f);
        Assert.False(second.Evaluate());

        changes["the bell rings"]();
        Frame.Step(0.02f);
        Assert.True(second.Evaluate());
    }
}
