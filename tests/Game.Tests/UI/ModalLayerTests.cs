using Engine;
using Framework;
using Xunit;
using static Engine.GamepadElement;
using static Framework.InputActionIds;

namespace Game.Tests;

/// <summary>
/// Tests that focus, hotkeys, cancel and the pointer all go to the top modal layer, and come back afterwards.
/// </summary>
public sealed class ModalLayerTests(NavigationFixture fixture) : NavigationTest(fixture)
{
    [Theory]
    [InlineData(RealControllerType.KeyboardAndMouse)]
    [InlineData(RealControllerType.Touch)]
    public void A_pointer_reaches_a_button_beside_a_small_layer_only_after_the_layer_has_closed(
        RealControllerType device)
    {
        AddButton("Behind", 400, 0);
        UseMouse();
        var layer = AddLayer(CreateButton("Inside", 0, 0));
        Tap("Behind");
        Tap("Inside");
        Assert.Equal(device, ControllerManager.CurrentControllerType);

        layer.Active = false;
        Tap("Behind");
        Assert.Equal(["Inside", "Behind"], log);

        // The system reports a finger twice: as a touch, and as a mouse.
        void Tap(string name)
        {
            bool isTouch = device is RealControllerType.Touch;
            if (isTouch) SimulatedInput.Touch(1, default, TouchPhase.Began);
            game.Click(name);
            if (isTouch) SimulatedInput.Touch(1, default, TouchPhase.Ended);
            game.Play(0.05f);
        }
    }

    [Fact]
    public void The_focus_and_hotkeys_stay_inside_a_layer()
    {
        AddButton("Behind", 400, 0, new(VariableInput));
        UseGamepad();
        AddLayer(CreateButton("Inside", 0, 0), CreateButton("Hotkey", 0, 200, new(VariableInput)));
        Press(DPadRight);
        Press(West);
        Press(South);
        Assert.Equal(["Hotkey", "Inside"], log);
    }

    [Fact]
    public void Going_back_to_the_previous_element_does_not_lead_out_of_a_layer()
    {
        AddButton("Behind", 400, 0);
        UseGamepad();
        Control("Behind").Navigatable.onSelected += () => log.Add("escaped");
        screen.Add(new UIObject { Components = [new Modal()], Children = [new PaperToggle("Inside")] });
        game.Play(0.05f);
        Press(East);
        Assert.Equal("Inside", Focus);
        Assert.Empty(log);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_press_that_closes_a_layer_does_not_trigger_a_hotkey_behind_it(bool holdButton)
    {
        AddButton("Behind", 0, 0, new(UICancel) { holdButton = holdButton });
        UseGamepad();
        var layer = AddLayer();         // nothing to focus
        HoldCancel();
        Assert.False(layer.Active);
        Assert.Empty(log);

        HoldCancel();
        Assert.Equal(["Behind"], log);

        void HoldCancel()
        {
            gamepad.Press(East);
            game.Play(1);
            gamepad.Release(East);
            game.Play(0.05f);
        }
    }

    [Fact]
    public void Cancel_closes_nested_layers_one_at_a_time_and_the_focus_retraces_its_steps()
    {
        AddButton("First", 0, 0);
        AddButton("Origin", 300, 0);
        UseGamepad();
        Press(DPadRight);
        var journal = AddLayer(CreateButton("Page", 0, 0), CreateButton("Tear out", 300, 0));
        Press(DPadRight);
        journal.Add(AddLayer(CreateButton("Really", 0, 0)));
        Assert.Equal("Really", Focus);

        Press(East);
        Assert.Equal("Tear out", Focus);
        Press(East);
        Assert.Equal("Origin", Focus);
    }

    [Fact]
    public void The_focus_returns_after_one_layer_has_replaced_another()
    {
        var other = World.Add(new Canvas { Children = [CreateButton("First", 0, 0), CreateButton("Origin", 300, 0)] });
        UseGamepad();
        Press(DPadRight);
        AddLayer(CreateButton("Letter", 0, 0)).Destroy();
        AddLayer(CreateButton("Gift", 0, 0));
        Assert.Equal("Gift", Focus);

        Press(East);
        string? focus = Focus;
        other.Destroy();
        Assert.Equal("Origin", focus);
    }

    [Fact]
    public void An_alert_takes_the_focus_from_a_layer_and_its_answer_presses_nothing_else()
    {
        UseGamepad();
        AddLayer(CreateButton("Inside", 0, 0));
        Alert.Show(Text.Plain("Disk full"), Text.None, new AlertButton(Text.Plain("Close"), () => log.Add("answered")));
        game.Play(0.05f);
        Assert.False(NavigatableControllerGlobal.IsCurrentNavigatable);

        Press(South);
        Press(South);
        Assert.Equal(["answered", "Inside"], log);
    }

    [Fact]
    public void The_list_of_a_drop_down_stops_blocking_when_the_drop_down_goes()
    {
        var dropDown = screen.Add(new DropDown("Quality") { Options = [Text.Plain("Low"), Text.Plain("High")] });
        Condition isOpen = new IsDropDownExpanded { dropdown = "Quality" };
        Assert.False(isOpen.Evaluate());
        UseGamepad();
        Press(South);
        Assert.NotNull(ModalStack.Top);
        Assert.True(isOpen.Evaluate());

        dropDown.Active = false;
        Assert.Null(ModalStack.Top);
        Assert.False(isOpen.Evaluate());
    }

    [Fact]
    public void The_list_of_a_drop_down_ranks_with_its_screen_and_not_above_later_ones()
    {
        screen.Add(new TestScreen { Active = true, Children = [new DropDown { Options = [Text.Plain("Low")] }] });
        var popUp = AddLayer(CreateButton("Gift"));
        popUp.Active = false;
        UseGamepad();
        Press(South);
        Assert.NotNull(ModalStack.Top);

        popUp.Active = true;
        Assert.Same(popUp, ModalStack.Top.Object);
    }

    [Fact]
    public void A_click_on_a_layer_does_not_bubble_up_to_the_objects_around_it()
    {
        UseMouse();
        var page = screen.Add(new Button { Anchor = Anchors.Fill, OnSubmit = () => log.Add("Page") });
        var question = page.Add(AddLayer(new Panel("Question") { Size = new(400, 200) }));
        game.Click("Question");
        Assert.Empty(log);

        question.Get<Modal>()!.Enabled = false;
        game.Play(1).Click("Question");
        Assert.Equal(["Page"], log);
    }

    [Fact]
    public void A_layer_takes_the_keyboard_from_a_text_field_behind_it()
    {
        var field = screen.Add(new PaperTextField(name: "Field"));
        UseMouse();
        game.Click("Field");
        SimulatedInput.Type("seen");
        var layer = AddLayer();
        SimulatedInput.Type("unseen");
        game.Press(Key.Backspace);

        Assert.Equal("seen", field.Value);
        Assert.False(layer.Active);
    }

    [Fact]
    public void A_layer_with_nothing_to_focus_takes_the_highlight_from_the_element_behind_it()
    {
        AddButton("Behind", 0, 0);
        UseGamepad();
        AddLayer();
        Assert.Equal(ControlState.Normal, Control("Behind").State);

        Press(East);
        Assert.Equal(ControlState.Hover, Control("Behind").State);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Cancel_still_leads_out_of_a_group_after_a_layer_has_come_and_gone(bool hasLayerButton)
    {
        screen.Get<NavigatableGroup>()!.onCancel.Active = false;
        AddButton("Origin", 0, 0);
        screen.Add(new UIObject { Components = [new NavigatableGroup()], Children = [CreateButton("Card", 300, 0)] });
        UseGamepad();
        Press(DPadRight);
        AddLayer(hasLayerButton ? [CreateButton("Gift")] : []);
        Press(East);
        Assert.Equal("Card", Focus);

        Press(East);
        Assert.Equal("Origin", Focus);
    }

    [Fact]
    public void Idle_frames_allocate_nothing_while_a_layer_leaves_nothing_to_focus()
    {
        AddButton("Behind", 0, 0);
        UseGamepad();
        AddLayer();
        Assert.Equal(0, Allocations.Measure(static () => Frame.Step(0), calls: 50));
    }

    /// <summary>Opens a modal layer in front of the test screen. Cancel closes it.</summary>
    UIObject AddLayer(params UIObject[] content)
    {
        var layer = new UIObject { Children = content };
        layer.Add(new Modal());
        layer.Add(new NavigatableGroup { onCancel = new(() => layer.Active = false) });
        screen.Add(layer);
        game.Play(0.05f);
        return layer;
    }

    sealed class TestScreen() : LocalUIManager("Screen");
}
