using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the small components by which objects of a scene move and react.</summary>
public class BehaviourTests : GameTest
{
    [Theory]
    [InlineData(3, false, "bbbibbbi")]
    [InlineData(0, false, "iiiiiiii")]
    [InlineData(1, true, "bi")]
    public void A_threshold_lets_every_so_many_calls_do_something_else(int threshold, bool once, string expected)
    {
        var invoker = WrittenComponents.Attach<ThresholdActionInvoker>(World.Add(new SceneObject()), $"""
            "actionThreshold": {threshold}, "callIncrementedActionOnce": {(once ? "true" : "false")}
            """);
        string calls = "";
        invoker.baseAction += () => calls += "b";
        invoker.incrementedAction += () => calls += "i";

        for (int call = 0; call < 8; call++) invoker.CallAction();
        Assert.Equal(expected, calls);
    }

    [Fact]
    public void A_condition_decides_with_each_call_which_event_is_raised()
    {
        string calls = "";
        var isOpen = new ScriptableToggle();
        var caller = WrittenComponents.Attach<ConditionalEventCaller>(
            World.Add(new SceneObject()), """ "conditional": false """);
        caller.ifTrue += () => calls += "open ";
        caller.ifFalse += () => calls += "shut ";
        caller.Call();
        caller.conditional = isOpen;
        isOpen.SetState(true);
        caller.Call();
        Assert.Equal("shut open ", calls);
    }

    [Fact]
    public void An_event_is_raised_some_time_after_the_last_enabling_unless_the_count_is_stopped()
    {
        int calls = 0;
        var bell = WrittenComponents.Attach<DoAfter>(World.Add(new SceneObject()), """ "delay": 0.2 """);
        bell.onElapsed += () => calls++;
        Play(0.15f);
        bell.Enabled = false;
        bell.Enabled = true;
        Play(0.15f);
        Assert.Equal(0, calls);
        Play(0.2f);
        Assert.Equal(1, calls);

        bell.DoAfer(0.1f);
        bell.StopCounter();
        Play(0.2f);
        Assert.Equal(1, calls);
    }

    [Fact]
    public void What_happens_on_a_shop_day_moves_things_as_the_designers_page_shows()
    {
        using var game = new GameHost();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        string page = ContentFiles.Read("assets", "COMPONENTS.md").Single().Text;
        string example = page.Split("```").Single(static part => part.Contains("components_NoonBell"));
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([.. ContentFiles.Read("assets", "*.json"), ("page.json", example["json".Length..])]);
        string[] changed = ["event_Noon", "toggle_BookshopOpen", "components_NoonBell", "components_WorkingBoat"];
        CMSManager.BuildCMSTree(
        [
            .. CMSManager.AllAssets.Where(asset => !changed.Contains(asset.name)),
            .. changed.Select(name => loader.Assets[name]),
        ]);

        game.GoTo("Harbour").UntilPhase(LocationStateType.OpeningPhase).Play(1);
        SceneObject boat = World.Find("sailing-boat")!, goose = World.Find("goose")!;
        float ease = goose.LocalAngles.Z;
        Assert.False(boat.Active);
        game.OpenShop().Play(1);
        Assert.Equal((true, ease), (boat.Active, goose.LocalAngles.Z));

        ScriptableEvent.TryInvoke("event_Noon");
        game.Play(1);
        Assert.NotEqual(ease, goose.LocalAngles.Z);
    }

    [Fact]
    public void The_time_of_day_is_set_at_once_or_reached_in_the_given_time()
    {
        using var game = new GameHost();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        var sundial = World.Add(new SceneObject());
        var clock = WrittenComponents.Attach<SetTimeOfDay>(sundial, """
            "startTime": 0.25, "transitionDuration": 0.4, "timeRemap": [[0, 0.5], [1, 1]]
            """);
        game.Play(0.1f);
        Assert.Equal(0.25f, GameWorldTimeManager.CurrentTimeNormalized);
        clock.SetTimeRemapped(0);
        Assert.Equal(0.5f, GameWorldTimeManager.CurrentTimeNormalized);

        clock.SetTimeRemappedSmooth(0.5f);
        game.Play(0.2f);
        Assert.Equal(0.625f, GameWorldTimeManager.CurrentTimeNormalized, 0.05f);
        game.Play(0.4f);
        Assert.Equal(0.75f, GameWorldTimeManager.CurrentTimeNormalized);
        sundial.Destroy();
    }

    [Fact]
    public void Of_two_events_with_one_name_the_first_is_raised()
    {
        var door = World.Add(new SceneObject("door"));
        ModularEventCaller caller = null!;
        string log = CaptureLog(() => caller = WrittenComponents.Attach<ModularEventCaller>(door, """
            "events": [ { "eventName": "Open", "action": "door.Tag first" },
                        { "eventName": "Open", "action": "door.Tag second" } ]
            """));
        Assert.Contains("Duplicate event name 'Open'", log);

        caller.TriggerEvent("Open");
        Assert.Equal("first", door.Tag);
        Assert.Contains("'Shut' not found", CaptureLog(() => caller.TriggerEvent("Shut")));
    }

    [Fact]
    public void Animations_take_turns()
    {
        string shown = "";
        var stage = World.Add(new SceneObject("stage"));
        var toggle = WrittenComponents.Attach<AnimationToggle>(
            stage, """ "animations": ["stage.Tag a", [], "stage.Tag c"] """);
        for (int call = 0; call < 4; call++) Play();
        toggle.ResetAnimations();
        Play();
        Assert.Equal("aacaa", shown);

        void Play()
        {
            toggle.PlayAnimation();
            shown += stage.Tag;
        }
    }

    [Fact]
    public void A_wheel_turns_with_its_movement_and_back()
    {
        var cart = World.Add(new SceneObject());
        var wheel = cart.Add(new SceneObject());
        WrittenComponents.Attach<Wheel>(wheel, """ "rotationPerUnitMovement": [90, 0, 0] """);
        cart.Position += cart.Forward;
        Play(0.05f);
        Assert.True(Vector3.Distance(Rotations.FromDegrees(90, 0, 0).Rotate(Vector3.UnitZ), wheel.Forward) < 0.001f);

        cart.Position -= cart.Forward;
        Play(0.05f);
        Assert.True(Vector3.Distance(Vector3.UnitZ, wheel.Forward) < 0.001f);
    }

    [Fact]
    public void A_step_sounds_as_the_floor_below_says()
    {
        var boards = new FootStepSource(null);
        World.Add(new SceneObject { Layer = FloorRaycaster.FloorLayer, Components = [new BoxCollider(), boards] });
        var walker = World.Add(new SceneObject { LocalPosition = new(0, 0.5f, 0) });
        var feet = new FootstepPlayer(new Person().Animator);
        walker.Add(feet);
        int steps = 0;
        boards.onFootstep += () => steps++;

        feet.Footstep();
        walker.Position = new(5, 0.5f, 0);
        feet.Footstep();
        Assert.Equal(1, steps);

        walker.Position = new(0, 0.5f, 0);
        walker.Add(new FootStepSource(null));           // as a wheelchair has, which sounds the same everywhere
        feet.Footstep();
        Assert.Equal(1, steps);
    }

    [Fact]
    public void Something_that_is_collected_is_handed_over_once_and_does_not_come_back()
    {
        var shell = new EquipableItem { name = "item_Shell" };
        var (thing, interactable) = AddCollectible(shell, isRemoved: true);
        int finds = 0;
        interactable.OnCollected += () => finds++;
        interactable.ClickTween();
        interactable.ClickTween();
        Assert.Equal((1, true, false), (finds, shell.IsOwned, thing.Active));
        Assert.False(AddCollectible(shell, isRemoved: true).Thing.Active);
        Assert.True(AddCollectible(shell, isRemoved: false).Thing.Active);

        static (SceneObject Thing, InteractableObject) AddCollectible(EquipableItem item, bool isRemoved)
        {
            var interactable = new InteractableObject { CollectibleItem = item, DeactivateAfterCollection = isRemoved };
            var thing = World.Add(new SceneObject { Children = [new() { Components = [interactable] }] });
            return (thing, interactable);
        }
    }

    [Fact]
    public void A_thing_that_is_hidden_while_it_grows_keeps_its_size()
    {
        var interactable = new InteractableObject();
        var thing = World.Add(new SceneObject
        {
            LocalScale = new(2), Children = [new() { Components = [interactable] }],
        });
        for (int visit = 0; visit < 3; visit++)
        {
            interactable.SelectTween();
            Play(0.1f);
            thing.Active = false;
            thing.Active = true;
        }
        Assert.Equal(new Vector3(2), thing.LocalScale);
    }
}
