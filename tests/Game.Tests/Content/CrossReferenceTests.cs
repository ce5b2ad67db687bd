using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Tests the checks at load that need all content: variable names, situation tags, and what weathers depend on.
/// </summary>
public class CrossReferenceTests : GameTest
{
    const string Declarations = """
        [ { "kind": "GameVariable", "name": "Tutorial" }, { "kind": "GameVariable", "name": "Motto", "isText": true },
          { "kind": "DeclaredLocaTags", "name": "tags", "tags": ["Excited"] },
          { "kind": "ScriptableEvent", "name": "archetype_Sailor" },
          { "kind": "ScriptableConditionContainer", "name": "wet", "condition": [true, "WeatherCondition"] },
          { "kind": "ScriptableConditionContainer", "name": "summer", "condition": "SeasonCondition" } ]
        """;

    const string DependsOnWeather =
        "a weather cannot depend on the weather of any day, but uses the WeatherCondition of";

    public CrossReferenceTests() => DeclaredVariables.InScripts =
        DialogueCompiler.FindVariables([("pim.txt", "declare $hops = 0\ndeclare $virtue = \"\"\nnode Pim_Hop")]);

    [Theory]
    [InlineData("""{ "kind": "OccuredCondition", "conditionName": "Tutorial" }""", "")]
    [InlineData("""{ "kind": "IntCompareCondition", "variableName": "BookSoldTotal" }""", "")]
    [InlineData("""{ "kind": "IntCompareCondition", "variableName": "$hops" }""", "")]
    [InlineData("""{ "kind": "StringCompareCondition", "variableName": "$virtue" }""", "")]
    [InlineData("""{ "kind": "StringCompareCondition", "variableName": "Motto" }""", "")]
    [InlineData("""[true, { "kind": "OccuredCondition", "conditionName": "Tutorail" }]""",
        "a.json: a.condition[1].conditionName: there is no variable 'Tutorail': did you mean 'Tutorial'?")]
    [InlineData("""{ "kind": "VariableCompareCondition", "variableName1": "$hops", "variableName2": "hops" }""",
        "a.json: a.condition.variableName2: there is no variable 'hops': did you mean '$hops'?")]
    [InlineData("""{ "kind": "DynamicFloatCondition", "b": { "kind": "GameStateInt", "key": "BooksSoldTotal" } }""",
        "a.json: a.condition.b.key: there is no variable 'BooksSoldTotal': did you mean 'BookSoldTotal'?")]
    [InlineData("""{ "kind": "OccuredCondition", "conditionName": "wet" }""",
        "a.json: a.condition.conditionName: there is no variable 'wet'")]
    [InlineData("""{ "kind": "OccuredCondition", "conditionName": "$virtue" }""",
        "a.json: a.condition.conditionName: the variable '$virtue' is a text, not a number or flag")]
    [InlineData("""{ "kind": "StringCompareCondition", "variableName": "Tutorial" }""",
        "a.json: a.condition.variableName: the variable 'Tutorial' is a number or flag, not a text")]
    public void A_variable_loads_only_as_it_was_declared(string condition, string error) =>
        Assert.Equal(error, GetLoadError("ScriptableConditionContainer", $""" "condition": {condition} """));

    [Theory]
    [InlineData(""" "baseLocaTags": ["Recomm_Prompt", "Travel", "Excited", "archetype_Sailor"] """, "")]
    [InlineData(""" "baseLocaTags": ["Recomm_Promt"] """,
        "a.json: a.baseLocaTags[0]: there is no tag 'Recomm_Promt': did you mean 'Recomm_Prompt'?")]
    [InlineData(""" "locaTagLuts": { "Monday": ["Travel"], "Friday": ["Kids", "archetype_Salor"] } """,
        "a.json: a.locaTagLuts[Friday][1]: there is no tag 'archetype_Salor': did you mean 'archetype_Sailor'?")]
    [InlineData(""" "textsOfAssets": { "archetype_": "Hello_", "atribute_": "Request_Not_" } """,
        "a.json: a.textsOfAssets: there is no asset whose name begins with 'atribute_'")]
    public void A_situation_tag_loads_only_if_it_is_known(string members, string error) =>
        Assert.Equal(error, GetLoadError("LocaTags", members));

    [Theory]
    [InlineData(""" "weatherCondition": { "kind": "ScriptableCondition", "conditionContainer": "summer" } """, "")]
    [InlineData("""
        "weatherCondition": { "kind": "EvaluationDayOffset", "offset": -1, "condition": "WeatherCondition" }
        """, $"a.json: a.weatherCondition: {DependsOnWeather} WeatherConfig a")]
    [InlineData(""" "weatherCondition": { "kind": "ScriptableCondition", "conditionContainer": "wet" } """,
        $"a.json: a.weatherCondition: {DependsOnWeather} ScriptableConditionContainer wet")]
    [InlineData("""
        "weatherWeight": { "kind": "RandomRange",
          "maxInclusive": { "kind": "Count", "conditions": ["WeatherCondition"] } }
        """, $"a.json: a.weatherWeight: {DependsOnWeather} WeatherConfig a")]
    public void A_weather_loads_only_if_it_does_not_depend_on_the_weather(string members, string error) =>
        Assert.Equal(error, GetLoadError("WeatherConfig", members));

    [Fact]
    public void A_weather_that_asks_for_the_weather_through_code_is_logged_and_not_drawn()
    {
        var afterRain = new FuncCondition(static () => WeatherManager.GetWeatherOnDay(new(0)) is not null);
        CMSManager.BuildCMSTree([new WeatherConfig { name = "weather_Fog", weatherCondition = afterRain }]);

        string log = CaptureLog(static () => Assert.Null(WeatherManager.GetWeatherOnDay(Date.Today)));
        Assert.Contains("a weather depends on the weather", log);
    }

    /// <summary>Loads one asset named "a" ahead of the declarations and returns the error message, if any.</summary>
    static string GetLoadError(string kind, string members)
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        string asset = $$"""{ "kind": "{{kind}}", "name": "a", {{members}} }""";
        return Record.Exception(() => loader.Load([("a.json", asset), ("z.json", Declarations)]))?.Message ?? "";
    }
}
