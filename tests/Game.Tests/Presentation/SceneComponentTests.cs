using System.Globalization;
using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the components that animate, move and colour the objects of a scene.</summary>
public class SceneComponentTests : GameTest
{
    const string Clips = """
        clip rest 2 loop
        key 0
          armL 3
        """;

    readonly Animator animator = CreateAnimator();
    readonly SceneObject actor;
    string log = "";

    public SceneComponentTests() => actor = World.Add(new SceneObject("actor") { Components = [animator] });

    AnimationLayer Duck => animator.FindLayer("duck")!;

    static Animator CreateAnimator() => new(
        new ClipLibrary([("test.txt", Clips)]),
        new AnimationLayer("body", static (_, _) => "rest"),
        new AnimationLayer("duck", static (animator, _) => animator.GetBool("hides") ? "rest" : "") { Weight = 0 });

    [Fact]
    public void Events_set_the_parameters_of_animators()
    {
        WrittenComponents.Attach<AnimationBoolSetter>(actor, """ "boolName": "hides" """).SetBool(true);
        var incrementer = WrittenComponents.Attach<AnimatorIntIncrementer>(actor, """ "intParameterName": "page" """);
        for (int call = 0; call < 3; call++) incrementer.Advance();
        Assert.Equal((true, 3), (animator.GetBool("hides"), animator.GetFloat("page")));

        var dog = WrittenComponents.Attach<DogController>(actor);
        dog.hovering();
        dog.petting();
        Assert.Equal((true, true), (animator.GetBool("hovering"), animator.GetBool("petting")));
        dog.notHovering();
        dog.pettingFalse();
        Assert.Equal((false, false), (animator.GetBool("hovering"), animator.GetBool("petting")));

        Animator shown = CreateAnimator(), hidden = CreateAnimator();
        actor.Add(new SceneObject { Components = [shown] });
        actor.Add(new SceneObject("hidden") { Active = false, Components = [hidden] });
        WrittenComponents.Attach<SetTriggerInChildren>(actor, """ "TriggerName": "jump" """).SetTriggers();
        Assert.Equal(
            [true, true, false],
            new[] { animator, shown, hidden }.Select(static one => one.ConsumeTrigger("jump")));

        var other = actor.Add(new SceneObject());
        WrittenComponents.Attach<SetTriggerInChildren>(
            other, """ "TriggerName": "jump", "animators": ["hidden"] """).SetTriggers();
        Assert.Equal((false, true), (shown.ConsumeTrigger("jump"), hidden.ConsumeTrigger("jump")));
    }

    [Theory]
    [InlineData("body", 1, 0)]
    [InlineData("duck", 0, 1)]
    [InlineData("swim", 0, 0)]
    public void Only_the_layer_of_a_name_keeps_its_weight(string layer, float body, float duck)
    {
        WrittenComponents.Attach<SetLayerWeightOnEnable>(actor, $""" "layerNameToEnable": "{layer}" """);
        Assert.Equal([body, duck], animator.Layers.Select(static one => one.Weight));
    }

    [Fact]
    public void A_group_does_not_move_in_step()
    {
        var neighbour = CreateAnimator();
        actor.Add(new SceneObject { Components = [neighbour] });
        WrittenComponents.Attach<GenericAnimationOffset>(actor, """ "minOffset": 0.1, "maxOffset": 0.2 """);

        float[] times = [animator.Layers[0].Time, neighbour.Layers[0].Time];
        Assert.All(times, static time => Assert.InRange(time, 0.2f, 0.4f));
        Assert.NotEqual(times[0], times[1]);
    }

    [Fact]
    public void A_seagull_begins_anywhere_in_its_clip_and_varies_what_it_does()
    {
        var seagull = WrittenComponents.Attach<SeagullController>(actor);
        Play(0.01f);
        Assert.InRange(animator.Layers[0].Time, 0.05f, 1.99f);

        var idles = new HashSet<float>();
        for (int call = 0; call < 50; call++)
        {
            seagull.idle();
            idles.Add(animator.GetFloat("Idle"));
        }
        Assert.Equal([0, 1, 2], idles.Order());

        seagull.clicked();
        Assert.True(animator.ConsumeTrigger("Click"));
        Assert.InRange(animator.GetFloat("Meme"), 0.001f, 1);
    }

    [Fact]
    public void Whoever_enters_a_duck_area_ducks_within_its_time_and_stands_up_again()
    {
        actor.Add(new SphereCollider { Radius = 0.1f });
        WrittenComponents.Attach<DuckOnCollision>(actor, """ "layer": "duck" """);
        AddArea(tag: "DuckArea", x: 5);
        AddArea(tag: "Meadow", x: 10);

        MoveTo(10, seconds: 1.5f);
        Assert.Equal(0, Duck.Weight);
        MoveTo(5, seconds: 0.6f);
        Assert.Equal(0.35f, Duck.Weight, 0.02f);

        Clock.Scale = 0;
        Play(1);
        Assert.Equal(0.35f, Duck.Weight, 0.02f);
        Clock.Scale = 1;
        Play(0.7f);
        Assert.Equal(0.7f, Duck.Weight);
        MoveTo(0, seconds: 0.9f);
        Assert.Equal(0, Duck.Weight);

        void MoveTo(float x, float seconds)
        {
            actor.Position = new(x, 0, 0);
            Play(seconds);
        }
    }

    [Fact]
    public void Somebody_can_duck_below_one_thing_alone()
    {
        actor.Add(new SphereCollider { Radius = 0.1f });
        AddArea(tag: "DuckArea", x: 0);
        var arch = actor.Add(new SceneObject("arch") { Components = [new BoxCollider { IsTrigger = true }] });
        arch.Position = new(5, 0, 0);
        WrittenComponents.Attach<DuckOnCollision>(
            actor, """ "layer": "duck", "area": "arch", "toDuckDuration": 0.1 """);
        Play(0.2f);
        Assert.Equal(0, Duck.Weight);
        arch.Position = default;
        Play(0.2f);
        Assert.Equal(0.7f, Duck.Weight);
    }

    [Theory]
    [InlineData(0, 0.5f)]
    [InlineData(45, 0.854f)]
    [InlineData(-45, 0.146f)]
    public void A_layer_is_blended_in_by_the_slope_of_the_floor(float degreesUp, float expected)
    {
        World.Add(new SceneObject
        {
            Layer = FloorRaycaster.FloorLayer,
            LocalRotation = Rotations.FromDegrees(-degreesUp, 0, 0),
            Components = [new BoxCollider { Size = new(10, 0.01f, 10) }],
        });
        WrittenComponents.Attach<SetAnimationLayerOnSlope>(actor, """
            "layer": "duck", "smoothing": 100, "layerWeightPerTiltAnimationCurve": [[-1, 0], [1, 1]]
            """);
        Play(0.3f);
        Assert.Equal(expected, Duck.Weight, 0.01f);
    }

    [Fact]
    public void Clips_that_begin_and_end_raise_events()
    {
        var body = new AnimationLayer("body", static (animator, _) => animator.GetBool("sits") ? "sit" : "");
        var sitter = new Animator(ModelLibrary.Clips, body);
        var bench = World.Add(new SceneObject { Components = [sitter, new DebugLogger()] });
        WrittenComponents.Attach<StateReciever>(bench, """
            "callbacks": [{ "_tag": "sit", "_event": "DebugLogger.Print down" },
                          { "_tag": "sit", "state": "Exit", "_event": "DebugLogger.Print up" }]
            """);
        log = CaptureLog(() =>
        {
            foreach (bool sits in (bool[])[true, false, true])
            {
                sitter.Set("sits", sits);
                Play(0.05f);
            }
        });
        Assert.Equal("down\nup\ndown", log);
    }

    [Fact]
    public void A_walker_is_as_fast_as_its_clips()
    {
        PathFollower follower = new(), cart = new();
        animator.Speed = 2;
        actor.Add(follower);
        WrittenComponents.Attach<SetSpeedBasedOnAnimation>(actor).Speed(1.5f);
        Assert.Equal(3, follower.Speed);

        var street = World.Add(new SceneObject { Components = [cart] });
        WrittenComponents.Attach<SetSpeedBasedOnAnimation>(street).Speed(1.5f);
        Assert.Equal(1.5f, cart.Speed);
    }

    [Fact]
    public void A_bag_hangs_at_its_carrier_and_turns_some_steps_later()
    {
        var bag = new SceneObject();
        World.Add(new SceneObject { Children = [bag, actor] });
        WrittenComponents.Attach<Bag>(bag, """ "positionTarget": "actor", "samples": 15 """);
        Walk(Vector3.UnitX, steps: 30);
        Walk(Vector3.UnitZ, steps: 10);
        Assert.Equal(1, bag.Forward.X, 0.001f);
        Walk(Vector3.UnitZ, steps: 10);
        Assert.Equal(1, bag.Forward.Z, 0.001f);
        Assert.Equal(actor.Position, bag.Position);

        void Walk(Vector3 direction, int steps)
        {
            for (int step = 0; step < steps; step++)
            {
                actor.Position += direction;
                Frame.Step(Clock.FixedTimestep);
            }
        }
    }

    [Fact]
    public void Each_call_of_a_delayed_event_waits_on_its_own()
    {
        var delayed = WrittenComponents.Attach<RandomDelayEvent>(actor, """ "minDelay": 1, "maxDelay": 1 """);
        delayed.onRandomDelayComplete += () => log += "!";
        delayed.TriggerEventWithRandomDelay();
        Play(0.5f);
        delayed.TriggerEventWithRandomDelay();
        Play(0.6f);
        Assert.Equal("!", log);
        Play(0.5f);
        Assert.Equal("!!", log);
    }

    [Fact]
    public void A_trigger_volume_counts_the_visitors_inside()
    {
        var shed = World.Add(new SceneObject());
        WrittenComponents.Attach<BoxCollider>(shed, """ "IsTrigger": true """);
        var receiver = WrittenComponents.Attach<VisitorEntryEventReceiver>(shed);
        receiver.onVistorEnter += () => log += "in ";
        receiver.onVisitorExit += () => log += "out ";
        receiver.onFirstVistorEnter += () => log += "first ";
        receiver.onLastVisitorExit += () => log += "last ";

        World.Add(new SceneObject("dog") { Components = [new SphereCollider()] });
        Collider[] visitors = [new SphereCollider(), new SphereCollider()];
        foreach (var visitor in visitors)
        {
            World.Add(new SceneObject { Components = [new Visitor { Enabled = false }, visitor] });
            Play(0.05f);
        }
        foreach (var visitor in visitors)
        {
            log += "| ";
            visitor.Object.Position = new(9, 0, 0);
            Play(0.05f);
        }
        Assert.Equal("in first in | out | out last ", log);
    }

    [Fact]
    public void As_many_shells_are_shown_as_a_challenge_has_progressed()
    {
        DeclaredVariables.InScripts = new Dictionary<string, object> { ["Shells"] = 0 };
        GameState.SetInt("Shells", 1);
        SceneObject[] shells = [new("shell"), new("shell"), new("shell"), new("shell")];
        foreach (var shell in shells) actor.Add(shell);
        var beach = WrittenComponents.Attach<SeashellCollectionManager>(
            actor, """ "challenge": "challenge_Test", "seashells": ["shell"] """, """
            { "kind": "Challenge", "name": "challenge_Test", "title": "", "journalPageName": "", "completedStamp": "wren",
              "challengeProgressProvider": { "kind": "GameStateIntProgress", "valueName": "Shells", "total": 5 } },
            """);
        beach.challenge.SetActive();
        Assert.Equal([true, false, false, false], shells.Select(static shell => shell.Active));
        GameState.SetInt("Shells", 3);
        Assert.Equal([true, true, true, false], shells.Select(static shell => shell.Active));
    }

    [Theory]
    [InlineData(false, false, 0, 0)]
    [InlineData(true, false, 30, 30)]
    [InlineData(false, true, 30, 60)]
    public void A_flat_object_faces_the_viewer(bool onStart, bool onUpdate, float first, float later)
    {
        const float roll = 10;
        var camera = World.Add(new SceneObject { Components = [new Camera(), new MainCamera()] });
        var (board, figure) = (World.Add(new SceneObject()), World.Add(new SceneObject()));
        string times = $"""
            "onStart": {(onStart ? "true" : "false")}, "onUpdate": {(onUpdate ? "true" : "false")}
            """;
        WrittenComponents.Attach<AlignWithMainCamera>(board, times);
        WrittenComponents.Attach<LookAtCameraOnStart>(figure, times);
        foreach (var (turn, expected) in new[] { (30, first), (60, later) })
        {
            camera.Rotation = Rotations.FromDegrees(0, turn, roll);
            Play(0.05f);
            AssertTurned(board, expected, expected == 0 ? 0 : roll);
            AssertTurned(figure, expected, 0);
        }

        static void AssertTurned(SceneObject turned, float yaw, float roll) =>
            Assert.Equal(0, Vector3.Distance(new(0, yaw, roll), turned.Rotation.ToDegrees()), 0.01f);
    }

    [Theory]
    [InlineData(0.5f, 1)]
    [InlineData(1.1f, 0)]
    public void A_puff_rises_only_where_the_player_sees_it(float x, int expected)
    {
        var camera = new Camera();
        World.Add(new SceneObject { Components = [camera, new MainCamera()] });
        var poof = WrittenComponents.Attach<ColorPoof>(
            actor, """ "poofTemplate": { "kind": "ParticleEmitter", "BurstCount": 1, "Duration": 0.1 } """);

        var position = camera.FromViewport(new(x, 0.5f, 5));
        poof.Poof(position);
        Assert.Equal(expected, actor.Children.Count);
        Assert.All(actor.Children, puff => Assert.Equal(0, Vector3.Distance(position, puff.Position), 0.001f));
        Play(1.5f);
        Assert.Empty(actor.Children);
    }

    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(0.5f, 45, 180)]
    [InlineData(0.75f, 67.5f, 270)]
    [InlineData(1, 90, 360)]
    public void An_object_turns_or_moves_with_the_time_of_day(float time, float shortWay, float allTheWay)
    {
        const string Even = """ "interpolation": [[0, 0], [1, 1]] """;
        var (shade, hand) = (World.Add(new SceneObject()), World.Add(new SceneObject()));
        WrittenComponents.Attach<RotateOverDay>(shade, $""" "endPos": [0, 90, 0], {Even} """);
        WrittenComponents.Attach<RotateOverDayUnclamped>(hand, $""" "endEuler": [0, 360, 0], {Even} """);
        var ferry = World.Add(new SceneObject { LocalPosition = new(3, 0, 0) });
        WrittenComponents.Attach<MoveOverDay>(ferry, """ "motion": "crossing" """, """
            { "kind": "PieceMotion", "name": "crossing", "atX": [[0, 0], [1, 8]] },
            """);
        LightGradients.IndoorMood = ModelLibrary.Moods.CreateMood("noon");
        new LightGradients { moods = [] }.Apply(time);
        Play(0.01f);
        AssertTurned(shortWay, shade);
        AssertTurned(allTheWay, hand);
        Assert.Equal(3 + 8 * time, ferry.LocalPosition.X, 0.001f);

        static void AssertTurned(float degrees, SceneObject turned)
        {
            var expected = Rotations.FromDegrees(0, degrees, 0).Rotate(Vector3.UnitZ);
            Assert.Equal(0, Vector3.Distance(expected, turned.Forward), 0.001f);
        }
    }

    [Fact]
    public void The_poses_of_morning_and_night_can_be_taken_from_the_object()
    {
        var shade = new RotateOverDay();
        var hand = new RotateOverDayUnclamped();
        var sundial = World.Add(new SceneObject { LocalAngles = new(0, 20, 0), Components = [shade] });
        var clock = World.Add(new SceneObject { LocalAngles = new(0, 20, 0), Components = [hand] });
        shade.SetStart();
        hand.SetStart();
        sundial.LocalAngles = clock.LocalAngles = new(0, 80, 0);
        shade.SetEnd();
        hand.SetEnd();

        LightGradients.IndoorMood = ModelLibrary.Moods.CreateMood("noon");
        new LightGradients { moods = [] }.Apply(0.5f);
        Play(0.01f);
        Assert.Equal(50, sundial.LocalAngles.Y, 0.01f);
        Assert.Equal(50, clock.LocalAngles.Y, 0.01f);
    }

    [Theory]
    [InlineData(0.5f, 60, 0.5f)]
    [InlineData(0.5f, 30, 0.75f)]
    [InlineData(0, 30, 0)]
    [InlineData(1, 30, 1)]
    public void A_walker_rises_smoothly_at_any_frame_rate(float blend, int framesPerSecond, float height)
    {
        var smoothing = WrittenComponents.Attach<VerticalSmoothingModule>(
            actor, string.Create(CultureInfo.InvariantCulture, $""" "blendFactor": {blend} """));
        Frame.Step(1f / framesPerSecond);
        smoothing.AdjustPosition(default);
        Assert.Equal(height, smoothing.AdjustPosition(Vector3.UnitY).Y, 0.001f);
    }

    [Fact]
    public void Particles_follow_a_colour_and_a_curve()
    {
        var emitter = new ParticleEmitter { Colours = ("#111111", "#222222") };
        var shade = new HSLOffset { enabled = true, luminosityOffset = -0.2f };
        var isPainted = new ScriptableToggle();
        actor.Add(emitter);
        var setter = WrittenComponents.Attach<ParticleSystemEmissionsColorSetter>(actor, """
            "Enabled": false, "dynamicColor": "#000000", "minColorOffset": { "enabled": true, "luminosityOffset": -0.2 }
            """);
        setter.dynamicColor = new ConditionalColor { conditional = isPainted, trueColor = "#C8553D" };
        setter.Enabled = true;
        Assert.Equal(("#111111", "#222222"), emitter.Colours);
        isPainted.SetState(true);
        Play(0.01f);
        Assert.Equal((shade.HSVAdjustColor("#C8553D"), "#C8553D"), emitter.Colours);

        WrittenComponents.Attach<SetParticleEffectProperty>(
            actor, """ "_emissionsCurve": [[0, 2], [1, 10]] """).UpdateEmissions(0.5f);
        Assert.Equal(6, emitter.Rate);
    }

    [Fact]
    public void An_element_returns_to_its_place_and_moves_from_there_whenever_it_appears()
    {
        var card = new UIObject { Offset = new(10, 0) };
        var tweens = new TweenAnimation();
        tweens.Factories["slide"] = () =>
        {
            float start = card.Offset.X;
            return new(card, 1, progress => card.Offset = new(start + progress * 100, 0)) { Ease = Easing.Linear };
        };
        card.Add(new TweenAnimation());         // other motions, which another file has given to the element
        card.Add(tweens);
        World.Add(new Canvas { Children = [card] });
        WrittenComponents.Attach<ResetAnimatedPosition>(card, """ "anims": ["slide"] """);

        for (int visit = 0; visit < 2; visit++)
        {
            Play(0.5f);
            Assert.Equal(60, card.Offset.X, 2f);
            card.Active = false;
            Assert.Equal(10, card.Offset.X);
            card.Active = true;
        }
    }

    [Fact]
    public void An_object_that_is_removed_still_makes_its_last_call()
    {
        actor.Add(new DebugLogger());
        WrittenComponents.Attach<EnableDisableListener>(actor, """ "onDisable": "DebugLogger.Print gone" """);
        Assert.Equal("gone", CaptureLog(actor.Destroy));
    }

    [Fact]
    public void An_object_that_appears_raises_its_event_and_plays_its_tweens_from_the_beginning()
    {
        float progress = 0;
        var tweens = new TweenAnimation();
        tweens.Factories["glow"] = () => Tween.Run(tweens, 1, amount => progress = amount, Easing.Linear);
        var listener = new EnableDisableListener();
        listener.onEnable += () => log += "on ";
        listener.onDisable += () => log += "off ";
        var lantern = World.Add(new SceneObject
        {
            Components = [tweens, listener],
        });
        WrittenComponents.Attach<RestartAnimationOnEnable>(lantern, """ "UIAnimations": ["glow", "missing"] """);

        Play(0.8f);
        Assert.Equal(0.8f, progress, 0.03f);
        lantern.Active = false;
        lantern.Active = true;
        Play(0.3f);
        Assert.Equal(0.3f, progress, 0.03f);
        Assert.Equal("on off on ", log);
    }

    [Fact]
    public void Birds_in_the_background_fly_again_and_again_in_another_formation()
    {
        var bird = new SceneObject { Components = [CreateAnimator()] };
        var sky = World.Add(new SceneObject { Children = [bird], Components = [new TweenAnimation()] });
        WrittenComponents.Attach<AnimationOffset>(bird, """ "minOffset": 1, "maxOffset": 2 """);
        var flock = WrittenComponents.Attach<BackgroundSeagullController>(sky, """ "path": "flight" """);
        flock.tweens.Factories["flight"] = () => new(bird, 1, static _ => { })
        {
            OnStart = () => log += "f",
            OnDone = flock.Restart,
        };

        Play(0.05f);
        float firstX = bird.LocalPosition.X;
        Assert.InRange(firstX, 1, 4);
        Assert.InRange(bird.Get<Animator>()!.Layers[0].CycleOffset, 0.001f, 0.2f);
        for (int second = 0; second < 7; second++) Frame.Step(1);
        Assert.Equal("", log);
        for (int second = 0; second < 35; second++) Frame.Step(1);
        Assert.StartsWith("f", log);
        Assert.True(bird.LocalPosition.X >= firstX + 1);
        for (int second = 0; second < 45; second++) Frame.Step(1);
        Assert.StartsWith("ff", log);
    }

    [Fact]
    public void A_camera_begins_a_scene_and_steps_back_even_while_the_game_is_paused()
    {
        var rig = new CameraRig();
        var view = World.Add(new SceneObject { Components = [rig, new CutsceneCamera { cameraName = "view" }] });
        WrittenComponents.Attach<SetCameraPriorityOnStart>(view);
        Clock.Scale = 0;
        Play(1.9f);
        Assert.Equal(10, rig.Priority);
        Play(0.2f);
        Assert.Equal(-10, rig.Priority);
    }

    [Fact]
    public void A_page_that_opens_shows_what_its_conditions_say()
    {
        var memory = new UIObject { Components = [new ConditionalObject(new() { condition = false })] };
        var page = World.Add(new Canvas()).Add(new UIObject { Children = [memory] });
        WrittenComponents.Attach<MemoryGrit>(page);
        page.Active = false;
        memory.Active = true;
        page.Active = true;
        Assert.False(memory.Active);
    }

    static void AddArea(string tag, float x) => World.Add(new SceneObject
    {
        Tag = tag, LocalPosition = new(x, 0, 0), Components = [new BoxCollider { IsTrigger = true }],
    });
}
