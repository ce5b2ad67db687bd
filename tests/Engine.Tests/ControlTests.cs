using System.Numerics;
using Xunit;

namespace Engine.Tests;

/// <summary>Tests UI controls, pointer events and alerts.</summary>
public sealed class ControlTests : EngineTest
{
    readonly List<string> log = [];
    readonly Canvas canvas = World.Add(new Canvas());

    /// <summary>A UI element that logs the hover and drag events it receives.</summary>
    class Spy(string name, List<string> log) : UIObject(name), IHoverHandler, IDragHandler
    {
        void IHoverHandler.OnPointerEnter(PointerEvent e) => log.Add($"into {Name}");
        void IHoverHandler.OnPointerExit(PointerEvent e) => log.Add($"out of {Name}");
        void IDragHandler.OnDrag(PointerEvent e) => log.Add($"{Name} dragged by {e.Delta.X}");
    }

    [Fact]
    public void The_frontmost_element_is_clicked_and_its_parents_are_hovered()
    {
        canvas.Add(new Spy("table", log)
        {
            Size = new(400, 400),
            IsHitTarget = true,
            Children =
            [
                new Button("book") { Size = new(100, 100), OnSubmit = () => log.Add("book opened") },
                new UIObject
                {
                    Anchor = Anchors.Fill,
                    BlocksPointer = false,
                    Children = [new Button("ghost") { Anchor = Anchors.Fill }],
                },
            ],
        });

        Click(new(0, 0));
        Click(new(150, 150));
        MoveMouseTo(new(900, 0));
        Assert.Equal(["into table", "book opened", "out of table"], log);
    }

    [Theory]
    [InlineData(1, "cover clicked")]
    [InlineData(0, "book opened")]
    public void An_element_without_a_picture_catches_the_pointer_and_a_faded_one_lets_it_through(
        float alpha, string expected)
    {
        canvas.Add(new Button("book") { Size = new(100, 100), OnSubmit = () => log.Add("book opened") });
        canvas.Add(new UIObject
        {
            Anchor = Anchors.Fill,
            Alpha = alpha,
            Children = [new Button("cover") { Anchor = Anchors.Fill, OnSubmit = () => log.Add("cover clicked") }],
        });

        Click(new(0, 0));
        Assert.Equal([expected], log);
    }

    [Fact]
    public void While_hover_is_suspended_elements_are_exited_but_not_entered()
    {
        canvas.Add(new Spy("wagon", log) { Size = new(100, 100), IsHitTarget = true });
        bool isDragging = true;
        PointerEvents.IsHoverSuspended = () => isDragging;
        MoveMouseTo(new(0, 0));
        Assert.Empty(log);

        isDragging = false;
        MoveMouseTo(new(1, 0));
        isDragging = true;
        MoveMouseTo(new(900, 0));
        Assert.Equal(["into wagon", "out of wagon"], log);
    }

    [Fact]
    public void An_element_that_reappears_under_a_resting_pointer_is_entered_again()
    {
        var lid = canvas.Add(new UIObject
        {
            Children = [new Spy("box", log) { Size = new(100, 100), IsHitTarget = true }],
        });
        MoveMouseTo(new(0, 0));
        log.Clear();

        lid.Active = false;
        lid.Active = true;
        Frame.Step(0.02f);
        Frame.Step(0.02f);
        Assert.Equal(["out of box", "into box"], log);
    }

    [Fact]
    public void A_drag_does_not_click_the_button_it_began_on()
    {
        var button = new Button { Size = new(300, 300), OnSubmit = () => log.Add("clicked") };
        canvas.Add(new Spy("shelf", log) { Size = new(400, 400), Children = [button] });
        MoveMouseTo(new(0, 0));
        log.Clear();

        SimulatedInput.Press(PointerButton.Left);
        Frame.Step(0.02f);
        MoveMouseTo(new(50, 0));
        SimulatedInput.Release(PointerButton.Left);
        Frame.Step(0.02f);

        Assert.Equal(["shelf dragged by 50"], log);
    }

    [Fact]
    public void A_scroll_view_scrolls_by_wheel_and_bar_within_its_limits()
    {
        var last = new UIObject { Size = new(100, 100) };
        var view = canvas.Add(new ScrollView
        {
            Size = new(200, 300),
            VerticalBar = new(),
            Content = new Column { Children = [new UIObject { Size = new(100, 500) }, last] },
        });
        MoveMouseTo(new(0, 0));
        Assert.Equal((1, 0.5f), (view.NormalizedPosition.Y, view.VerticalBar!.VisibleFraction));

        SimulatedInput.Scroll(new(0, -1));
        for (int i = 0; i < 20; i++) Frame.Step(0.02f);
        Assert.Equal(1 - 100 / 300f, view.NormalizedPosition.Y, 0.001f);

        view.ScrollIntoView(last);
        Assert.Equal(0, view.VerticalBar.Value, 0.001f);

        view.VerticalBar.Value = 2;
        Assert.Equal(0, view.Content.Offset.Y);
    }

    [Theory]
    [InlineData(0, -1)]
    [InlineData(1, 0)]
    public void A_row_scrolls_on_when_the_wheel_turns_down_or_tilts_right(float x, float y)
    {
        var view = canvas.Add(new ScrollView
        {
            Size = new(300, 200), IsHorizontal = true, IsVertical = false,
            Content = new UIObject { Size = new(700, 100) },
        });
        MoveMouseTo(new(0, 0));

        SimulatedInput.Scroll(new(x, y));
        for (int i = 0; i < 20; i++) Frame.Step(0.02f);

        Assert.Equal(-100, view.Content.Offset.X, 0.001f);
    }

    [Theory]
    [InlineData(-1, true, 3)]
    [InlineData(-1, false, 0)]
    [InlineData(5, true, 1)]
    [InlineData(5, false, 3)]
    public void An_option_picker_wraps_around_or_stops_at_its_ends(int step, bool isLooping, int chosen)
    {
        int notified = 0;
        var picker = new OptionPicker
        {
            Options = [.. "abcd".Select(letter => Text.Plain($"{letter}"))],
            OnChanged = value => notified = value,
        };

        picker.Step(step, isLooping);
        Assert.Equal((chosen, chosen), (picker.Value, notified));

        picker.SetValue(2, notify: false);
        Assert.Equal(("c", chosen), (picker.SelectedOption.Name, notified));
    }

    [Fact]
    public void A_slider_follows_the_pointer_and_the_arrow_keys_in_whole_steps()
    {
        var slider = canvas.Add(new Slider { Size = new(400, 40), Max = 10, WholeNumbers = true });
        Click(new(90, 0));
        Assert.Equal(7, slider.Value);

        slider.OnMove(new(default, MoveDirection.Right));
        Assert.Equal(8, slider.Value);

        slider.Max = 5;
        Assert.Equal(5, slider.Value);

        slider.Interactable = false;
        Click(new(-200, 0));
        Assert.Equal(5, slider.Value);
    }

    [Fact]
    public void A_text_field_supports_typing_selecting_cutting_and_pasting()
    {
        string? finalText = null;
        var field = canvas.Add(new TextField { Size = new(300, 50), OnEndTyping = text => finalText = text });
        Click(new(0, 0));
        Type("Dog Ears");
        Press(Key.LeftControl, Key.LeftShift, Key.Left);
        Press(Key.LeftControl, Key.X);
        Assert.Equal("Dog ", field.Value);

        Press(Key.Home);
        Press(Key.LeftControl, Key.V);
        Type(" & <b>");
        Press(Key.Enter);
        Assert.Equal("Ears & <b>Dog ", finalText);
        Assert.Equal((false, ControlState.Hover), (Keyboard.IsTyping, field.State));

        MoveMouseTo(new(500, 0));
        Assert.Equal(ControlState.Normal, field.State);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_text_field_releases_the_keyboard_when_deactivated_or_destroyed(bool isDestroyed)
    {
        var field = canvas.Add(new TextField());
        field.StartTyping();

        if (isDestroyed) field.Destroy();
        else field.Active = false;

        Assert.False(Keyboard.IsTyping);
    }

    [Fact]
    public void The_key_that_opens_a_text_field_does_not_close_it()
    {
        var field = canvas.Add(new TextField());
        InputPlayer.Instance = new(new() { actions = [new() { keyboard = ["Enter"] }] });
        InputPlayer.Instance[0].Subscribe(InputEventType.ButtonJustPressed, _ => field.StartTyping());

        Press(Key.Enter);
        bool wasTyping = field.IsTyping;
        Press(Key.Enter);
        InputPlayer.Instance = null;

        Assert.Equal((true, false), (wasTyping, field.IsTyping));
    }

    [Fact]
    public void Alerts_are_queued_and_answered_by_keyboard()
    {
        Alert.Show(
            Text.Plain("Quit?"),
            Text.None,
            new(Text.Plain("No"), () => log.Add("stayed")),
            new(Text.Plain("Yes"), () => log.Add($"left, {(Alert.IsOpen ? "another is open" : "")}")));
        Alert.Show(Text.Plain("Really?"), Text.None, new AlertButton(Text.Plain("Yes")));
        Frame.Step(0.02f);

        Press(Key.Right);
        Press(Key.Enter);
        Frame.Step(0.02f);
        Assert.Equal(["left, another is open"], log);

        Press(Key.Enter);
        Assert.False(Alert.IsOpen);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(2, 2)]
    [InlineData(5, 3)]
    public void An_alert_has_room_for_three_buttons_and_does_not_show_without_one(int given, int shown)
    {
        var buttons = Enumerable.Range(1, given).Select(static number => new AlertButton(Text.Plain($"{number}")));
        Alert.Show(Text.Plain("Quit?"), Text.None, [.. buttons]);
        Frame.Step(0.02f);
        Assert.Equal((shown, shown > 0), (World.GetAll<Button>().Count, Alert.IsOpen));
    }

    [Fact]
    public void An_alert_grows_to_fit_its_answers_but_wraps_its_message()
    {
        var message = Text.Plain(string.Join(' ', Enumerable.Repeat("word", 100)));
        _ = Alert.Ask(Text.None, message, Text.Plain("Noch einmal versuchen"), Text.Plain("Ohne Speichern weiter"));
        Frame.Step(0.02f);

        var answers = World.GetAll<Button>().FindAll(static button => button.Name.Contains(' '));
        Assert.Equal(2, answers.Count);
        Assert.All(answers, static answer => Assert.InRange(answer.Width - answer.PreferredSize.X, -0.01f, 0.01f));
    }

    [Fact]
    public void An_alert_highlights_only_the_answer_that_Enter_would_give()
    {
        var yes = new AlertButton(Text.Plain("Yes"), () => log.Add("left"));
        Alert.Show(Text.Plain("Quit?"), Text.None, new(Text.Plain("No")), yes);
        Frame.Step(0.02f);

        var answers = World.GetAll<Button>().FindAll(static button => button.Name is "No" or "Yes");
        MoveMouseTo(answers[1].LocalToCanvas(answers[1].Rectangle.Centre));
        Assert.Equal([ControlState.Normal, ControlState.Hover], answers.Select(static answer => answer.State));

        Press(Key.Enter);
        Assert.Equal(["left"], log);
    }

    /// <summary>Moves the mouse to a point in canvas units, counted from the centre.</summary>
    [Fact]
    public void A_double_click_is_recognised_after_a_restart_too()
    {
        for (int i = 0; i < 100; i++) Frame.Step(1);
        Click(new(0, 0));

        World.Clear();
        StaticState.Reset();
        var screen = World.Add(new Canvas());
        screen.Add(new Button("lower") { Size = new(100, 100), OnSubmit = () => log.Add("lower") });
        var upper = screen.Add(new Button("upper") { Size = new(100, 100) });
        upper.OnSubmit = () => upper.Active = false;

        Click(new(0, 0));
        for (int i = 0; i < 20; i++) Frame.Step(0.02f);
        Click(new(0, 0));
        Assert.Empty(log);
        Assert.False(upper.Active);
    }

    void MoveMouseTo(Vector2 point)
    {
        SimulatedInput.MoveMouseTo(canvas.CanvasToScreen(point));
        Frame.Step(0.02f);
        Frame.Step(0.02f);
    }

    void Click(Vector2 point)
    {
        MoveMouseTo(point);
        SimulatedInput.Press(PointerButton.Left);
        SimulatedInput.Release(PointerButton.Left);
        Frame.Step(0.02f);
    }

    static void Type(string text)
    {
        SimulatedInput.Type(text);
        Frame.Step(0.02f);
    }

    static void Press(params Key[] keys)
    {
        foreach (var key in keys) SimulatedInput.Press(key);
        Frame.Step(0.02f);
        foreach (var key in keys) SimulatedInput.Release(key);
        Frame.Step(0.02f);
    }
}
