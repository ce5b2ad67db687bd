using System.Numerics;
using Engine;
using Xunit;

namespace Game.Tests;

/// <summary>Looks at the screens with the eyes of players who have only one device.</summary>
public class DeviceTests
{
    static readonly Vector2[] pushes = [new(1, 0), new(-1, 0), new(0, 1), new(0, -1)];

    [Fact]
    public void Whatever_a_mouse_can_click_a_gamepad_can_reach()
    {
        using var game = new GameHost();
        using var gamepad = new SimulatedGamepad();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map").Play(1);
        Compare();
        game.Click("Escape").Play(1);
        Compare();
        game.Click("Menu_To_Menu").Until(() => GameResetter.isReloading).UntilIn("MainMenu").Play(1);
        Compare();
        game.Click("Delete_1").Play(1);
        Compare();

        void Compare()
        {
            var clickable = NavigatableBase.CurrentlyAvailable.Where(IsBeforeAll).ToHashSet();
            ControllerManager.SetController(RealControllerType.Joystick);
            game.Play(0.1f);
            Assert.NotEmpty(clickable);
            Assert.Equal(clickable, Reach());
            ControllerManager.SetController(RealControllerType.KeyboardAndMouse);
            game.Play(0.1f);
        }
    }

    [Fact]
    public void Pulling_the_plug_hands_the_game_to_the_mouse()
    {
        using var game = new GameHost();
        var gamepad = new SimulatedGamepad();
        game.UntilIn("MainMenu").Play(0.1f);
        gamepad.Press(GamepadElement.DPadDown);
        game.Play(2);
        Assert.True(ControllerManager.IsGamePad);
        gamepad.Dispose();
        game.Play(0.1f).Click("Slot_1").UntilIn("Map");
        Assert.True(ControllerManager.IsUsingPointer);
    }

    [Theory]
    [InlineData(Key.Escape)]
    [InlineData(Key.Backspace)]
    public void A_menu_that_a_key_has_opened_is_left_with_a_key(Key leaves)
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map");
        game.Press(Key.Escape);
        Assert.True(UIManager.escapeMenu.IsActiveInWorld);
        game.Press(leaves).Play(0.5f);
        Assert.False(UIManager.escapeMenu.IsActiveInWorld);
    }

    static bool IsBeforeAll(NavigatableElement element)
    {
        var hits = new List<SceneObject>();
        HitTest.Find(element.GetViewportRect().Centre * Screen.Size, hits);
        return hits.FirstOrDefault()?.GetInParents<NavigatableElement>() == element;
    }

    /// <summary>Pushes the stick in all directions, from wherever that leads to.</summary>
    static HashSet<NavigatableElement> Reach()
    {
        var found = new List<NavigatableElement> { NavigatableBase.currentElement! };
        for (int i = 0; i < found.Count; i++)
            foreach (var push in pushes)
            {
                found[i].SetSelected();
                found[i].HandleMoveInput(push);
                if (!found.Contains(NavigatableBase.currentElement!)) found.Add(NavigatableBase.currentElement!);
            }
        return [.. found];
    }
}
