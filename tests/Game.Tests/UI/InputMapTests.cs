using System.Reflection;
using Engine;
using Xunit;
using static Game.InputActionIds;

namespace Game.Tests;

public class InputMapTests : GameTest
{
    public InputMapTests() => InputPlayer.Load("content/input/actions.json");

    [Fact]
    public void The_code_and_the_content_name_the_same_actions()
    {
        var named = typeof(InputActionIds).GetFields(BindingFlags.Public | BindingFlags.Static).ToDictionary(field => (int)field.GetRawConstantValue()!, field => field.Name);
        Assert.Equal(71, named.Count);
        Assert.Equal(named.OrderBy(pair => pair.Key), InputPlayer.Instance!.Actions.ToDictionary(action => action.Id, action => action.Name).OrderBy(pair => pair.Key));
    }

    // Any other action that is held closes the tooltip mode: what serves there may do nothing else.
    [Fact]
    public void The_tooltip_mode_can_be_used_without_closing_it()
    {
        int[] harmless = [UIHorizontal, UIVertical, Inspect, Tooltipmode, LeftStick, DPad];
        var closing = InputPlayer.Instance!.Actions.Where(action => !harmless.Contains(action.Id)).SelectMany(Buttons);
        Assert.Empty(harmless.SelectMany(id => Buttons(InputPlayer.Instance[id])).Intersect(closing));

        static IEnumerable<GamepadElement> Buttons(InputAction action) =>
            from binding in action.Bindings where binding.Map.Controller is ControllerKind.Joystick select (GamepadElement)binding.Element;
    }
}
