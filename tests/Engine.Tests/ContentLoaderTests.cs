using System.ComponentModel.DataAnnotations;
using System.Numerics;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests loading assets from JSON, and the errors that bad content gives.</summary>
public class ContentLoaderTests : EngineTest
{
    public class Place : Asset
    {
        public Place? next;
        public Rule? open;
        public Amount visitors = 1;
        [FormerName("weather")] public Sky sky = Sky.Rainy;
        public int? size;
        public ushort price = 30;
        public Vector3 corner;
        public List<string> words = [];
        public HashSet<Sky> skies = [];
        public Dictionary<Place, float> distances = [];
        public Dictionary<Sky, Rule> rules = [];
        public Gradient? light;
        public Curve? crowd;
        [Range(0, 23)] public int[] hours = [];
        [Length(2, 2)] public float[] tides = [0, 0];
        [NoCycles] public Place[] parts = [];
        [Length(1, int.MaxValue)] public int[] piers = [1];
        public bool hasLabel;
        [SwitchedBy(nameof(hasLabel))] public string? label;
    }

    public interface IWet;

    public class Puddle : IWet;

    public class Tide : Asset, IWet;

    public class Coast : Asset { public IWet[] waters = []; }

    public class Pier : Asset
    {
        public required Tide tide;
        public RuleHolder open = new();
    }

    public class Sign : Asset { public required Picture picture; }

    /// <summary>The name of a chart. All charts but "b" are in a file that has a mistake.</summary>
    public record Chart(string Name)
    {
        static readonly ContentError mistake = new("the moon is missing", "tides.txt(3)");

        public static implicit operator Chart(string name) =>
            throw (name == "b" ? new ContentError("there is no chart 'b'") : mistake);
    }

    /// <summary>A table that is made from a chart with a mistake.</summary>
    public class TideTable { public Chart chart = "a"; }

    public class Map : Asset
    {
        public TideTable? tides;
        public Chart? chart;
        public Chart[] charts = [];
    }

    public enum Sky { Sunny, Rainy }

    public abstract class Rule
    {
        public static implicit operator Rule(Rule[] all) => new All { rules = all };
    }

    public class All : Rule { public Rule[] rules = []; }
    public class Sunny : Rule;

    [Kind("Tide")]
    public class TideRule : Rule
    {
        public int above;
        public Place? at;
    }

    /// <summary>A test class that wraps a rule and accepts a bare rule as its JSON shorthand.</summary>
    public class RuleHolder : IBelongsToAsset
    {
        public Rule? rule;
        public object? Owner { get; set; }
        public static implicit operator RuleHolder(Rule rule) => new() { rule = rule };
    }

    public abstract class Amount
    {
        public static implicit operator Amount(float value) => new Fixed { value = value };
    }

    public class Fixed : Amount { public float value; }

    [Fact]
    public void Assets_that_refer_to_each_other_are_linked()
    {
        var assets = Load("""
            [ { "kind": "Place", "name": "Harbour", "next": "Park", "visitors": 3,
                "open": [ "Sunny", { "kind": "Tide", "above": 2, "at": "Harbour" } ] },     // a comment
              { "kind": "Place", "name": "Park", "next": "Harbour" }, ]
            """);
        var harbour = (Place)assets["Harbour"];
        Assert.Same(harbour, harbour.next!.next);
        Assert.Same(harbour, ((TideRule)((All)harbour.open!).rules[1]).at);
        Assert.Equal(3, ((Fixed)harbour.visitors).value);
        Assert.Equal(Sky.Rainy, harbour.sky);
    }

    [Fact]
    public void Fields_of_every_supported_type_are_read()
    {
        var quay = (Place)Load("""
            { "name": "Quay", "weather": "Sunny", "size": 4, "corner": [1, 2.5, -3],
              "words": ["wet", "windy"], "skies": ["Sunny", "Sunny"],
              "distances": { "Quay": 0.5 }, "rules": { "Rainy": { "kind": "Tide", "above": 1 } },
              "next": "", "open": null,
              "light": { "0": "#000000", "1": "#FFFFFF" }, "crowd": [[0, 1], [10, 3]], "kind": "Place" }
            """)["Quay"];
        Assert.Equal((Sky.Sunny, 4, new Vector3(1, 2.5f, -3)), (quay.sky, quay.size, quay.corner));
        Assert.Equal(["wet", "windy"], quay.words);
        Assert.Equal([Sky.Sunny], quay.skies);
        Assert.Equal((0.5f, 1), (quay.distances[quay], ((TideRule)quay.rules[Sky.Rainy]).above));
        Assert.Equal((0.5f, 2), (quay.light!.Evaluate(0.5f).R, quay.crowd!.Evaluate(5)));
        Assert.Null(quay.next);
    }

    [Fact]
    public void What_is_switched_off_keeps_its_value() => Assert.Equal(
        "The Quay",
        ((Place)Load("""{ "kind": "Place", "name": "a", "hasLabel": false, "label": "The Quay" }""")["a"]).label);

    [Theory]
    [InlineData("\"Sunny\"", typeof(Sunny))]
    [InlineData("[]", typeof(All))]
    [InlineData("""{ "kind": "Tide", "above": 3 }""", typeof(TideRule))]
    [InlineData("""{ "rule": "Sunny" }""", typeof(Sunny))]
    public void A_wrapper_accepts_its_contents_as_shorthand_and_learns_its_owner(string json, Type kind)
    {
        var pier = (Pier)Load($$"""
            [ { "kind": "Tide", "name": "Ebb" }, { "kind": "Pier", "name": "a", "tide": "Ebb", "open": {{json}} } ]
            """)["a"];
        Assert.IsType(kind, pier.open.rule);
        Assert.Same(pier, pier.open.Owner);
    }

    [Theory]
    [InlineData("", "tide: is missing")]
    [InlineData(", \"tide\": \"\"", "tide: is missing")]
    [InlineData(", \"tid\": \"Ebb\"", "tid: Pier has no such member: did you mean 'tide'?")]
    public void A_missing_required_field_is_an_error(string tide, string message) =>
        Assert.Equal($"x.json: a.{message}", LoadError($$"""{ "kind": "Pier", "name": "a"{{tide}} }"""));

    [Theory]
    [InlineData("""{ "abov": 2, "kind": "Tide" }""", "open.abov: Tide has no such member: did you mean 'above'?")]
    [InlineData("""{ "kind": "Tide", "height": 2 }""", "open.height: Tide has no such member: there are above, at")]
    [InlineData("""[ "Sunny", null ]""", "open[1]: is missing")]
    [InlineData("""[ "Sunny", { "kind": "Moon" } ]""", "open[1]: there is no Rule of kind 'Moon'")]
    [InlineData("""{ "kind": "Tide", "at": "Ebb" }""", "open.at: Tide Ebb is not of kind Place")]
    [InlineData("""{ "kind": "Tide", "at": "Quai" }""", "open.at: there is no Place 'Quai': did you mean 'Quay'?")]
    [InlineData("""{ "kind": "Tide", "above": "high" }""", "open.above: \"high\" is not a whole number")]
    [InlineData("""{ "kind": "Tide", "above": 1.5 }""", "open.above: 1.5 is not a whole number")]
    [InlineData("7", "open: 7 is not a Rule")]
    [InlineData("""null, "sky": "Foggy" """, "sky: \"Foggy\" is not a valid Sky: there are Sunny, Rainy")]
    [InlineData("""null, "sky": "Sunny, Rainy" """, "sky: \"Sunny, Rainy\" is not a valid Sky: there are Sunny, Rainy")]
    [InlineData("""null, "sky": "1" """, "sky: \"1\" is not a valid Sky: there are Sunny, Rainy")]
    [InlineData("""null, "size": 1, "size": 2 """, "size: is written twice")]
    [InlineData("""null, "words": "wet" """, "words: \"wet\" is not a list in square brackets")]
    [InlineData("""null, "visitors": null """, "visitors: is missing")]
    [InlineData("""null, "hours": [9, 24] """, "hours: 24 is not from 0 to 23")]
    [InlineData("""null, "tides": [1] """, "tides: must have 2 entries")]
    [InlineData("""null, "piers": [] """, "piers: is an empty list")]
    [InlineData("""null, "crowd": [] """, "crowd: a curve needs a key")]
    [InlineData("""null, "label": "The Quay" """, "label: does nothing without \"hasLabel\": true")]
    [InlineData("""null, "hasLabel": true """, "label: is missing, or else write \"hasLabel\": false")]
    [InlineData("""null, "distances": { "Quay": 1, "Quay": 2 } """, "distances[Quay]: is written twice")]
    [InlineData("""null, "rules": { "Rainy": 3 }""", "rules[Rainy]: 3 is not a Rule")]
    [InlineData("""null, "light": { "0": "blueish" }""", "light[0]: 'blueish' is not a colour")]
    public void An_error_names_its_file_and_member(string rule, string message) =>
        Assert.Equal($"x.json: Quay.{message}", LoadError($$"""
            [ { "kind": "Tide", "name": "Ebb" }, { "kind": "Place", "name": "Quay", "open": {{rule}} } ]
            """));

    [Fact]
    public void Errors_of_all_assets_are_reported_together() => Assert.Equal("""
        x.json(1): this asset has no 'name'
        x.json: Ebb: another asset has this name, in x.json
        x.json: Flood.kind: is missing
        x.json: Quay.next: Tide Ebb is not of kind Place
        """, LoadError("""
        [ { "kind": "Tide" }, { "kind": "Tide", "name": "Ebb" }, { "kind": "Tide", "name": "Ebb" },
          { "name": "Flood" }, { "kind": "Place", "name": "Quay", "next": "Ebb" } ]
        """));

    [Theory]
    [InlineData("""{ "kind": "Tide", "at": "Quai", "above": 2 }""",
        "open.at: there is no Place 'Quai': did you mean 'Quay'?")]
    [InlineData("""{ "kind": "Tide", "abov": [{}], "above": 2 }""",
        "open.abov: Tide has no such member: did you mean 'above'?")]
    [InlineData("""{ "kind": "Tide", "above": 2 }, "rules": { "Rainy": [{ "kind": "Moon" }] }""",
        "rules[Rainy][0]: there is no Rule of kind 'Moon'")]
    [InlineData("""{ "kind": "Tide", "above": 2 }, "price": -5""", "price: -5 is not from 0 to 65535")]
    [InlineData("""{ "kind": "Tide", "above": 2 }, "price": 1.5""", "price: 1.5 is not a whole number")]
    [InlineData("""{ "kind": "Tide", "above": 2 }, "label": "The Quay" """,
        "label: does nothing without \"hasLabel\": true")]
    public void A_tolerant_loader_leaves_out_the_smallest_member_that_is_wrong(string rule, string mistake)
    {
        var loader = new ContentLoader(typeof(ContentLoaderTests).Assembly) { IsTolerant = true };
        loader.Load([("x.json", $$"""{ "kind": "Place", "name": "Quay", "open": {{rule}}, "size": 4 }""")]);
        var quay = (Place)loader.Assets["Quay"];
        Assert.Equal([$"x.json: Quay.{mistake}"], loader.Tolerated);
        Assert.Equal((2, null, 4), (((TideRule)quay.open!).above, ((TideRule)quay.open).at, quay.size));
        Assert.Equal((0, 30), (quay.rules.Count, quay.price));
    }

    [Fact]
    public void A_tolerant_loader_puts_a_placeholder_for_a_picture_and_stops_where_nothing_else_would_do()
    {
        var loader = new ContentLoader(typeof(ContentLoaderTests).Assembly) { IsTolerant = true };
        loader.Load([("x.json", """{ "kind": "Sign", "name": "a", "picture": "signs/no" }""")]);
        Assert.Same(Picture.Placeholder, ((Sign)loader.Assets["a"]).picture);
        Assert.Equal(["x.json: a.picture: there is no picture 'signs/no'"], loader.Tolerated);

        var error = Assert.Throws<ContentError>(() => loader.Load([("y.json", """
            [ { "kind": "Pier", "name": "b", "open": 7, "tide": "Eb" } ]
            """)]));
        Assert.Equal("""
            x.json: a.picture: there is no picture 'signs/no'
            y.json: b.open: 7 is not a Rule
            y.json: b.tide: there is no Tide 'Eb'
            """, error.Message);
    }

    [Fact]
    public void A_mistake_elsewhere_that_spoils_several_assets_is_reported_once() => Assert.Equal("""
        tides.txt(3): the moon is missing
        x.json: c.chart: there is no chart 'b'
        """, LoadError("""
        [ { "kind": "Map", "name": "a", "chart": "a" }, { "kind": "Map", "name": "b", "charts": ["a"] },
          { "kind": "Map", "name": "c", "chart": "b" }, { "kind": "Map", "name": "d", "tides": {} } ]
        """));

    [Fact]
    public void A_syntax_error_names_its_line_and_causes_no_further_errors() =>
        Assert.Matches(@"^x\.json\(2\): .*$", LoadError("""
            [ { "kind": "Pier", "name": "a", "tide": "Ebb" },
              { "kind": "Tide" "name": "Ebb" } ]
            """));

    [Fact]
    public void A_member_of_an_interface_takes_the_name_of_a_kind_or_of_an_asset()
    {
        var assets = Load("""
            [ { "kind": "Tide", "name": "Ebb" }, { "kind": "Coast", "name": "Bay", "waters": ["Ebb", "Puddle"] } ]
            """);

        var waters = ((Coast)assets["Bay"]).waters;
        Assert.Same(assets["Ebb"], waters[0]);
        Assert.IsType<Puddle>(waters[1]);
        Assert.Equal("x.json: Bay.waters[0]: there is no IWet 'Eb': did you mean 'Ebb'?", LoadError("""
            [ { "kind": "Tide", "name": "Ebb" }, { "kind": "Coast", "name": "Bay", "waters": ["Eb"] } ]
            """));
    }

    [Fact]
    public void A_forbidden_cycle_is_an_error_but_two_paths_to_one_asset_are_not() =>
        Assert.Equal("x.json: c.parts: circular reference: c > a > b > c", LoadError("""
            [ { "kind": "Place", "name": "a", "parts": ["d", "b"] },
              { "kind": "Place", "name": "b", "parts": ["d", "c"] },
              { "kind": "Place", "name": "c", "parts": ["a"] },
              { "kind": "Place", "name": "d", "next": "a" } ]
            """));

    static string LoadError(string json) => Assert.Throws<ContentError>(() => Load(json)).Message;

    static IReadOnlyDictionary<string, Asset> Load(string json)
    {
        var loader = new ContentLoader(typeof(ContentLoaderTests).Assembly);
        loader.Load([("x.json", json)]);
        return loader.Assets;
    }
}
