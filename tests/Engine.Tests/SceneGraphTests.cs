using System.Numerics;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests the lifecycle, transforms and searches of scene objects.</summary>
public class SceneGraphTests : EngineTest
{
    class Recorder(string name) : Component
    {
        protected override void OnCreated() => Record($"{name} created");
        protected override void OnEnabled() => Record($"{name} enabled");
        protected override void OnStarted() => Record($"{name} started");
        protected override void OnFixedUpdate() => Record($"{name} fixed");
        protected override void OnUpdate() => Record($"{name} updated");
        protected override void OnLateUpdate() => Record($"{name} late");
        protected override void OnDisabled() => Record($"{name} disabled");
        protected override void OnDestroyed() => Record($"{name} destroyed");
    }

    class RunOnUpdate(Action<Component> update) : Component
    {
        protected override void OnUpdate() => update(this);
    }

    class RunOnCreated(Action<SceneObject> action) : Component
    {
        protected override void OnCreated() => action(Object);
    }

    [Fact]
    public void Lifecycle_callbacks_reach_a_whole_tree_in_order()
    {
        var child = new SceneObject("child") { Active = false, Components = [new Recorder("b")] };
        var root = new SceneObject("root") { Components = [new Recorder("a")], Children = [child] };

        AssertRecords("a created, b created, a enabled", () => World.Add(root));
        AssertRecords("a started, a updated, a late", () => Frame.Step(0.01f));
        AssertRecords("b enabled", () => child.Active = true);
        AssertRecords("a fixed, b started, a updated, b updated, a late, b late", () => Frame.Step(0.01f));
        AssertRecords("a disabled, b disabled, b destroyed, a destroyed", root.Destroy);
        Assert.Null(child.Alive);
        AssertRecords("", () => Frame.Step(0.1f));
    }

    [Fact]
    public void A_component_added_during_an_update_starts_before_it_is_drawn()
    {
        var spawner = new RunOnUpdate(self =>
        {
            World.Add(new SceneObject { Components = [new Recorder("new")] });
            self.Object.Destroy();
        });
        World.Add(new SceneObject { Components = [spawner] });

        AssertRecords("new created, new enabled, new started, new late", () => Frame.Step(0.01f));
    }

    [Fact]
    public void Updates_run_in_the_order_of_enabling_and_survive_removals_and_exceptions()
    {
        var first = new RunOnUpdate(_ => Record("first"));
        var second = new RunOnUpdate(_ => Record("second"));
        var breaker = new RunOnUpdate(self =>
        {
            Record("breaker");
            second.Object.Destroy();
            self.Enabled = false;
            throw new InvalidOperationException("on purpose");
        });
        foreach (var component in new[] { first, breaker, second, new RunOnUpdate(_ => Record("last")) })
            World.Add(new SceneObject { Components = [component] });

        AssertRecords("first, breaker, last", () => Frame.Step(0.01f));
        AssertRecords("first, last", () => Frame.Step(0.01f));

        first.Enabled = false;
        first.Enabled = true;
        AssertRecords("last, first", () => Frame.Step(0.01f));
    }

    [Fact]
    public void An_object_destroyed_while_it_is_created_starts_none_of_its_other_components()
    {
        var root = new SceneObject
        {
            Components = [new RunOnCreated(self => self.Destroy()), new Recorder("neighbour")],
            Children = [new SceneObject { Components = [new Recorder("child")] }],
        };

        AssertRecords("", () =>
        {
            World.Add(root);
            Frame.Step(0.01f);
        });
        Assert.Empty(World.GetAll<Component>());
    }

    [Fact]
    public void A_destroyed_object_starts_nothing_added_to_it_and_cannot_be_added_again()
    {
        var root = World.Add(new SceneObject());
        var destroyed = root.Add(new SceneObject());
        destroyed.Destroy();

        var child = new SceneObject { Components = [new Recorder("child")] };
        AssertRecords("", () => Assert.False(destroyed.Add(child).Exists()));
        AssertRecords("", () => destroyed.Add(new Recorder("component")));

        destroyed.SiblingIndex = 0;
        Assert.Empty(root.Children);

        root.Add(destroyed);
        World.Add(destroyed);
        Assert.Equal([root], World.GetAll<SceneObject>());
    }

    [Theory]
    [InlineData("destroys itself")]
    [InlineData("goes last")]
    [InlineData("goes away")]
    public void Siblings_start_even_if_a_child_changes_the_tree_while_it_is_created(string what)
    {
        var changer = new RunOnCreated(self =>
        {
            if (what == "destroys itself") self.Destroy();
            else if (what == "goes last") self.SiblingIndex = int.MaxValue;
            else World.Add(self);
        });
        var root = new SceneObject
        {
            Children =
            [
                new SceneObject { Components = [changer] },
                new SceneObject { Components = [new Recorder("sibling")] },
            ],
        };

        AssertRecords("sibling created, sibling enabled", () => World.Add(root));
    }

    [Fact]
    public void Reparenting_keeps_either_the_world_transform_or_the_local_one()
    {
        var from = World.Add(new SceneObject
        {
            LocalPosition = new(1, 2, 3),
            LocalAngles = new(0, 90, 0),
            LocalScale = new(2),
        });
        var to = World.Add(new SceneObject { LocalPosition = new(-5, 0, 0), LocalAngles = new(30, 0, 0) });
        var child = from.Add(new SceneObject { LocalPosition = new(0, 0, 1) });
        AssertNear(new(3, 2, 3), child.Position);       // the parent's yaw turns +z into +x

        to.Add(child, keepWorldTransform: true);
        AssertNear(new(3, 2, 3), child.Position);
        AssertNear(Vector3.UnitX, child.Forward);
        AssertNear(new(2), child.LocalScale);
        AssertNear(new(3, 2, 3), World.Add(child).LocalPosition);

        from.Add(child);
        AssertNear(new(7, 6, -3), child.Position);      // (3, 2, 3) doubled, yawed right, plus (1, 2, 3)
    }

    [Theory]
    [InlineData(20, -130, 75)]
    [InlineData(-45, 179, -10)]
    [InlineData(90, 30, 0)]
    public void Euler_angles_survive_a_round_trip_through_a_quaternion(float x, float y, float z) =>
        AssertNear(new(x, y, z), Rotations.FromDegrees(x, y, z).ToDegrees(), 0.05f);

    [Fact]
    public void A_look_rotation_faces_its_direction_and_stays_upright()
    {
        var direction = Vector3.Normalize(new(1, 2, -3));
        var rotation = Rotations.LookAlong(direction);
        AssertNear(direction, Vector3.Transform(Vector3.UnitZ, rotation));
        Assert.True(Vector3.Transform(Vector3.UnitY, rotation).Y > 0);
    }

    [Fact]
    public void Searches_go_depth_first_in_sibling_order()
    {
        Recorder a = new("a"), b = new("b"), c = new("c"), d = new("d");
        var root = World.Add(new SceneObject("shop")
        {
            Layer = 9,
            Components = [a],
            Children =
            [
                new SceneObject("shelf")
                {
                    Active = false,
                    Components = [b],
                    Children = [new SceneObject("book") { Components = [c] }],
                },
                new SceneObject("book") { Layer = 6, Components = [d] },
            ],
        });

        Assert.Equal([a, b, c, d], root.GetAll<Recorder>());
        Assert.Equal([a, d], World.GetAll<Recorder>(activeOnly: true));
        Assert.Same(a, c.Object.Parent!.Parent!.GetInParents<Recorder>());
        Assert.Same(b, c.Object.Parent!.GetInParents<Recorder>());
        Assert.Same(c.Object, World.Find("book"));
        Assert.Same(d.Object, World.Find("book", activeOnly: true));
        Assert.Equal([9, 9, 6], new[] { a, c, d }.Select(recorder => recorder.Object.Layer));

        d.Object.SiblingIndex = 0;
        Assert.Equal([a, d, b, c], root.GetAll<Recorder>());
        d.Object.SiblingIndex = int.MaxValue;
        Assert.Equal(1, d.Object.SiblingIndex);
    }

    static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 1e-4f) =>
        Assert.True((expected - actual).Length() < tolerance, $"{actual} instead of {expected}");

    [Fact]
    public void Children_are_sorted_by_descending_weight_and_a_new_one_comes_last_among_equals()
    {
        var shelf = World.Add(new SceneObject { LocalPosition = new(5, 0, 0) });
        foreach (string name in (string[])["3 a", "5", "1", "3 b"])
            shelf.AddSortedChild(new SceneObject(name) { LocalPosition = Vector3.UnitX }, GetWeight);

        Assert.Equal(["5", "3 a", "3 b", "1"], shelf.Children.Select(static child => child.Name));
        Assert.All(shelf.Children, static child => Assert.Equal(Vector3.UnitX, child.Position));

        shelf.Children[0].Name = "2";
        shelf.AddSortedChild(shelf.Children[0], GetWeight);
        Assert.Equal(["3 a", "3 b", "2", "1"], shelf.Children.Select(static child => child.Name));

        shelf.ClearChildren();
        Assert.Empty(shelf.Children);

        static float GetWeight(SceneObject child) => child.Name[0];
    }
}
