using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests that the game's screens can be used with any single input device.</summary>
public class InputDeviceTests
{
    static readonly Vector2[] directions = [new(1, 0), new(-1, 0), new(0, 1), new(0, -1)];

    [Fact]
    public void Whatever_a_mouse_can_click_a_gamepad_can_reach()
    {
        using var game = new GameHost();
        using var gamepad = new SimulatedGamepad();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map").Play(1);
        AssertSameReach();
        game.Click("Escape").Play(1);
        AssertSameReach();
        game.Click("Menu_To_Menu").Until(() => GameResetter.isReloading).UntilIn("MainMenu").Play(1);
        AssertSameReach();
        game.Click("Delete_1").Play(1);
        AssertSameReach();

        void AssertSameReach()
        {
            var clickable = NavigatableBase.CurrentlyAvailable.Where(IsClickable).ToHashSet();
            ControllerManager.SetController(RealControllerType.Joystick);
            game.Play(0.1f);
            Assert.NotEmpty(clickable);
            Assert.Equal(clickable, FindReachable());
            ControllerManager.SetController(RealControllerType.KeyboardAndMouse);
            game.Play(0.1f);
        }
    }

    [Theory]
    [InlineData("MarketSquare")]
    [InlineData("Harbour")]
    [InlineData("Park")]
    public void In_a_place_the_stick_can_point_at_whatever_the_mouse_can_click(string place)
    {
        using var game = new GameHost();
        using var gamepad = new SimulatedGamepad();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map").GoTo(place).OpenShop().Play(2);
        game.Press(gamepad, GamepadElement.DPadUp);

        var things = NavigatableBase.CurrentlyAvailable
            .Where(static element => element is { IsNavigatableInParent: true, IsOnScreen: true })
            .Where(IsClickable)
            .ToList();
        Assert.NotEmpty(things);
        Assert.All(things, thing => game.PointAt(gamepad, thing));
    }

    [Fact]
    public void Another_device_is_announced_before_the_toggles_of_content_follow()
    {
        using var game = new GameHost().UntilIn("MainMenu");
        var isGamepad = CMSManager.Get<ScriptableToggle>("toggle_IsGamepad");
        bool? stateAtEvent = null;
        ControllerManager.OnControllerTypeChanged += _ => stateAtEvent = isGamepad.on;

        ControllerManager.SetController(RealControllerType.Joystick);
        Assert.Equal((false, true), (stateAtEvent, isGamepad.on));
    }

    [Fact]
    public void The_first_tap_after_the_gamepad_was_used_presses_what_it_hits()
    {
        using var game = new GameHost();
        using var gamepad = new SimulatedGamepad();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map").Play(1).Press(gamepad, GamepadElement.DPadDown);

        game.Tap("Escape").Play(0.1f);
        Assert.True(GameTimeManager.IsPaused);
    }

    [Fact]
    public void Unplugging_the_gamepad_switches_to_the_mouse()
    {
        using var game = new GameHost();
        var gamepad = new SimulatedGamepad();
        game.UntilIn("MainMenu").Play(0.1f);
        gamepad.Press(GamepadElement.DPadDown);
        game.Play(2);
        Assert.True(ControllerManager.IsGamePad);
        AssertConditions(pad: true, pointer: false);
        gamepad.Dispose();
        game.Play(0.1f).Click("Slot_1").UntilIn("Map");
        Assert.True(ControllerManager.IsUsingPointer);
        AssertConditions(pad: false, pointer: true);

        static void AssertConditions(bool pad, bool pointer)
        {
            var touchOrPad = RealControllerType.Touch | RealControllerType.Joystick;
            Assert.Equal(pad, new ControllerTypeCondition { controllerType = touchOrPad }.Evaluate());
            Assert.Equal(pointer, new InputModeCondition { inputMode = InputMode.Pointer }.Evaluate());
        }
    }

    [Fact]
    public void While_all_input_is_locked_no_change_of_device_lets_the_mouse_through()
    {
        using var game = new GameHost();
        var gamepad = new SimulatedGamepad();
        game.UntilIn("MainMenu").Play(0.1f).Press(gamepad, GamepadElement.North);

        SetLocked(true);
        gamepad.Dispose();
        game.Play(0.1f);
        Assert.Equal(RealControllerType.KeyboardAndMouse, ControllerManager.CurrentControllerType);
        int mapsDuringLock = CountEnabledMaps();

        SetLocked(false);
        Assert.Equal((0, 4), (mapsDuringLock, CountEnabledMaps()));

        void SetLocked(bool isLocked)
        {
            var container = CMSManager.Get<ScriptableConditionContainer>("condition_IsInputLocked");
            container.condition = isLocked;
            container.Setup();
            game.Play(0.1f);
        }

        static int CountEnabledMaps() => InputPlayer.Instance!.Maps.Count(static map => map.Enabled);
    }

    [Fact]
    public void The_keyboard_can_submit_what_an_unplugged_gamepad_has_left_highlighted()
    {
        using var game = new GameHost();
        var gamepad = new SimulatedGamepad();
        game.UntilIn("MainMenu").Play(0.1f).Press(gamepad, GamepadElement.North);
        gamepad.Dispose();

        // The first press takes the focus over from the pointer.
        game.Play(0.1f).Press(Key.Enter).Press(Key.Enter);
        Assert.True(SceneLoader.isLoadingScene);
    }

    [Theory]
    [InlineData(Key.Escape)]
    [InlineData(Key.Backspace)]
    public void The_escape_menu_closes_with_escape_or_cancel_while_the_mouse_is_in_use(Key key)
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        game.Press(Key.Escape);
        Assert.True(UIManager.GetScreen<EscapeMenu>().IsActiveInWorld);
        game.Press(key).Play(0.5f);
        Assert.False(UIManager.GetScreen<EscapeMenu>().IsActiveInWorld);
    }

    static bool IsClickable(NavigatableElement element)
    {
        var hits = new List<SceneObject>();
        HitTest.Find(element.GetViewportRect().Centre * Screen.Size, hits);
        bool isGreyedOut = element.Object is UIObject { IsInteractable: false };
        return !isGreyedOut && hits.FirstOrDefault()?.GetInParents<NavigatableElement>() == element;
    }

    /// <summary>Returns all elements that the focus can reach from the current one by direction presses.</summary>
    static HashSet<NavigatableElement> FindReachable()
    {
        var found = new List<NavigatableElement> { NavigatableBase.currentElement! };
        for (int i = 0; i < found.Count; i++)
        {
            foreach (var direction in directions)
            {
                found[i].SetSelected();
                found[i].HandleMoveInput(direction);
                if (!found.Contains(NavigatableBase.currentElement!)) found.Add(NavigatableBase.currentElement!);
            }
        }

        return [.. found];
    }
}
