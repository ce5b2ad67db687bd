using System.Numerics;
using Engine;
using Framework;
using Xunit;
using static Game.TransitionType;

namespace Game.Tests;

/// <summary>Tests named scripted sequences: who plays, in which order, and when a trigger ends.</summary>
public sealed class EmoteTests : IDisposable
{
    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
    readonly List<string> log = [];

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_trigger_plays_every_actor_of_the_name_and_lasts_until_the_slowest_is_done()
    {
        AddActor(Together(Say("first"), Wait(1), SayAtEnd("first ends")));
        AddActor(Together(Say("second"), Wait(2), SayAtEnd("second ends")));

        EmoteManager.TriggerEmoteInstant("Cat_Wave");
        EmoteManager.TriggerEmoteInstant("Cat_Wave");       // only waits for the first trigger
        game.Play(1.5f);
        Assert.Equal(["second", "first"], log);
        Assert.True(EmoteManager.IsEmoteActive("Cat_Wave"));

        game.Play(0.6f);
        Assert.Equal(["second", "first", "first ends", "second ends"], log);
        Assert.False(EmoteManager.IsEmoteActive("Cat_Wave"));
    }

    [Theory]
    [InlineData(CompletionCombination.Any, 1)]
    [InlineData(CompletionCombination.All, 3)]
    public void A_group_ends_with_its_first_or_its_last_wait(CompletionCombination combination, float seconds)
    {
        AddActor(new EmoteMemberCollection { _emoteMembers = [Wait(1), Wait(3)], combination = combination });
        Assert.InRange(MeasurePlayback(), seconds, seconds + 0.1f);
    }

    [Fact]
    public void A_sequence_plays_its_members_in_turn_and_a_delay_holds_its_member_back()
    {
        var late = new DelayedEmote { minDelay = 1, maxDelay = 1, emoteMember = Together(Say("late"), Wait(1)) };
        AddActor(new SequenceEmote { _emoteMembersInOrder = [Say("a"), SayAtEnd("b"), Wait(1), late, Say("c")] });

        Assert.InRange(MeasurePlayback(), 3, 3.2f);
        Assert.Equal(["a", "b", "late", "c"], log);

        Assert.InRange(MeasurePlayback(), 3, 3.2f);
        Assert.Equal(8, log.Count);
    }

    [Fact]
    public void A_sequence_that_is_stopped_starts_nothing_more_and_can_be_played_again()
    {
        AddActor(new SequenceEmote { _emoteMembersInOrder = [Say("a"), Wait(1), Say("b")] });
        EmoteManager.TriggerEmoteInstant("Cat_Wave");
        game.Play(0.5f);
        EmoteManager.StopEmote("Cat_Wave");
        game.Play(1);
        Assert.Equal(["a"], log);

        Assert.InRange(MeasurePlayback(), 1, 1.1f);
        Assert.Equal(["a", "a", "b"], log);
    }

    [Fact]
    public void An_actor_that_is_destroyed_while_playing_undoes_its_toggle_and_frees_the_name()
    {
        var toggle = new ScriptableToggle();
        var never = new ConditionCompletionYielder { conditional = (Condition)false };
        var actor = AddActor(Together(new ToggleTrueWhileEmote { toggle = toggle }, never));
        EmoteManager.TriggerEmoteInstant("Cat_Wave");
        Assert.True(toggle.on);

        actor.Destroy();
        game.Play(0.1f);
        Assert.False(toggle.on);
        Assert.False(EmoteManager.IsEmoteActive("Cat_Wave"));
    }

    [Fact]
    public void A_conditional_emoter_plays_each_time_its_condition_becomes_true()
    {
        AddActor(Say("played"));
        var emoter = WrittenComponents.Attach<ConditionalEmoter>(
            World.Add(new SceneObject()),
            """
            "conditional": { "kind": "ScriptableToggleCondition", "scriptableToggle": "toggle_Noon" },
            "emoteName": "Cat_Wave"
            """,
            assets: """{ "kind": "ScriptableToggle", "name": "toggle_Noon" },""");
        var toggle = ((ScriptableToggleCondition)emoter.conditional.condition).scriptableToggle;

        foreach (bool state in (bool[])[true, false, true])
        {
            toggle.SetState(state);
            game.Play(0.1f);
        }

        Assert.Equal(["played", "played"], log);
    }

    [Fact]
    public void Somebody_makes_the_gesture_that_content_has_written_for_them()
    {
        var pim = World.Add(new Person("pim", ModelLibrary.Moods.CreateMood("noon")) { Name = "Cat" });
        WrittenComponents.Attach<EmoteActor>(pim, """
            "emotes": [ { "name": "Wave", "emoteMember": { "kind": "AnimatorEmoteActionTrigger", "name": "shrug" } } ]
            """);

        float seconds = MeasurePlayback(() => Assert.Equal("shrug", pim.Animator.FindLayer("Standing")!.State));
        Assert.InRange(seconds, ModelLibrary.Clips["shrug"].Seconds, ModelLibrary.Clips["shrug"].Seconds + 0.1f);
    }

    [Fact]
    public void A_move_follows_a_destination_that_moves_meanwhile()
    {
        var ball = World.Add(new SceneObject("Ball"));
        var goal = World.Add(new SceneObject { LocalPosition = new(10, 0, 0) });
        AddActor(new LerpToTransformEmote
        {
            movingObjectTransform = new ProvideTransformByName { transformName = "Ball" },
            destinationTransform = new ProvideTransformByReference { transform = goal },
        });

        EmoteManager.TriggerEmoteInstant("Cat_Wave");
        game.Play(0.5f);
        Assert.InRange(ball.Position.X, 4.8f, 5.3f);

        goal.Position = new(0, 4, 0);
        game.Play(0.6f);
        Assert.Equal(new Vector3(0, 4, 0), ball.Position);
    }

    [Theory]
    [InlineData("Standing", true)]
    [InlineData("no such layer", false)]
    public void An_animation_is_awaited_only_if_its_state_exists(string layerName, bool isAwaited)
    {
        var layer = new AnimationLayer("Standing", static (animator, layer) =>
            animator.ConsumeTrigger("Shrug") || layer is { State: "shrug", HasEnded: false } ? "shrug" : "");
        var action = new AnimatorEmoteActionTrigger { name = "Shrug", stateName = "shrug", layerName = layerName };
        AddActor(action, new Animator(ModelLibrary.Clips, layer));

        float expected = isAwaited ? ModelLibrary.Clips["shrug"].Seconds : 0;
        Assert.InRange(MeasurePlayback(), expected, expected + 0.1f);
    }

    [Fact]
    public void A_timeline_fires_its_clips_in_order_of_time_and_can_run_while_the_game_is_paused()
    {
        var timeline = new Timeline { clips = [Fire("late", start: 1), Fire("early", start: 0.2f)] };
        var director = new TimelineDirector { Timeline = timeline };
        AddActor(Together(new SetUnscaledTimeForEmote(), new TimelineEmoteAction()), director);
        Clock.Scale = 0;

        Assert.InRange(MeasurePlayback(), 1.5f, 1.6f);
        Assert.Equal(["early", "late"], log);
        Assert.True(director.UsesScaledTime);

        EventPlayableAsset Fire(string word, float start)
        {
            var fired = new ScriptableEvent();
            fired.AddListener(() => log.Add(word));
            return new() { eventToTrigger = fired, start = start };
        }
    }

    [Fact]
    public void An_object_without_a_director_plays_its_timeline_on_the_first_layer_of_the_scene()
    {
        var director = new TimelineDirector();
        World.Add(new SceneObject { Components = [director, new TimeLineManager { timelineTracks = [director] }] });
        var timeline = new Timeline { clips = [new EventPlayableAsset { duration = 1 }] };
        AddActor(new TimelineEmoteAction { timelineAsset = timeline });
        game.Play(0.1f);

        Assert.InRange(MeasurePlayback(), 1, 1.1f);
    }

    [Fact]
    public void A_motion_is_over_although_others_of_the_object_go_on_for_ever()
    {
        var turning = new TweenAnimation();
        turning.Factories["turn"] = () => new(turning, 1, static _ => { }) { Loops = Tween.Forever };
        var nodding = new TweenAnimation();
        nodding.Factories["turn"] = turning.Factories["turn"];
        nodding.Factories["nod"] = () => new(nodding, 1, static _ => { });
        var nod = new TweenEmoteAction { id = "nod" };
        AddActor(nod, turning, nodding);
        turning.Play("turn");
        nodding.Play("turn");

        Assert.InRange(MeasurePlayback(), 1, 1.1f);
        Assert.False(turning.Get("turn")!.IsDone || nodding.Get("turn")!.IsDone);

        turning.Factories["nod"] = turning.Factories["turn"];
        nod.tweenAnimation = nodding;
        Assert.InRange(MeasurePlayback(), 1, 1.1f);
    }

    [Theory]
    [InlineData(false, 4)]
    [InlineData(true, 0)]
    public void A_prepared_move_takes_as_long_as_its_speed_says(bool from, float endX)
    {
        var point = World.Add(new SceneObject { LocalPosition = new(4, 0, 0) });
        var move = new MoveToOrFromPosition { point = point, playIndependently = false, moveSpeed = 2, from = from };
        var actor = AddActor(new MoveToFromEmote(), move);

        Assert.InRange(MeasurePlayback(), 2, 2.1f);
        Assert.Equal(endX, actor.Position.X);
    }

    [Fact]
    public void A_move_from_a_position_that_starts_again_on_its_way_still_ends_where_the_object_belongs()
    {
        var actor = new SceneObject();
        World.Add(new SceneObject { Children = [actor, new("door") { LocalPosition = new(4, 0, 0) }] });
        var move = WrittenComponents.Attach<MoveToOrFromPosition>(actor, """
            "point": "door", "playIndependently": false, "moveSpeed": 4, "from": true
            """);

        move.Drive();
        game.Play(0.5f);
        move.Drive();
        game.Play(1.1f);
        Assert.Equal(Vector3.Zero, actor.Position);
    }

    [Theory]
    [InlineData(ToCutsceneCamera, ToGameplay)]
    [InlineData(CutToCutsceneCamera, CutToGameplay)]
    public void The_view_goes_to_a_cutscene_camera_and_comes_back_to_the_players(TransitionType to, TransitionType back)
    {
        game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).GoTo("MarketSquare");
        var playersView = MainCamera.transform!.Position;
        var closeUp = World.Add(new SceneObject
        {
            LocalPosition = new(0, 2, -6),
            Components = [new CameraRig(), new CutsceneCamera { cameraName = "Cat" }],
        });
        var change = new SetCutsceneCameraEmote { cameraName = "this", style = CameraBlendStyle.Linear, duration = 1 };
        AddActor(change);

        foreach (var (transition, expected) in new[] { (to, closeUp.Position), (back, playersView) })
        {
            change.transitionType = transition;
            MeasurePlayback();
            game.Play(0.1f);
            Assert.InRange(Vector3.Distance(expected, MainCamera.transform.Position), 0, 0.01f);
            Assert.False(UIManager.fadeToBlackPanel.Active);
        }
    }

    static EmoteMemberCollection Together(params IEmoteMember[] members) => new() { _emoteMembers = members };
    static TimedCompletionYielder Wait(float seconds) => new() { waitTime = seconds };

    static SceneObject AddActor(IEmoteMember member, params Component[] others) => World.Add(new SceneObject("Cat")
    {
        Components = [.. others, new EmoteActor { emotes = [new() { name = "Wave", emoteMember = member }] }],
    });

    EventEmoteAction Say(string word) => new() { callbacks = () => log.Add(word) };
    EventOnEmoteCompleted SayAtEnd(string word) => new() { callbacks = () => log.Add(word) };

    float MeasurePlayback(Action? lookMeanwhile = null)
    {
        double start = Clock.UnscaledTime;
        EmoteManager.TriggerEmoteInstant("Cat_Wave");
        if (lookMeanwhile is not null)
        {
            game.Play(0.1f);
            lookMeanwhile();
        }
        game.Until(static () => !EmoteManager.IsEmoteActive("Cat_Wave"));
        return (float)(Clock.UnscaledTime - start);
    }
}
