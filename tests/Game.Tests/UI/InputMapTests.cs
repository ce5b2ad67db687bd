using System.Reflection;
using Engine;
using Framework;
using Xunit;
using static Framework.InputActionIds;

namespace Game.Tests;

/// <summary>Checks the input bindings in content against what the code expects.</summary>
public class InputMapTests : GameTest
{
    public InputMapTests() => InputPlayer.Load("content/input/actions.json");

    [Fact]
    public void The_code_and_the_content_name_the_same_actions()
    {
        var named = typeof(InputActionIds).GetFields(BindingFlags.Public | BindingFlags.Static)
            .ToDictionary(field => (int)field.GetRawConstantValue()!, field => field.Name);
        var loaded = InputPlayer.Instance!.Actions.ToDictionary(action => action.Id, action => action.Name);
        Assert.Equal(72, named.Count);
        Assert.Equal(named.OrderBy(pair => pair.Key), loaded.OrderBy(pair => pair.Key));
    }

    [Fact]
    public void An_action_that_is_missing_or_has_the_id_of_another_is_named()
    {
        InputMap.ActionDefinition a = new() { id = ViewX, name = "ViewX" }, b = new() { id = ViewX, name = "ViewY" };
        string[] missing =
            [.. ContentCheck.FindMissingActions(new(new() { actions = [a] })).Select(static error => error.Message)];
        Assert.Contains("actions.json: there is no action with the id 33 and the name 'ViewY'", missing);
        Assert.DoesNotContain(missing, static message => message.Contains("'ViewX'"));

        var error = Assert.Throws<ContentError>(() => new InputPlayer(new() { actions = [a, b] }));
        Assert.Equal("these actions have the same id: ViewX, ViewY", error.Message);
    }

    // Holding any other action closes the tooltip mode, so the buttons used in it must not be bound to one.
    [Fact]
    public void The_tooltip_mode_can_be_used_without_closing_it()
    {
        int[] harmless = [UIHorizontal, UIVertical, Inspect, Tooltipmode, LeftStick, DPad];
        var closing = InputPlayer.Instance!.Actions.Where(action => !harmless.Contains(action.Id)).SelectMany(Buttons);
        Assert.Empty(harmless.SelectMany(id => Buttons(InputPlayer.Instance[id])).Intersect(closing));

        static IEnumerable<GamepadElement> Buttons(InputAction action) =>
            from binding in action.Bindings
            where binding.Map.Controller is ControllerKind.Joystick
            select (GamepadElement)binding.Element;
    }
}
