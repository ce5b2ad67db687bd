using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the path follower, its movement modules and the controller of walking props.</summary>
public class PathFollowerTests : GameTest
{
    readonly WalkPath path = CreatePath(new(0, 0, 0), new(10, 0, 0));
    readonly SceneObject scene;

    public PathFollowerTests() =>
        scene = World.Add(new SceneObject { Children = [new("way") { Components = [path] }] });

    [Theory]
    [InlineData(FollowBehaviour.EventOnEnd, 3, 6, 1)]
    [InlineData(FollowBehaviour.EventOnEnd, 6, 10, 1)]
    [InlineData(FollowBehaviour.Loop, 5.5f, 10, 0)]             // half way through the turn
    [InlineData(FollowBehaviour.Loop, 8, 6, -1)]
    [InlineData(FollowBehaviour.Loop, 12, 2, 1)]                // the turn at the start takes no time
    public void A_prop_is_where_its_speed_has_taken_it(FollowBehaviour behaviour, float seconds, float x, float facing)
    {
        var walker = AddWalker(behaviour).Object;
        Play(seconds);
        Assert.Equal(x, walker.Position.X, 0.1f);
        Assert.Equal(facing, -walker.Forward.X, 0.1f);          // the front of a model is behind its forward axis
    }

    [Fact]
    public void At_the_end_of_its_path_a_prop_is_destroyed_or_raises_its_event()
    {
        var destroyed = AddWalker(FollowBehaviour.DestroyOnEnd);
        int events = 0;
        var controller = AddWalker().Object.Get<GenericPathFollowerController>()!;
        controller.onEndOfPath += () => events++;

        Play(4.9f);
        Assert.Equal((false, 0), (destroyed.IsDestroyed, events));
        Play(0.2f);
        Assert.True(destroyed.IsDestroyed);
        Assert.InRange(events, 8, 12);

        controller.Enabled = false;
        controller.Enabled = true;              // sets out again
        Play(1);
        Assert.Equal(2, controller.Object.Position.X, 0.1f);
    }

    [Theory]
    [InlineData(true, 5, 0.5f)]
    [InlineData(true, 3, 1.25f)]
    [InlineData(false, 3, 1.5f)]
    [InlineData(false, 8.5f, 2)]
    public void A_speed_zone_fades_from_its_core_to_its_edge(bool overrides, float x, float speed)
    {
        var softZone = new BoxCollider { IsTrigger = true, Size = new(6) };
        var core = new SceneObject("core") { Components = [new BoxCollider { IsTrigger = true, Size = new(2) }] };
        var zone = World.Add(new SceneObject { LocalPosition = new(5, 0, 0), Components = [softZone], Children = [core] });
        WrittenComponents.Attach<BoostArea>(zone, $"""
            "speedModifier": 0.5, "overrideSpeed": {(overrides ? "true" : "false")}, "deadZone": "core"
            """);
        var follower = AddWalker();
        WrittenComponents.Attach<BoostModule>(follower.Object);

        while (follower.DistanceTraveled < x) Play(0.01f);
        Assert.Equal(speed, follower.CurrentSpeed, 0.02f);
    }

    [Fact]
    public void A_module_acts_until_it_is_removed()
    {
        var halfSpeed = new BoostModule();
        halfSpeed.SetBoost(new() { softZone = new BoxCollider(), speedModifier = 0.5f });
        var follower = AddWalker(FollowBehaviour.EventOnEnd, halfSpeed);
        Play(1);
        Assert.Equal((0.5f, 1), (follower.CurrentSpeedPercent, MathF.Round(follower.DistanceTraveled, 1)));

        follower.RemoveModule(halfSpeed);
        follower.SetToStart();
        Assert.Equal((1, Vector3.Zero), (follower.CurrentSpeedPercent, follower.Object.Position));
    }

    [Fact]
    public void A_walker_who_queues_stays_behind_a_slower_one()
    {
        var slow = AddInQueue();
        slow.SetSpeed(0.5f);
        Play(4);
        var fast = AddInQueue();
        Play(8);
        Assert.InRange(slow.DistanceTraveled - fast.DistanceTraveled, 0.6f, 1.2f);

        PathFollower AddInQueue()
        {
            var follower = AddWalker();
            WrittenComponents.Attach<QueueModule>(
                follower.Object, """ "speedOverDistanceCurve": [[0.6, 0], [1.3, 1]] """);
            return follower;
        }
    }

    [Fact]
    public void Modules_put_a_walker_on_a_ramp_and_tilt_it_with_the_slope()
    {
        var ramp = new BoxCollider { Size = new(40, 0.001f, 4) };
        World.Add(new SceneObject { LocalAngles = new(0, 0, 10), Components = [ramp] });
        ramp.Object.Layer = FloorRaycaster.FloorLayer;
        var walker = AddWalker().Object;
        WrittenComponents.Attach<OffsetModule>(walker, """ "offset": [0, 0, 1] """);
        WrittenComponents.Attach<FloorFollowerModule>(walker);
        WrittenComponents.Attach<TiltBasedOnFloorModule>(walker);

        Play(2);
        float angle = float.DegreesToRadians(10);
        Assert.Equal(walker.Position.X * MathF.Tan(angle), walker.Position.Y, 0.01f);
        Assert.Equal(1, walker.Position.Z, 0.001f);
        Assert.Equal(MathF.Sin(angle), -walker.Forward.Y, 0.01f);
    }

    [Fact]
    public void The_animator_hears_of_large_changes_of_speed_and_of_every_stop()
    {
        var character = new AnimatedCharacter { animator = new(ModelLibrary.Clips) };
        var module = new AnimatorSpeedModule(character, new());
        module.Speed(2);

        foreach (var (speed, sent) in new[] { (2f, 1f), (2.08f, 1), (0.06f, 0.03f), (0, 0) })
        {
            module.AdjustSpeed(speed);
            Assert.Equal(sent, character.animator.GetFloat(AnimatorSpeedModule.WalkSpeedParameter));
        }
    }

    [Fact]
    public void A_transition_walks_over_to_the_path_and_ends_facing_along_it()
    {
        var follower = new PathFollower();
        var walker = World.Add(new SceneObject { LocalPosition = new(0, 0, 2), Components = [follower] });
        follower.SetPath(path);
        bool isDone = false;
        follower.TransitionToPath(() => isDone = true);

        Play(1);
        Assert.True(follower.InTransition);
        Assert.Equal(1, walker.Position.Z, 0.03f);
        Assert.Equal(-1, walker.Forward.Z, 0.03f);

        Play(1.1f);
        Assert.Equal((true, false, Vector3.Zero), (isDone, follower.InTransition, walker.Position));
        Assert.Equal(1, walker.Forward.X, 0.01f);
    }

    // The view is 10 m wide where the path crosses it.
    [Theory]
    [InlineData(-20, 0, -7)]
    [InlineData(20, 0, 7)]
    [InlineData(-3, 0, -3)]
    public void A_walker_jumps_to_the_last_point_well_outside_the_view(float from, float to, float x)
    {
        var camera = new Camera { OrthographicHalfHeight = 5.5f * Screen.Size.Y / Screen.Size.X };
        World.Add(new SceneObject { LocalPosition = new(0, 0, -10), Components = [camera, new MainCamera()] });
        var follower = new PathFollower();
        World.Add(new SceneObject { Components = [follower] });

        var wayIn = CreatePath(new(from, 0, 0), new(to, 0, 0));
        World.Add(new SceneObject { Components = [wayIn] });
        follower.SetPath(wayIn);
        follower.JumpToJustUnseen();
        follower.FollowPath();
        Assert.Equal(x, follower.Object.Position.X, 0.01f);
    }

    [Fact]
    public void A_prop_lets_taps_through_while_a_recommendation_button_is_behind_it()
    {
        World.Add(new SceneObject { Components = [new Camera(), new MainCamera()] });
        var shape = new SphereCollider();
        var disabler = new WeatherVaneColliderDisabler { collider = [shape], layerMask = CollisionWorld.AllLayers };
        World.Add(new SceneObject { LocalPosition = new(0, 0, 5), Components = [shape, disabler] });
        var button = World.Add(new SceneObject("Recommendation Button 2") { Components = [new BoxCollider()] });

        button.LocalPosition = new(0, 0, 9);
        Play(0.02f);
        Assert.False(shape.Enabled);

        button.LocalPosition = new(3, 0, 9);
        Play(0.02f);
        Assert.True(shape.Enabled);
    }

    static WalkPath CreatePath(params Vector3[] waypoints) => new() { Points = BezierPath.GetPointsThrough(waypoints) };

    PathFollower AddWalker(FollowBehaviour behaviour = FollowBehaviour.EventOnEnd, params PathFollowerModule[] modules)
    {
        var body = new CapsuleCollider { Radius = 0.2f, Centre = Vector3.UnitY };
        var walker = scene.Add(new SceneObject { Components = [body, .. modules] });
        WrittenComponents.Attach<GenericPathFollowerController>(walker, $"""
            "pathToFollow": "way", "speed": 2, "followBehaviour": "{behaviour}"
            """);
        return walker.Get<PathFollower>()!;
    }
}
