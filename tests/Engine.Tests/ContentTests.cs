using Xunit;

namespace Engine.Tests;

public class ContentTests
{
    public class Place : Asset { public Place? next; public Rule? open; public Amount visitors = 1; }
    public class Tide : Asset;
    public class Pier : Asset { public required Func<SceneObject> template; public Question open = new(); }
    public class Crane() : SceneObject("crane");

    public abstract class Rule { public static implicit operator Rule(Rule[] all) => new All { rules = all }; }
    public class All : Rule { public Rule[] rules = []; }
    public class Sunny : Rule;
    [Kind("Tide")] public class TideRule : Rule { public int above; public Place? at; }

    /// <summary>Holds a rule, and may be written like one.</summary>
    public class Question : IBelongsToAsset
    {
        public Rule? rule;
        public object? Owner { get; set; }
        public static implicit operator Question(Rule rule) => new() { rule = rule };
    }

    public abstract class Amount { public static implicit operator Amount(float value) => new Fixed { value = value }; }
    public class Fixed : Amount { public float value; }

    [Fact]
    public void Assets_refer_to_each_other_in_circles()
    {
        var assets = Load("""
            [ { "kind": "Place", "name": "Harbour", "next": "Park", "visitors": 3,
                "open": [ "Sunny", { "kind": "Tide", "above": 2, "at": "Harbour" } ] },
              { "kind": "Place", "name": "Park", "next": "Harbour" } ]
            """);
        var harbour = (Place)assets["Harbour"];
        Assert.Same(harbour, harbour.next!.next);
        Assert.Same(harbour, ((TideRule)((All)harbour.open!).rules[1]).at);
        Assert.Equal(3, ((Fixed)harbour.visitors).value);
    }

    [Fact]
    public void A_template_builds_a_new_tree_each_time()
    {
        var pier = (Pier)Load("""{ "kind": "Pier", "name": "a", "template": "Crane" }""")["a"];
        Assert.Equal("crane", pier.template().Name);
        Assert.NotSame(pier.template(), pier.template());
    }

    [Theory]
    [InlineData("\"Sunny\"", typeof(Sunny))]
    [InlineData("[]", typeof(All))]
    [InlineData("""{ "kind": "Tide", "above": 3 }""", typeof(TideRule))]
    [InlineData("""{ "rule": "Sunny" }""", typeof(Sunny))]
    public void Who_holds_a_kind_may_be_written_like_it(string json, Type kind)
    {
        var pier = (Pier)Load($$"""{ "kind": "Pier", "name": "a", "template": "Crane", "open": {{json}} }""")["a"];
        Assert.IsType(kind, pier.open.rule);
        Assert.Same(pier, pier.open.Owner);
    }

    [Fact]
    public void What_is_required_must_be_there() =>
        Assert.Equal("x.json: a.template: is missing", Assert.Throws<ContentError>(() => Load("""{ "kind": "Pier", "name": "a" }""")).Message);

    [Theory]
    [InlineData("""{ "abov": 2, "kind": "Tide" }""", "x.json: Quay.open.abov: TideRule has no such member: did you mean 'above'?")]
    [InlineData("""[ "Sunny", { "kind": "Moon" } ]""", "x.json: Quay.open[1]: there is no Rule of kind 'Moon'")]
    [InlineData("""{ "kind": "Tide", "at": "Ebb" }""", "x.json: Quay.open.at: there is no Place 'Ebb'")]
    public void A_mistake_names_its_place(string rule, string message)
    {
        var error = Assert.Throws<ContentError>(() => Load($$"""[ { "kind": "Tide", "name": "Ebb" }, { "kind": "Place", "name": "Quay", "open": {{rule}} } ]"""));
        Assert.Equal(message, error.Message);
    }

    static IReadOnlyDictionary<string, Asset> Load(string json)
    {
        var loader = new ContentLoader(typeof(ContentTests).Assembly);
        loader.Load([("x.json", json)]);
        return loader.Assets;
    }
}
