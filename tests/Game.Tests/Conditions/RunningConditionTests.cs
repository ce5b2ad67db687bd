using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the conditions that need the running game: input, timers and scenes.</summary>
public sealed class RunningConditionTests : IDisposable
{
    // Conditions poll the input only once start-up has ended, shortly after the menu appears.
    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE).Play(0.1f);
    readonly List<bool> heard = [];

    public void Dispose() => game.Dispose();

    void Watch(Condition condition) => new Conditional { condition = condition }.Setup(heard.Add);

    void Type(params Key[] keys)
    {
        foreach (var key in keys)
        {
            SimulatedInput.Press(key);
            game.Play(0.1f);
            SimulatedInput.Release(key);
            game.Play(0.1f);
        }
    }

    [Fact]
    public void A_key_sequence_holds_once_typed_in_time_and_ends_at_the_next_key()
    {
        Watch(new KeyboardSequenceCondition { sequence = [Key.P, Key.I, Key.M] });
        Type(Key.P, Key.M, Key.I, Key.M);
        Type(Key.P, Key.I);
        game.Play(2.5f);
        Type(Key.M);
        Assert.Equal([false], heard);
        Type(Key.P, Key.I, Key.M, Key.X);
        Assert.Equal([false, true, false], heard);
    }

    [Fact]
    public void A_gamepad_sequence_counts_only_while_both_shoulder_buttons_are_held()
    {
        Gamepad.StartDetection();
        using var pad = new SimulatedGamepad();
        Watch(new GamePadSequenceCondition
        {
            sequence =
            [
                new() { action = InputActionIds.UIHorizontal },
                new() { action = InputActionIds.UIHorizontal, negative = true },
            ],
        });

        Tap(GamepadElement.DPadRight, GamepadElement.DPadLeft);
        Assert.Equal([false], heard);
        pad.Press(GamepadElement.LeftShoulder);
        pad.Press(GamepadElement.RightShoulder);
        Tap(GamepadElement.DPadRight, GamepadElement.DPadLeft);
        Assert.Equal([false, true], heard);

        void Tap(params GamepadElement[] buttons)
        {
            foreach (var button in buttons)
            {
                pad.Press(button);
                game.Play(0.1f);
                pad.Release(button);
                game.Play(0.1f);
            }
        }
    }

    [Theory]
    [InlineData(0.05f, 0.1f, TouchSequenceCondition.TouchCorners.BottomLeftCorner)]
    [InlineData(0.95f, 0.85f, TouchSequenceCondition.TouchCorners.TopRightCorner)]
    [InlineData(0.5f, 0.5f, TouchSequenceCondition.TouchCorners.None)]
    public void A_tap_counts_for_the_corner_that_it_lands_in(
        float x, float y, TouchSequenceCondition.TouchCorners corner)
    {
        Watch(new TouchSequenceCondition { sequence = [corner] });
        SimulatedInput.Touch(1, new(x * Window.Size.X, y * Window.Size.Y), TouchPhase.Began);
        game.Play(0.1f);
        SimulatedInput.Touch(1, default, TouchPhase.Ended);
        game.Play(0.1f);
        Assert.Equal([false, true], heard);
    }

    [Theory]
    [InlineData(false, new[] { false, true })]
    [InlineData(true, new[] { false, true, false })]
    public void An_input_action_reports_its_start_and_its_end_only_on_request(bool reportsEnd, bool[] expected)
    {
        Watch(new InputActionCondition { action = InputActionIds.ToggleEscMenu, repollIfTrue = reportsEnd });
        Type(Key.Escape);
        Assert.Equal(expected, heard);
    }

    [Fact]
    public void A_timer_turns_true_after_its_duration_and_a_stopwatch_resets_with_its_condition()
    {
        var lamp = new ScriptableToggle();
        var seconds = new TimeSinceCondition { condition = (Condition)lamp }.Setup(null);
        int asked = 0;
        Watch(new Condition[] { new TrueAfter { duration = 1 }, new FuncCondition(() => ++asked > 0) });
        lamp.SetState(true);
        game.Play(0.5f);
        Assert.Equal([false], heard);
        game.Play(1);
        Assert.Equal([false, true], heard);
        Assert.Equal(1, asked);                     // an elapsed timer reports nothing more
        Assert.Equal(1.5f, seconds, 0.1f);
        lamp.SetState(false);
        game.Play(0.05f);
        Assert.Equal(0, (float)seconds);
    }

    [Fact]
    public void Each_holder_of_one_timer_has_its_own_time_and_outlives_the_other()
    {
        Condition shared = new Condition[] { new TrueAfter { duration = 1 } };
        Conditional first = shared, second = shared, late = shared;
        first.Setup();
        second.Setup();
        game.Play(0.6f);
        late.Setup();

        game.Play(0.6f);
        Assert.Equal((true, true, false), (first.Evaluate(), second.Evaluate(), late.Evaluate()));

        first.Dispose();
        game.Play(0.6f);
        Assert.Equal((true, true), (second.EvaluateRecalculating(), late.Evaluate()));
    }

    [Fact]
    public void Each_holder_of_one_stopwatch_measures_from_its_own_setup()
    {
        var stopwatch = new TimeSinceCondition { condition = (Condition)true };
        var early = stopwatch.Setup(null);
        game.Play(1);
        var late = stopwatch.Setup(null);
        game.Play(1);
        early.Dispose();
        game.Play(1);

        Assert.Equal(2, early, 0.15f);
        Assert.Equal(2, late, 0.15f);
    }

    [Theory]
    [InlineData(SceneLoader.SceneLoadingState.None, true)]
    [InlineData(SceneLoader.SceneLoadingState.FadeOut, true)]
    [InlineData(SceneLoader.SceneLoadingState.LoadingScene, false)]
    public void The_current_scene_counts_unless_the_loader_is_in_a_state_that_is_not_allowed(
        SceneLoader.SceneLoadingState state, bool holds)
    {
        typeof(SceneLoader).GetProperty(nameof(SceneLoader.LoadingState))!.SetValue(null, state);

        Assert.Equal(holds, new SceneCondition { sceneName = SceneLoader.MAIN_MENU_SCENE }.Evaluate());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_scene_object_first_asks_its_condition_when_its_scene_is_active(bool isNegated)
    {
        var stall = new SceneObjectContentAtom
        {
            name = "stall", sceneName = "Park", model = "stall", logOccurrence = true,
            conditional = new SceneCondition { sceneName = "Park", Not = isNegated, update = false },
        };
        CMSManager.BuildCMSTree([.. CMSManager.AllAssets, stall]);

        SceneLoader.LoadScene("Park");
        game.Until(() => SceneLoader.LoadingState is SceneLoader.SceneLoadingState.FadeIn);

        Assert.Equal(!isNegated, stall.IsSpawned);
        Assert.Equal(!isNegated, stall.HasOccured(SceneObjectContentAtom.OC_OCCURRED));
    }

    [Fact]
    public void A_latched_condition_stays_true_when_its_inner_condition_fails_again()
    {
        var lamp = new ScriptableToggle();
        lamp.SetState(true);
        Watch(new ConditionTrueSinceSetup { condition = lamp });
        foreach (bool state in new[] { false, true, false })
        {
            lamp.SetState(state);
            game.Play(0.05f);
        }
        Assert.Equal([false, true], heard);
    }

    [Fact]
    public void Control_L_reloads_the_texts_in_debug_mode()
    {
        bool isNew = false;
        LocalizationManager.onLanguageChanged += () => isNew = true;
        LocalizationManager.EnableDebugMode();
        SimulatedInput.Press(Key.LeftControl);
        Type(Key.L);
        SimulatedInput.Release(Key.LeftControl);
        game.Until(() => isNew);
    }

    [Fact]
    public void Scene_and_save_conditions_follow_a_new_run_to_the_map_and_back()
    {
        Watch(new SceneCondition { sceneName = SceneLoader.MAP_SCENE });
        Assert.False(new HasAnySave().Evaluate());
        game.Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        Assert.Equal([false, true], heard);
        game.Click("Escape").Click("Menu_To_Menu").Until(() => GameResetter.isReloading);
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        Assert.True(new HasSaveSlotActiveSave { id = 1 }.Evaluate());
        Assert.False(new HasSaveSlotActiveSave { id = 2 }.Evaluate());
    }
}
