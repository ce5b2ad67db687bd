using System.Numerics;
using Xunit;
using Xunit.v3;

[assembly: Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]     // the engine has one world

namespace Engine.Tests;

public class ObjectTests : EngineTest
{
    class Talker(string name) : Component
    {
        protected override void OnCreated() => Record($"{name} created");
        protected override void OnEnabled() => Record($"{name} enabled");
        protected override void OnStarted() => Record($"{name} started");
        protected override void OnFixedUpdate() => Record($"{name} moved");
        protected override void OnUpdate() => Record($"{name} updated");
        protected override void OnLateUpdate() => Record($"{name} settled");
        protected override void OnDisabled() => Record($"{name} disabled");
        protected override void OnDestroyed() => Record($"{name} destroyed");
    }

    class Doing(Action<Component> update) : Component
    {
        protected override void OnUpdate() => update(this);
    }

    [Fact]
    public void A_tree_comes_to_life_whole_and_goes_whole()
    {
        SceneObject child;
        var root = new SceneObject("root")
        {
            Components = [new Talker("a")],
            Children = [child = new SceneObject("child") { Active = false, Components = [new Talker("b")] }],
        };
        AssertRecords("a created, b created, a enabled", () => World.Add(root));
        AssertRecords("a started, a updated, a settled", () => Frame.Step(0.01f));
        AssertRecords("b enabled", () => child.Active = true);
        AssertRecords("a moved, b started, a updated, b updated, a settled, b settled", () => Frame.Step(0.01f));
        AssertRecords("a disabled, b disabled, b destroyed, a destroyed", root.Destroy);
        Assert.Null(child.Alive);
        AssertRecords("", () => Frame.Step(0.1f));
    }

    [Fact]
    public void What_an_update_adds_has_started_before_it_is_seen()
    {
        World.Add(new SceneObject { Components = [new Doing(self => { World.Add(new SceneObject { Components = [new Talker("new")] }); self.Object.Destroy(); })] });
        AssertRecords("new created, new enabled, new started, new settled", () => Frame.Step(0.01f));
    }

    [Fact]
    public void Updates_come_in_the_order_of_switching_on_and_survive_changes()
    {
        Component first = new Doing(_ => Record("first")), second = new Doing(_ => Record("second"));
        var breaker = new Doing(self => { Record("breaker"); second.Object.Destroy(); self.Enabled = false; throw new InvalidOperationException("on purpose"); });
        foreach (var component in new[] { first, breaker, second, new Doing(_ => Record("last")) })
            World.Add(new SceneObject { Components = [component] });
        AssertRecords("first, breaker, last", () => Frame.Step(0.01f));
        AssertRecords("first, last", () => Frame.Step(0.01f));
        first.Enabled = false;
        first.Enabled = true;
        AssertRecords("last, first", () => Frame.Step(0.01f));
    }

    [Fact]
    public void One_that_ends_its_own_object_while_it_is_created_leaves_nothing_half_alive()
    {
        var root = new SceneObject { Components = [new Impatient(), new Talker("neighbour")], Children = [new SceneObject { Components = [new Talker("child")] }] };
        AssertRecords("", () => { World.Add(root); Frame.Step(0.01f); });
        Assert.Empty(World.GetAll<Component>());
    }

    [Fact]
    public void What_comes_too_late_neither_lives_on_a_destroyed_object_nor_brings_it_back()
    {
        var root = World.Add(new SceneObject());
        var gone = root.Add(new SceneObject());
        gone.Destroy();
        AssertRecords("", () => Assert.False(gone.Add(new SceneObject { Components = [new Talker("child")] }).Exists()));
        AssertRecords("", () => gone.Add(new Talker("component")));
        gone.SiblingIndex = 0;
        Assert.Empty(root.Children);
        root.Add(gone);
        World.Add(gone);
        Assert.Equal([root], World.GetAll<SceneObject>());
    }

    class Impatient : Component { protected override void OnCreated() => Object.Destroy(); }

    [Theory]
    [InlineData("destroys itself")]
    [InlineData("goes last")]
    [InlineData("goes away")]
    public void Whatever_a_child_does_while_it_is_created_its_brothers_come_to_life(string what)
    {
        var restless = new Restless(self =>
        {
            if (what == "destroys itself") self.Destroy();
            else if (what == "goes last") self.SiblingIndex = int.MaxValue;
            else World.Add(self);
        });
        var root = new SceneObject { Children = [new SceneObject { Components = [restless] }, new SceneObject { Components = [new Talker("brother")] }] };
        AssertRecords("brother created, brother enabled", () => World.Add(root));
    }

    class Restless(Action<SceneObject> move) : Component { protected override void OnCreated() => move(Object); }

    [Fact]
    public void An_object_can_move_to_another_parent_without_moving_in_the_world()
    {
        var from = World.Add(new SceneObject { LocalPosition = new(1, 2, 3), LocalAngles = new(0, 90, 0), LocalScale = new(2) });
        var to = World.Add(new SceneObject { LocalPosition = new(-5, 0, 0), LocalAngles = new(30, 0, 0) });
        var thing = from.Add(new SceneObject { LocalPosition = new(0, 0, 1) });
        Near(new(3, 2, 3), thing.Position);                     // turned right, away from the viewer is to the right

        to.Add(thing, keepPlace: true);
        Near(new(3, 2, 3), thing.Position);
        Near(Vector3.UnitX, thing.Forward);
        Near(new(2), thing.LocalScale);
        Near(new(3, 2, 3), World.Add(thing).LocalPosition);

        from.Add(thing);
        Near(new(7, 6, -3), thing.Position);                    // twice (3, 2, 3), turned right, beside (1, 2, 3)
    }

    [Theory]
    [InlineData(20, -130, 75)]
    [InlineData(-45, 179, -10)]
    [InlineData(90, 30, 0)]
    public void Angles_come_back_as_they_were_given(float x, float y, float z) => Near(new(x, y, z), Rotations.FromDegrees(x, y, z).ToDegrees(), 0.05f);

    [Fact]
    public void Looking_somewhere_keeps_the_head_up()
    {
        var direction = Vector3.Normalize(new(1, 2, -3));
        var rotation = Rotations.LookAlong(direction);
        Near(direction, Vector3.Transform(Vector3.UnitZ, rotation));
        Assert.True(Vector3.Transform(Vector3.UnitY, rotation).Y > 0);
    }

    [Fact]
    public void Neighbours_are_found_parents_first_and_brothers_in_order()
    {
        Talker a = new("a"), b = new("b"), c = new("c"), d = new("d");
        var root = World.Add(new SceneObject("shop")
        {
            Layer = 9,
            Components = [a],
            Children =
            [
                new SceneObject("shelf") { Active = false, Components = [b], Children = [new SceneObject("book") { Components = [c] }] },
                new SceneObject("book") { Layer = 6, Components = [d] },
            ],
        });
        Assert.Equal([a, b, c, d], root.GetAll<Talker>());
        Assert.Equal([a, d], World.GetAll<Talker>(activeOnly: true));
        Assert.Same(a, c.Object.Parent!.Parent!.GetInParents<Talker>());
        Assert.Same(b, c.Object.Parent!.GetInParents<Talker>());
        Assert.Same(c.Object, World.Find("book"));
        Assert.Same(d.Object, World.Find("book", activeOnly: true));
        Assert.Equal([9, 9, 6], new[] { a, c, d }.Select(talker => talker.Object.Layer));

        d.Object.SiblingIndex = 0;
        Assert.Equal([a, d, b, c], root.GetAll<Talker>());
        d.Object.SiblingIndex = int.MaxValue;
        Assert.Equal(1, d.Object.SiblingIndex);
    }

    static void Near(Vector3 expected, Vector3 actual, float tolerance = 1e-4f) =>
        Assert.True((expected - actual).Length() < tolerance, $"{actual} instead of {expected}");
}
