using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how look templates choose: keywords, conditions, weights and seeds.</summary>
public class LookTemplateTests : GameTest
{
    const string Declarations = """
        [ { "kind": "BodyPart", "name": "a" }, { "kind": "BodyPart", "name": "b" }, { "kind": "BodyPart", "name": "c" },
          { "kind": "VisitorTemplate", "name": "poet",
            "visitorArchetype": "poets", "visualizationTemplate": "inner", "barks": "barks" },
          { "kind": "VisitorArchetype", "name": "poets", "archetypeName": "poets" }, { "kind": "BarkConfig", "name": "barks" },
          { "kind": "CharacterVisualizationTemplate", "name": "inner", "_collections": [["c"]] },
          { "kind": "ColorPaletteAsset", "name": "two", "_colors": [{ "_color": "#000000" }, { "_color": "#FFFFFF" }] },
          { "kind": "ColorPaletteAsset", "name": "three",
            "_colors": [{ "_color": "#000000" }, { "_color": "#FFFFFF" }, { "_color": "#FF0000" }] } ]
        """;

    const string HasHat = """{ "kind": "IncludedKeyword", "keyword": "Hat" }""";
    const string PutOnHat = """[{ "kind": "SetKeywords", "keywords": ["Hat"] }]""";

    [Theory]
    [InlineData("""
        { "keywords": ["Hat"], "entries": ["a"] }, { "keywords": ["X", "Hat"], "entries": ["b"] }, ["c"]
        """, "ac")]
    [InlineData("""{ "keywords": ["Hat"], "includeCondition": 0 }, { "keywords": ["Hat"], "entries": ["b"] }""", "b")]
    [InlineData($$"""{{PutOnHat}}, [{ "keywords": ["Hat"], "visStackModifier": "a" }, "b"]""", "b")]
    [InlineData($$"""{{PutOnHat}}, [[{ "modifier": { "keywords": ["Hat"], "visStackModifier": "a" } }, "b"]]""", "b")]
    [InlineData("""[[{ "weightSource": 0, "modifier": "a" }, "b"], [{}]]""", "b")]
    [InlineData("""["a", { "kind": "ApplyTemplate", "template": "inner" }, "b"]""", "acb")]
    public void Keywords_and_weights_decide_the_parts(string collections, string expected)
    {
        var template = Load(collections);
        Assert.All(Enumerable.Range(0, 20), seed => Assert.Equal(expected, PartsOf(Generate(template, seed))));
    }

    [Theory]
    [InlineData("1", true)]
    [InlineData(HasHat, true)]
    [InlineData("""{ "kind": "NotIncludedKeyword", "keyword": "Hat" }""", false)]
    [InlineData("""{ "kind": "NotIncludedKeyword", "keyword": "hat" }""", true)]
    [InlineData("""{ "kind": "VisitorTemplateCondition", "template": "poet" }""", true)]
    [InlineData("""{ "kind": "VisitorTemplateCondition", "template": "poet", "not": true }""", false)]
    [InlineData("""
        { "kind": "IncludeCondition", "condition": { "kind": "SeasonCondition", "season": "Winter" } }
        """, false)]
    [InlineData("""{ "kind": "IncludeCollection" }""", false)]
    [InlineData($$"""{ "kind": "IncludeCollection", "andConditions": [0, {{HasHat}}] }""", true)]
    [InlineData($$"""
        { "kind": "IncludeCollection", "collectionComparison": "All", "andConditions": [0, {{HasHat}}] }
        """, false)]
    public void A_condition_decides_whether_a_collection_applies(string condition, bool applies)
    {
        var template = Load($$"""
            {{PutOnHat}}, [{ "kind": "SetVisitorTemplate", "visitorTemplate": "poet" }],
            { "includeCondition": {{condition}}, "entries": ["a"] }
            """);
        Assert.Equal(applies ? "a" : "", PartsOf(Generate(template, 1)));
    }

    [Fact]
    public void Alternatives_are_picked_in_proportion_to_their_weights()
    {
        var template = Load("""[["a", { "weightSource": 3, "modifier": "b" }]]""");
        int count = Enumerable.Range(0, 2000).Count(seed => PartsOf(Generate(template, seed)) == "b");
        Assert.InRange(count, 1430, 1570);
    }

    [Fact]
    public void Blocked_steps_draw_no_random_numbers()
    {
        var blocked = Load($$"""
            {{PutOnHat}}, { "keywords": ["Hat"], "includeCondition": 0.5 },
            [[{ "modifier": { "keywords": ["Hat"] } }], { "kind": "SetHeight" }]
            """);
        Assert.Equal(Generate(Load("""[{ "kind": "SetHeight" }]"""), 5).height, Generate(blocked, 5).height);
    }

    [Theory]
    [InlineData("""{ "kind": "SetSeed", "newSeed": 4 }""", 1)]
    [InlineData("""{ "kind": "SetSeedDynamic", "seedSource": "Day" }""", 1)]
    [InlineData("""{ "kind": "SetWeight" }""", 10)]
    public void A_seed_makes_the_following_choices_the_same_for_everybody(string step, int differentHeights)
    {
        var template = Load($$"""[{{step}}, { "kind": "SetHeight" }]""");
        var heights = Enumerable.Range(0, 10).Select(seed => Generate(template, seed).height);
        Assert.Equal(differentHeights, heights.Distinct().Count());
    }

    [Fact]
    public void Skin_colours_are_picked_as_a_pair_that_both_palettes_have()
    {
        var template = Load("""
            [{ "kind": "SetSkinColors", "primarySkinColor": "three", "secondarySkinColor": "two" }]
            """);
        var pairs = Enumerable.Range(0, 40).Select(seed => Generate(template, seed))
            .Select(static stack => (stack.primarySkin, stack.secondarySkin));
        Assert.Equal([(Colour.Black, Colour.Black), (Colour.White, Colour.White)], pairs.ToHashSet());
    }

    [Theory]
    [InlineData("""{ "kind": "BodyPart", "name": "x", "model": "coot" }""", "did you mean 'coat'")]
    [InlineData("""
        { "kind": "BodyPart", "name": "x", "model": "boots", "components": ["HairBodyPart"] }
        """, "no 'hair' to paint")]
    [InlineData("""
        { "kind": "CharacterVisualizationTemplate", "name": "x",
          "_collections": [[{ "kind": "ApplyTemplate", "template": "x" }]] }
        """, "circular")]
    public void A_mistake_in_a_look_stops_the_load(string asset, string message)
    {
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        Assert.Contains(message, Assert.Throws<ContentError>(() => loader.Load([("a.json", asset)])).Message);
    }

    static CharacterVisualizationTemplate Load(string collections)
    {
        string look = $$"""
            { "kind": "CharacterVisualizationTemplate", "name": "look", "_collections": [{{collections}}] }
            """;
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([("a.json", Declarations), ("b.json", look)]);
        return (CharacterVisualizationTemplate)loader.Assets["look"];
    }

    static CharacterVisStack Generate(CharacterVisualizationTemplate template, int seed)
    {
        var stack = new CharacterVisStack(seed);
        template.ApplyToStack(stack);
        return stack;
    }

    static string PartsOf(CharacterVisStack stack) => string.Concat(stack.bodyParts.Select(part => part.prefab!.name));
}
