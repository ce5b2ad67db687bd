using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests dynamic numbers and their holders.</summary>
public class DynamicValueTests : GameTest
{
    const int Tuesday = 1, Saturday = 5, Autumn = 2 * Date.DAYS_PER_SEASON;

    sealed class Shelf : IUpdatable
    {
        Action? changed;

        public float Books
        {
            get;
            set
            {
                field = value;
                changed?.Invoke();
            }
        }

        public int Readings { get; set; }

        public void Setup(Action report) => changed += report;
        public void Dispose(Action report) => changed -= report;
    }

    sealed class BooksOn(Shelf shelf) : DynamicFloat
    {
        protected override IEnumerable<IUpdatable> Sources => [shelf];

        protected override float Calculate(Date date)
        {
            shelf.Readings++;
            return shelf.Books;
        }
    }

    static DynamicFloat Read(string json)
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([("a.json", $$"""
            [ { "kind": "BoostableProperty", "name": "property_Crime",
                "valueGetter": { "kind": "Percentile", "basePercent": 25 } },
              { "kind": "ScriptableToggle", "name": "toggle_Map" },
              { "kind": "GameVariable", "name": "Pears" },
              { "kind": "ScriptableConditionContainer", "name": "a",
                "condition": { "kind": "DynamicFloatCondition", "a": {{json}} } } ]
            """)]);
        return ((DynamicFloatCondition)((ScriptableConditionContainer)loader.Assets["a"]).condition).a;
    }

    [Theory]
    [InlineData("1.7", 0, 1.7f)]
    [InlineData("""{ "kind": "Clamp", "value": 1.7 }""", 0, 1)]
    [InlineData("""{ "kind": "Clamp", "value": 0.5, "min": 0.8, "max": 0.2 }""", 0, 0.8f)]
    [InlineData("""{ "kind": "Clamp", "value": 0.9, "min": 0.8, "max": 0.2 }""", 0, 0.2f)]
    [InlineData("""{ "kind": "CombinedDynamicFloat", "dynamicFloats": [2, 3, 4] }""", 0, 24)]
    [InlineData("""{ "kind": "CombinedDynamicFloat", "dynamicFloats": [10, 3, 2], "operation": "Subtract" }""", 0, 5)]
    [InlineData("""{ "kind": "CombinedDynamicFloat" }""", 0, 0)]
    [InlineData("""{ "kind": "SumDynamicFloat", "dynamicFloats": [2, 3, 4] }""", 0, 9)]
    [InlineData("""{ "kind": "HighestDynamicFloat", "dynamicFloats": [-5, -7] }""", 0, -5)]
    [InlineData("""{ "kind": "HighestDynamicFloat" }""", 0, float.MinValue)]
    [InlineData("""{ "kind": "WeekdayWeekendFloat", "weekdays": 0.8, "weekends": 1 }""", Tuesday, 0.8f)]
    [InlineData("""{ "kind": "WeekdayWeekendFloat", "weekdays": 0.8, "weekends": 1 }""", Saturday + 7, 1)]
    [InlineData("""{ "kind": "WeekdayFloat", "weekdays": [1, 2, 3, 4, 5, 6, 7] }""", Saturday, 6)]
    [InlineData("""{ "kind": "SeasonalFloat", "seasons": [1, 1.2, 1.5, 0.7] }""", Autumn, 1.5f)]
    [InlineData("""{ "kind": "YearCurve" }""", Autumn, 1)]
    [InlineData("""{ "kind": "YearCurve", "curve": [[0, 10], [100, -90]] }""", 5 + Date.DAYS_PER_YEAR, 5)]
    [InlineData("""{ "kind": "YearCurve", "curve": [[0, 10], [100, -90]] }""", Autumn, 0)]
    [InlineData("""
        { "kind": "ConditionalDynamicFloat",
          "condition": { "kind": "SeasonCondition", "season": "Autumn" }, "ifValue": 3 }
        """, Autumn, 3)]
    [InlineData("""
        { "kind": "ConditionalDynamicFloat",
          "condition": { "kind": "SeasonCondition", "season": "Autumn" }, "ifValue": 3 }
        """, Tuesday, 1)]
    // The next three read today, which is in summer, whichever day is asked.
    [InlineData("""
        { "kind": "ConditionalFloat", "condition": { "kind": "SeasonCondition", "season": "Summer" },
          "ifValue": 3 }
        """, Autumn, 3)]
    [InlineData("""
        { "kind": "Count",
          "conditions": [true, false, { "kind": "SeasonCondition", "season": "Summer" }] }
        """, Autumn, 2)]
    [InlineData("""{ "kind": "RemapFloat", "value": { "kind": "SeasonalFloat", "seasons": [0, 0.25, 0.5, 1] } }""",
        Autumn, 0.25f)]
    [InlineData("""{ "kind": "DynamicInFromFloat", "floatSource": 2.5 }""", 0, 2)]
    [InlineData("""
        { "kind": "DynamicInFromFloat", "floatSource": 12.4,
          "roundingBehavior": { "kind": "RoundToNearestIncrementOf", "increment": 5 } }
        """, 0, 10)]
    [InlineData("""{ "kind": "RemapFloat", "remaps": [[0, 0], [1, 4]], "value": 0.5 }""", 0, 2)]
    [InlineData("""{ "kind": "RemapFloat", "remaps": [[0, 0], [1, 4]], "value": 0.5, "clamp01": true }""", 0, 1)]
    [InlineData("""{ "kind": "DynamicFloatValueMap", "current": 0.25 }""", 0, 0.25f)]
    [InlineData("""{ "kind": "DynamicFloatValueMap", "current": 2 }""", 0, 1)]
    [InlineData("""{ "kind": "DynamicFloatValueMap", "current": 2, "clamp": false }""", 0, 2)]
    [InlineData("""
        { "kind": "DynamicFloatValueMap", "current": 7, "referenceMin": 5, "referenceMax": 5,
          "outputMin": 3 }
        """, 0, 3)]
    [InlineData("""{ "kind": "DynamicFloatValueMap", "current": 0.25, "outputMin": 1, "outputMax": 0 }""", 0, 0.75f)]
    [InlineData("""
        { "kind": "DateOffset", "offset": -1,
          "_dynamicFloat": { "kind": "SeasonalFloat", "seasons": [1, 2, 3, 4] } }
        """, Autumn, 2)]
    [InlineData("""{ "kind": "RandomRange", "minInclusive": 3, "maxInclusive": 3 }""", 0, 3)]
    [InlineData("""{ "kind": "TodayInTotalDays", "sinceStartDate": true }""", Date.DAYS_PER_YEAR, 84)]
    [InlineData("""{ "kind": "GameStateInt", "key": "Pears", "fallbackValue": -1 }""", 0, -1)]
    [InlineData("""{ "kind": "BoostablePropertyDynamicFloat", "property": "property_Crime" }""", 0, 25)]
    [InlineData("""{ "kind": "BoostablePropertyDynamicFloat", "property": "property_Crime", "normalized": true }""",
        0, 0.25f)]
    [InlineData("""
        { "kind": "OccurenceCount",
          "occurenceReference": { "_asset": "toggle_Map", "occurrenceAction": "True" } }
        """, 0, 0)]
    [InlineData("""
        { "kind": "ScaledTimeSinceOccurence",
          "occurenceReference": { "_asset": "toggle_Map", "occurrenceAction": "True" } }
        """, 0, float.MaxValue)]
    [InlineData(""" "ForcedPickFloat" """, 0, CMSManager.MANDATORY_PICK_WEIGHT_THRESHOLD)]
    [InlineData("""
        { "kind": "CombinedDynamicFloat", "dynamicFloats": ["ScreenWidth", "ScreenHeight"],
          "operation": "Subtract" }
        """, 0, 1920 - 1080)]
    [InlineData(""" "AspectRatioDynamicFloat" """, 0, 1920f / 1080)]
    [InlineData("""{ "kind": "Clamp", "value": "SystemRAM", "max": 1024 }""", 0, 1024)]
    public void A_value_from_content_gives_the_expected_number(string json, int day, float expected) =>
        Assert.Equal(expected, Read(json).GetPercentage(new(day)), 0.0001f);

    [Fact]
    public void A_table_that_misses_a_day_does_not_load()
    {
        var error = Assert.Throws<ContentError>(() => Read("""{ "kind": "WeekdayFloat", "weekdays": [1, 2, 3] }"""));
        Assert.Equal("a.json: a.condition.a.weekdays: must have 7 entries", error.Message);
    }

    [Fact]
    public void A_value_listener_is_called_at_setup_and_then_only_for_real_changes()
    {
        var heard = new List<float>();
        var shelf = new Shelf { Books = 1000 };
        var holder = new SumDynamicFloat { dynamicFloats = [new BooksOn(shelf), 0] }.Setup(heard.Add);
        shelf.Books = 4;
        shelf.Books = 7;
        ChangeAndStep(() => shelf.Books = 1000.0005f);
        Assert.Equal(2, shelf.Readings);

        ChangeAndStep(() => shelf.Books = 5);
        holder.Dispose();
        holder.Dispose();
        ChangeAndStep(() => shelf.Books = 6);
        Assert.Equal([1000, 5], heard);
        Assert.Equal(5, (float)holder);
    }

    [Fact]
    public void A_value_listener_that_throws_is_logged_with_its_asset_and_stops_no_other()
    {
        var heard = new List<int>();
        var pears = Read("""
            { "kind": "DynamicInFromFloat", "floatSource": { "kind": "GameStateInt", "key": "Pears" } }
            """);
        ((DynamicInt)pears).Setup(count => throw new InvalidOperationException($"{count} pears"));
        ((DynamicInt)pears).Setup(heard.Add);

        string log = CaptureLog(() => ChangeAndStep(() => GameState.SetInt("Pears", 3)));
        Assert.Contains(
            "[DynamicInFromFloat of ScriptableConditionContainer a] System.InvalidOperationException: 3 pears", log);
        Assert.Equal([0, 3], heard);

        // The failing listener is not called again for the same value.
        Assert.Equal("", CaptureLog(() => ChangeAndStep(() => GameState.AddToInt("Pears", 0))));
    }

    [Fact]
    public void A_draw_seeded_by_the_day_changes_daily_but_a_holder_keeps_its_own()
    {
        var price = Read("""{ "kind": "RandomRange", "maxInclusive": 100, "seedSource": "Day" }""");
        Assert.Equal(price.GetPercentage(new(28)), price.GetPercentage(new(28)));
        Assert.NotEqual(price.GetPercentage(new(28)), price.GetPercentage(new(29)));
        var heard = new List<float>();
        price.Setup(heard.Add);
        ChangeAndStep(() => Date.Today.AdvanceByOne());
        Assert.Equal([price.GetPercentage(new(28))], heard);
    }

    static void ChangeAndStep(Action action)
    {
        action();
        Frame.Step(0.02f);
    }

    [Fact]
    public void A_rounded_value_reports_only_when_the_whole_number_changes()
    {
        var heard = new List<int>();
        var share = new CombinedDynamicFloat { dynamicFloats = [new GameStateInt { key = "Pears" }, 0.5f] };
        share.Setup(static value => (int)value, heard.Add);
        foreach (int pears in (int[])[1, 2, 3, 4])
        {
            GameState.SetInt("Pears", pears);
            Frame.Step(0.02f);
        }

        Assert.Equal([0, 1, 2], heard);
    }
}
