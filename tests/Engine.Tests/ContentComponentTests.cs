using Xunit;

namespace Engine.Tests;

/// <summary>Components that are written in content, and attached to the objects of a scene.</summary>
public sealed class ContentComponentTests : EngineTest
{
    public sealed class Steeple : Asset
    {
        public ComponentTemplate[] components = [];
        public SceneCalls? onStorm;
    }

    public sealed class Bell : Component, IContentComponent
    {
        public int weight = 1;
        public SceneObject? rope;

        public int Count { get; private set; }

        public void Ring() => Count++;
        public void RingTimes(int times) => Count += times;
        public void Chime(int times = 2) => Count += times;
        public void Crack() => throw new InvalidOperationException("the bell is cracked");
    }

    /// <summary>A component that rings several bells.</summary>
    public sealed class Ringer : Component, IContentComponent
    {
        public required Bell[] bells;

        public void Ring()
        {
            foreach (var bell in bells) bell.Ring();
        }
    }

    /// <summary>A kind of component that others need, whatever it is made of.</summary>
    public abstract class Clapper : Component, IContentComponent
    {
        public readonly Paint paint = new();
    }

    public sealed class IronClapper : Clapper;

    public sealed class Paint : IContentValue<Colour>
    {
        public Colour Colour { get; private set; }

        public void Set(Colour value) => Colour = value;
    }

    /// <summary>A component that needs a clapper, and paints it on request.</summary>
    public sealed class Painter : Component, IContentComponent
    {
        public required Clapper clapper;

        public event Action? onAsked;

        public void Ask() => onAsked?.Invoke();
        public void Apply(Colour colour) => clapper.paint.Set(colour);
    }

    /// <summary>A component that needs a bell, and says when it strikes.</summary>
    public sealed class Hammer : Component, IContentComponent
    {
        public required Bell bell;

        public event Action? onStruck;
        public event Action<int>? onCounted;

        public void Strike()
        {
            bell.Ring();
            onStruck?.Invoke();
            onCounted?.Invoke(10);
        }
    }

    [Fact]
    public void Each_object_gets_a_component_of_its_own_with_values_and_references()
    {
        var steeple = Load("""{ "kind": "Bell", "weight": 3, "rope": "rope" }""");
        var tower = World.Add(new SceneObject("tower") { Children = [new("rope"), Host(steeple), Host(steeple)] });

        var bells = tower.GetAll<Bell>();
        Assert.Equal(2, bells.Distinct().Count());
        Assert.All(bells, static bell => Assert.Equal(3, bell.weight));
        Assert.All(bells, bell => Assert.Same(tower.Find("rope"), bell.rope));
    }

    [Fact]
    public void A_needed_component_may_lie_below_the_object_and_be_of_any_kind()
    {
        var painted = Load("""{ "kind": "IronClapper", "paint": "#FF0000" }""");
        var painter = Load("""{ "kind": "Painter", "onAsked": "Painter.Apply #FFFFFF" }""");
        var tower = World.Add(new SceneObject
        {
            Components = [new ComponentHost(() => painter.components)],
            Children = [Host(painted)],
        });
        var clapper = tower.GetInChildren<IronClapper>()!;
        Assert.Equal(Colour.Red, clapper.paint.Colour);

        tower.Get<Painter>()!.Ask();
        Assert.Equal(Colour.White, clapper.paint.Colour);
    }

    [Fact]
    public void A_component_that_is_written_as_its_bare_name_finds_what_it_needs()
    {
        var steeple = Load(""" "Hammer", "Bell" """);
        var belfry = World.Add(Host(steeple));
        belfry.Get<Hammer>()!.Strike();
        Assert.Equal(1, belfry.Get<Bell>()!.Count);
    }

    [Theory]
    [InlineData("onStruck", "\"Bell.Ring\"", "belfry 2")]
    [InlineData("onStruck", "\"far.Bell.Ring\"", "belfry 1, far 1")]
    [InlineData("onStruck", "[\"Bell.Ring\", \"far.Bell.RingTimes 3\"]", "belfry 2, far 3")]
    [InlineData("onStruck", "[\"Bell.Crack\", \"far.Bell.Ring\"]", "belfry 1, far 1")]
    [InlineData("onStruck", "\"far.Active false\"", "belfry 1, far gone")]
    [InlineData("onStruck", "\"far.Bell.Chime\"", "belfry 1, far 2")]
    [InlineData("onCounted", "\"far.Bell.Chime\"", "belfry 1, far 10")]
    [InlineData("onCounted", "\"far.Bell.RingTimes\"", "belfry 1, far 10")]
    [InlineData("onCounted", "\"far.Bell.RingTimes 4\"", "belfry 1, far 4")]
    public void An_event_calls_what_is_written(string raised, string calls, string result)
    {
        var steeple = Load($$"""{ "kind": "Hammer", "{{raised}}": {{calls}} }, { "kind": "Bell" }""");
        var tower = World.Add(new SceneObject("tower") { Children = [Host(steeple), Host(steeple, "far")] });
        tower.Children[0].Get<Hammer>()!.Strike();

        Assert.Equal(result, string.Join(", ", tower.Children
            .Where(static host => !host.Active || host.Get<Bell>()!.Count > 0)
            .Select(static host => $"{host.Name} {(host.Active ? host.Get<Bell>()!.Count : "gone")}")));
    }

    [Fact]
    public void An_asset_calls_its_own_component_where_others_have_attached_one_like_it()
    {
        var other = Load("""{ "kind": "Bell", "weight": 1 }""");
        var own = Load("""{ "kind": "Hammer", "onStruck": "Bell.RingTimes 3" }, { "kind": "Bell", "weight": 2 }""");
        var belfry = World.Add(new SceneObject("belfry")
        {
            Components = [new ComponentHost(() => [.. other.components, .. own.components])],
        });
        belfry.Get<Hammer>()!.Strike();
        Assert.Equal([0, 4], belfry.Components.OfType<Bell>().Select(static bell => bell.Count));
    }

    [Fact]
    public void A_name_in_a_list_stands_for_all_objects_that_have_it()
    {
        var bell = Load("""{ "kind": "Bell" }""");
        var ringer = Load("""{ "kind": "Ringer", "bells": ["rope", "far", ""] }, { "kind": "Bell" }""");
        SceneObject[] inside = [Host(bell, "rope"), Host(bell, "rope"), Host(bell, "far"), Host(ringer)];
        World.Add(new SceneObject { Children = [new SceneObject { Children = inside }, Host(bell, "far")] });

        inside[^1].Get<Ringer>()!.Ring();
        Assert.Equal([1, 1, 1, 1, 0], World.GetAll<Bell>().Select(static bell => bell.Count));
    }

    [Fact]
    public void An_asset_calls_what_stands_near_the_object_to_which_something_happens()
    {
        var steeple = Load("""{ "kind": "Bell" }""", """ "onStorm": ["Bell.Ring", "far.Bell.RingTimes 3"] """);
        SceneObject[] towers = [CreateTower(), CreateTower()];
        steeple.onStorm!.Invoke(towers[1].Children[0]);

        Assert.Equal([0, 0, 1, 3], World.GetAll<Bell>().Select(static bell => bell.Count));

        SceneObject CreateTower() => World.Add(new SceneObject { Children = [Host(steeple), Host(steeple, "far")] });
    }

    [Fact]
    public void An_event_that_calls_itself_is_reported_and_ends()
    {
        var steeple = Load("""{ "kind": "Painter", "onAsked": "Painter.Ask" }, "IronClapper" """);
        var belfry = World.Add(Host(steeple));
        List<string> log = [];
        Log.OnLine += Record;
        belfry.Get<Painter>()!.Ask();
        Log.OnLine -= Record;
        Assert.Contains("belfry: Painter.Ask leads to itself", Assert.Single(log));

        void Record(LogLevel level, string line) => log.Add(line);
    }

    [Theory]
    [InlineData("""{ "kind": "Bel" }""", "[0]: there is no ContentComponent of kind 'Bel': did you mean 'Bell'?")]
    [InlineData("""{ "kind": "Hammer", "onStruck": "Bell.Rinse" }""",
        "[0].onStruck: Bell has no 'Rinse' to call: did you mean 'Ring'?")]
    [InlineData("""{ "kind": "Hammer", "onStruck": ["Bell.RingTimes"] }""",
        "[0].onStruck[0]: 'RingTimes' of Bell takes a value, after a space")]
    [InlineData("""{ "kind": "Hammer", "onStruck": "far.Active maybe" }""",
        "[0].onStruck: maybe is not true or false")]
    [InlineData("""{ "kind": "Hammer", "onStruck": "far.Activ false" }""",
        "[0].onStruck: SceneObject has no 'Activ' to call: did you mean 'Active'?")]
    [InlineData("""{ "kind": "Hammer", "onStruck": "steple.Ring" }""",
        "[0].onStruck: there is no Asset 'steple': did you mean 'steeple'?")]
    [InlineData("""{ "kind": "Hammer", "onStruck": "ring" }""",
        "[0].onStruck: \"ring\" is not a call such as \"bell.AudioEffectPlayer.PlayHere\"")]
    public void A_mistake_stops_the_load_and_names_its_place(string component, string message) =>
        Assert.Equal(
            "x.json: steeple.components" + message, Assert.Throws<ContentError>(() => Load(component)).Message);

    static SceneObject Host(Steeple steeple, string name = "belfry") =>
        new(name) { Components = [new ComponentHost(() => steeple.components)] };

    static Steeple Load(string components, string members = "")
    {
        var loader = new ContentLoader(typeof(Steeple).Assembly);
        loader.Load([("x.json", $$"""
            { "kind": "Steeple", "name": "steeple", "components": [{{components}}], {{members}} }
            """)]);
        return (Steeple)loader.Assets["steeple"];
    }
}
