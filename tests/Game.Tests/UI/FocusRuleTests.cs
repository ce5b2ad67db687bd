using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class FocusRuleTests(NavigationFixture fixture) : NavigationTest(fixture)
{
    [Theory]
    [InlineData(true, "Target", 2)]
    [InlineData(false, "Start", 0)]
    public void A_rule_redirects_the_focus_at_every_true_evaluation_unless_a_pointer_is_in_use(
        bool usesGamepad, string expectedFocus, int expectedTriggers)
    {
        AddButton("Start", 0, 0);
        AddButton("Target", 300, 0);
        UseGamepad();
        if (!usesGamepad) UseMouse();

        int triggers = 0;
        var toggle = new ScriptableToggle();
        var owner = screen.Add(new UIObject { Components = [new NavigatableGroup()] });
        var rule = WrittenComponents.Attach<NavigatableController>(owner, """
            "conditionNavigationBehaviourPairs": [{ "condition": false, "navigationBehavior":
              { "kind": "SelectFirstThatIsNavigatable", "navigatables": ["Target"] } }]
            """).conditionNavigationBehaviourPairs.Single();
        owner.Active = false;
        rule.condition = toggle;
        rule.onTriggered = () => triggers++;
        owner.Active = true;

        toggle.SetState(true);
        rule.condition.UpdateCondition();
        owner.Active = false;
        toggle.SetState(false);
        toggle.SetState(true);

        Assert.Equal((expectedFocus, expectedTriggers), (Focus, triggers));
    }

    [Fact]
    public void A_control_can_keep_the_focus_until_it_is_submitted()
    {
        AddButton("Question", 0, 0);
        AddButton("Other", 300, 0);
        WrittenComponents.Attach<ForceNavigatableSelected>(Control("Question"));
        UseGamepad();
        Press(GamepadElement.DPadRight);
        game.Play(0.05f);
        Assert.Equal("Question", Focus);

        Press(GamepadElement.South);
        Press(GamepadElement.DPadRight);
        game.Play(0.05f);
        Assert.Equal("Other", Focus);
    }

    [Fact]
    public void The_focus_can_be_offered_to_what_does_not_have_it_and_never_leaves_the_mouse()
    {
        AddButton("Outside", 0, 0);
        var group = new NavigatableGroup { selectBehaviour = new GetFirstInGroupNavigationBehaviour() };
        screen.Add(new UIObject
        {
            Components = [group], Children = [CreateButton("First", 300), CreateButton("Second", 500)],
        });
        UseGamepad();

        Control("Second").Navigatable.TrySetSelected();
        group.TrySetSelected();
        Assert.Equal("Second", Focus);

        group.SetSelectedIfNoMouse();
        Assert.Equal("First", Focus);

        Control("Outside").Navigatable.IsNavigatable = false;
        Control("Outside").Navigatable.TrySetSelected();
        Assert.Equal("First", Focus);

        UseMouse();
        Control("Second").Navigatable.TrySetSelected();
        Control("Second").Navigatable.SetSelectedIfNoMouse();
        Assert.Equal("First", Focus);
    }

    [Theory]
    [InlineData(true, 5)]
    [InlineData(false, 0)]
    public void The_view_glides_to_what_the_gamepad_focuses_but_not_to_what_the_mouse_does(bool usesGamepad, float x)
    {
        var camera = new DragableCamera { minPosition = new(-50), maxPosition = new(50) };
        var rig = World.Add(new SceneObject { Components = [new CameraRig { Damping = 0 }, camera] });
        AddButton("Start", 0, 0);
        AddButton("Place", 300, 0);
        WrittenComponents.Attach<MoveCameraOnSelect>(Control("Place"), """ "TransformOverride": "lighthouse" """);
        var lighthouse = World.Add(new SceneObject("lighthouse") { LocalPosition = new(5, 0, 9) });

        if (usesGamepad) UseGamepad();
        else UseMouse();
        Control("Place").Navigatable.SetSelected();
        game.Play(0.1f);
        Assert.Equal(x, rig.Position.X, 0.01f);

        rig.Destroy();
        lighthouse.Destroy();
    }

    [Fact]
    public void The_hidden_focus_indicator_comes_back_when_the_focus_moves()
    {
        AddButton("Start", 0, 0);
        AddButton("Other", 300, 0);
        UseGamepad();
        var indicator = World.Get<NavigatableOutline>()!;
        Assert.Equal(1, indicator.Alpha);

        indicator.Hide();
        game.Play(0.1f);
        Assert.Equal(0, indicator.Alpha);

        Press(GamepadElement.DPadRight);
        game.Play(0.1f);
        Assert.Equal(1, indicator.Alpha);
    }

    [Fact]
    public void Conditions_follow_the_focus_into_a_group_and_out_of_it()
    {
        AddButton("Outside", 0, 0);
        var group = new NavigatableGroup();
        var inside = CreateButton("Inside", 300).Navigatable;
        screen.Add(new UIObject { Components = [group], Children = [inside.Object] });
        UseGamepad();

        Conditional[] conditionals =
        [
            new IsNavigatableSelected { navigatable = "Inside" },
            new IsNavigatableSelected { navigatable = new(group) },
            new IsNavigatableSelected(),
            new IsNavigatableSelected { navigatable = "Nothing" },
            new IsNavigatableNavigatable { navigatable = "Inside" },
            new IsNavigatableNavigatableInParent { navigatable = "Inside" },
        ];
        foreach (var conditional in conditionals) conditional.Setup();
        Assert.Equal([false, false, false, false, true, true], GetAnswers());

        inside.SetSelected();
        game.Play(0.05f);
        Assert.Equal([true, true, false, false], GetAnswers()[..4]);

        group.IsNavigatable = false;
        Assert.True(conditionals[4].EvaluateRecalculating());
        Assert.False(conditionals[5].EvaluateRecalculating());
        foreach (var conditional in conditionals) conditional.Dispose();

        bool[] GetAnswers() => Array.ConvertAll(conditionals, static conditional => conditional.Evaluate());
    }

    [Fact]
    public void A_scroll_group_eases_to_its_focused_member_but_not_against_the_mouse()
    {
        var rows = Enumerable.Range(0, 10).Select(row => CreateButton($"Row{row}"));
        var view = new ScrollView { Size = new(200, 200), Content = new Column { Children = [.. rows] } };
        view.Add(new NavigatableGroupScrollRect(view));
        screen.Add(view);
        UseGamepad();

        Control("Row9").Navigatable.SetSelected();
        Frame.Step(0.01f);
        Assert.Equal(0.5f, view.NormalizedPosition.Y, 0.001f);
        game.Play(0.5f);
        Assert.Equal(0, view.NormalizedPosition.Y, 0.001f);

        UseMouse();
        view.NormalizedPosition = new(0, 0.7f);
        game.Play(0.5f);
        Assert.Equal(0.7f, view.NormalizedPosition.Y, 0.001f);
    }

    sealed class Pick(NavigatableBase target) : NavigationBehavior
    {
        public override NavigatableBase GetNextNavigatable(NavigationEventData data) => target;
    }
}
