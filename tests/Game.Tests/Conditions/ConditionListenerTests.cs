using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the components that follow conditions and toggles.</summary>
public class ConditionListenerTests : GameTest
{
    readonly ScriptableToggle journal = new() { name = "toggle_Journal" };

    [Fact]
    public void A_conditional_object_is_active_while_its_condition_holds_until_it_is_destroyed()
    {
        bool? heard = null;
        var whileOn = new ConditionalObject(journal) { onValueChanged = state => heard = state };
        var whileOff = new ConditionalObject(new ScriptableToggleCondition { scriptableToggle = journal, Not = true });
        var lamp = World.Add(new SceneObject("lamp") { Components = [whileOn] });
        var shadow = World.Add(new SceneObject("shadow") { Components = [whileOff] });
        Assert.Equal((false, true, false), (lamp.Active, shadow.Active, heard));

        journal.SetState(true);
        Play(0.05f);
        Assert.Equal((true, false, true), (lamp.Active, shadow.Active, heard));

        lamp.Destroy();
        journal.SetState(false);
        Play(0.05f);
        Assert.Equal((true, true), (shadow.Active, heard));
    }

    [Fact]
    public void A_listener_hears_a_toggle_that_goes_on_and_off_within_one_frame()
    {
        List<bool> heard = [];
        World.Add(new SceneObject { Components = [new ConditionalObject(journal) { onValueChanged = heard.Add }] });

        journal.SetState(true);
        journal.SetState(false);

        Assert.Equal([false, true, false], heard);
    }

    [Fact]
    public void Toggle_listeners_are_called_during_every_switch_until_they_are_destroyed()
    {
        string one = "", group = "";
        var map = new ScriptableToggle();
        var listeners = World.Add(new SceneObject
        {
            Components =
            [
                new ToggleListener(journal) { onOn = () => one += "+", onOff = () => one += "-" },
                new ToggleGroupListener([journal, map], CombinationType.None)
                {
                    onOn = () => group += "+",
                    onOff = () => group += "-",
                },
            ],
        });

        listeners.Active = false;
        journal.SetState(true);
        journal.SetState(false);
        map.SetState(true);
        listeners.Destroy();
        journal.SetState(true);

        Assert.Equal(("-+-", "+-+-"), (one, group));
    }

    [Fact]
    public void A_panel_fades_with_its_condition_also_while_the_game_is_paused()
    {
        Clock.Scale = 0;
        var panel = new UIObject { Components = [new ConditionalCanvas(journal)] };
        World.Add(new Canvas { Children = [panel] });
        Assert.False(panel.Active);

        journal.SetState(true);
        Play(0.1f);
        Assert.True(panel.Active && panel.Alpha is > 0 and < 1);
        Play(0.3f);
        Assert.Equal(1, panel.Alpha);

        journal.SetState(false);
        Play(0.1f);
        Assert.True(panel.Active);
        Play(0.3f);
        Assert.False(panel.Active);
    }

    [Fact]
    public void A_conditional_object_can_show_and_hide_others_instead_of_itself()
    {
        SceneObject open = new("open"), closed = new("closed"), broken = new("broken");
        var board = World.Add(new SceneObject("board") { Children = [open, closed, broken] });
        var sign = WrittenComponents.Attach<ConditionalObject>(board, """
            "conditional": { "kind": "ScriptableToggleCondition", "scriptableToggle": "shop" }, "controlSelf": false,
            "showIf": ["open", "broken"], "showIfNot": ["closed"], "onOn": "board.Tag +", "onOff": "board.Tag -"
            """, """ { "kind": "ScriptableToggle", "name": "shop" }, """);
        Assert.Equal((true, false, true, "-"), (board.Active, open.Active, closed.Active, board.Tag));

        broken.Destroy();
        ((ScriptableToggleCondition)sign.conditional.condition).scriptableToggle.SetState(true);
        Play(0.05f);
        Assert.Equal((true, true, false, "+"), (board.Active, open.Active, closed.Active, board.Tag));
    }

    [Fact]
    public void A_faded_panel_that_stays_active_lets_the_pointer_through_until_it_returns()
    {
        var panel = new UIObject();
        World.Add(new Canvas { Children = [panel] });
        var fader = WrittenComponents.Attach<ConditionalCanvas>(panel, """
            "conditional": { "kind": "ScriptableToggleCondition", "scriptableToggle": "shop" }, "disableSelf": false
            """, """ { "kind": "ScriptableToggle", "name": "shop" }, """);
        Play(0.05f);
        Assert.Equal((true, 0, false), (panel.Active, panel.Alpha, panel.BlocksPointer));

        ((ScriptableToggleCondition)fader.conditional.condition).scriptableToggle.SetState(true);
        Play(0.5f);
        Assert.Equal((true, 1, true), (panel.Active, panel.Alpha, panel.BlocksPointer));
    }
}
