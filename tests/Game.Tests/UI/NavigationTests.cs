using Engine;
using Xunit;
using static Engine.GamepadElement;
using static Game.InputActionIds;

namespace Game.Tests;

/// <summary>Plays with all devices on small screens, which lie over the first page of the real game.</summary>
public sealed class NavigationTests(NavigationTests.Desk desk) : IClassFixture<NavigationTests.Desk>, IDisposable
{
    public sealed class Desk : IDisposable
    {
        public readonly GameHost Game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
        public readonly SimulatedGamepad Gamepad = new();

        public Desk() => Game.Play(0.05f);          // a button pressed before the game has found the gamepad is lost

        public void Dispose()
        {
            Gamepad.Dispose();
            Game.Dispose();
        }
    }

    readonly List<string> log = [];
    readonly Canvas screen = World.Add(new Canvas { Order = 10, Components = [Closed()] });

    static string? Focus => NavigatableBase.currentElement?.Object.Name;

    [Theory]
    [InlineData(300, 0, 600, 0, "A")]
    [InlineData(260, -150, 300, 0, "B")]        // straight ahead is better than near
    [InlineData(100, -400, -300, 0, "B")]       // A lies too far aside, so it goes round to the other end
    [InlineData(-200, 0, -500, 0, "B")]
    [InlineData(0, 300, 0, -300, "Start")]
    public void A_push_to_the_right_finds_the_best_thing_there(float x1, float y1, float x2, float y2, string expected)
    {
        Add("Start", 0, 0);
        Add("A", x1, y1);
        Add("B", x2, y2);
        HoldGamepad();
        Press(DPadRight);
        Assert.Equal(expected, Focus);
    }

    [Fact]
    public void A_direction_that_is_held_repeats_after_a_while()
    {
        for (int i = 0; i < 6; i++) Add($"{i}", i * 120, 0);
        HoldGamepad();
        desk.Gamepad.SetAxis(LeftStickX, 1);
        var steps = new List<string?>();
        foreach (float seconds in (float[])[0.1f, 1.1f, 0.15f, 0.25f]) steps.Add(After(seconds));
        desk.Gamepad.SetAxis(LeftStickX, 0);
        Assert.Equal(["1", "1", "2", "3"], steps);

        string? After(float seconds)
        {
            desk.Game.Play(seconds);
            return Focus;
        }
    }

    [Fact]
    public void The_pointer_takes_the_focus_along_and_the_gamepad_finds_it_there()
    {
        Add("A", 0, 0);
        Add("B", 200, 0);
        TakeMouse();
        desk.Game.Click("B");
        desk.Game.Hover("Empty");
        Assert.False(Control("B").Navigatable.Selected);
        Press(South);
        Assert.True(Control("B").Navigatable.Selected);
        Assert.Equal(["B"], log);                   // the press that took over did nothing else
        Press(South);
        desk.Game.Click("A");                       // gives the game back to the mouse
        Assert.Equal(["B", "B"], log);
        desk.Game.Click("A");
        Assert.Equal(["B", "B", "A"], log);
    }

    [Fact]
    public void A_question_keeps_the_focus_until_it_is_answered()
    {
        Add("Delete", 0, 0);
        Add("Play", 0, 100);
        HoldGamepad();
        var question = screen.Add(new UIObject
        {
            Components = [Closed(cancel: () => Control("No").Parent!.Active = false)],
            Children = [new TextButton("Yes") { Offset = new(-100, -100) }, new TextButton("No") { Offset = new(100, -100) }],
        });
        Press(DPadUp);
        Assert.Equal("Yes", Focus);
        Press(DPadRight);
        Assert.Equal("No", Focus);
        Press(East);
        Assert.Equal("Delete", Focus);
        Assert.False(question.Active);
    }

    [Fact]
    public void A_question_that_turns_back_while_it_fades_away_has_the_focus_again()
    {
        Add("Behind", 0, 0);
        HoldGamepad();
        var question = screen.Add(new UIObject { Components = [Closed()], Children = [new TextButton("Yes")] });
        desk.Game.Play(0.05f);
        question.FadeOut(1);
        desk.Game.Play(0.05f);
        Assert.Equal("Behind", Focus);
        question.FadeIn(1);
        desk.Game.Play(0.05f);
        Assert.Equal("Yes", Focus);
    }

    [Fact]
    public void What_fades_away_answers_no_more_but_shields_what_lies_behind_until_it_is_gone()
    {
        Add("Behind", 0, 0);
        var question = screen.Add(new UIObject { Children = [new TextButton("Yes") { OnSubmit = () => log.Add("Yes") }] });
        TakeMouse();
        desk.Game.Click("Yes");
        question.FadeOut(1);
        desk.Game.Click("Yes");
        Assert.Equal(["Yes"], log);
        HoldGamepad();
        Assert.Equal("Behind", Focus);
        TakeMouse();
        desk.Game.Play(1).Click("Behind");
        Assert.Equal(["Yes", "Behind"], log);
    }

    [Fact]
    public void Where_something_goes_its_neighbour_gets_the_focus_and_where_all_go_what_had_it_before()
    {
        Add("Door", 0, 100);
        HoldGamepad();
        var shelf = screen.Add(new UIObject { Children = [new TextButton("Crime"), new TextButton("Drama")] });
        shelf.Add(new NavigatableGroup { onSelected = () => log.Add("at the shelf"), onDeselected = () => log.Add("away") });
        Control("Drama").Navigatable.SetSelected();
        Control("Drama").Active = false;
        desk.Game.Play(0.05f);
        Assert.Equal("Crime", Focus);
        shelf.Destroy();
        desk.Game.Play(0.05f);
        Assert.Equal("Door", Focus);
        Assert.Equal(["at the shelf", "away", "at the shelf", "away"], log);
    }

    [Fact]
    public void A_legend_says_what_the_buttons_do_here()
    {
        var legend = screen.Add(new Legend());
        Add("Slot", 0, 0);
        Add("Quit", 0, -100);
        Control("Slot").Navigatable.InteractionInfo = new("Open", CancelVerb: "", VariableActionVerb: "Rename");
        Control("Slot").Navigatable.onVariableAction = new(() => log.Add("renamed"));
        HoldGamepad();
        Press(West);
        Assert.Equal(["Open", "Rename"], Shown());
        Press(DPadDown);
        Press(West);
        Assert.Empty(Shown());
        Assert.Equal(["renamed"], log);

        IEnumerable<string> Shown() => from entry in legend.Children where entry.Active select ((Label)entry.Children[^1]).ShownText;
    }

    [Fact]
    public void A_hotkey_presses_its_button_from_anywhere_but_never_twice()
    {
        Add("Focus", 0, 0);
        Add("Back", 0, 100, new(UICancel));
        Add("Confirm", 0, 200, new(UISubmit));
        Add("Burn", 0, 300, new(VariableInput) { holdButton = true });
        HoldGamepad();
        Press(East);
        Press(West);
        Assert.Equal(["Back"], log);
        Control("Confirm").Navigatable.SetSelected();
        desk.Game.Play(0.05f);
        Press(South);
        desk.Gamepad.Press(West);
        desk.Game.Play(1);
        desk.Gamepad.Release(West);
        Assert.Equal(["Back", "Confirm", "Burn"], log);
    }

    [Fact]
    public void Left_and_right_change_a_value_and_do_not_lead_away()
    {
        var slider = screen.Add(new PaperSlider("Loudness"));
        Add("Beside", 400, 0);
        HoldGamepad();
        Press(DPadRight);
        Assert.Equal(("Loudness", 0.1f), (Focus, slider.Value));
    }

    [Fact]
    public void A_list_follows_the_focus()
    {
        var rows = Enumerable.Range(0, 9).Select(static i => new ListRow(new NameText($"{i}")) { Name = $"{i}" });
        var list = screen.Add(new PaperList([.. rows]) { Size = new(300, 200) });
        HoldGamepad();
        for (int i = 0; i < 4; i++) Press(DPadDown);
        desk.Game.Play(0.2f);
        Assert.Equal(("4", 5 * 72 - 200), (Focus, MathF.Round(list.View.Content.Offset.Y)));
    }

    [Fact]
    public void Texts_show_the_buttons_of_the_device_in_hand()
    {
        TakeMouse();
        Assert.Equal("key-blank Enter, mouse-right, mouse-wheel", Buttons("!UISubmit !DragView"));
        HoldGamepad();
        Assert.Equal("pad-south, pad-trigger-right, pad-shoulder-right", Buttons("!UISubmit !ScrollRightAlt !ScrollRight"));
        Assert.Equal("mouse-left", Buttons("!LeftClick"));

        static string Buttons(string text)
        {
            foreach (var pair in LocalizationManager.ButtonGlyphPairs) text = pair.ApplyTo(text);
            return string.Join(", ", from symbol in RichText.Parse(text)
                                     where symbol.Picture is not null
                                     select $"{symbol.Picture!.Picture.Name[6..]} {symbol.Picture.Caption}".TrimEnd());
        }
    }

    public void Dispose() => screen.Destroy();

    void Add(string name, float x, float y, HotkeySubmitBehaviour? hotkey = null)
    {
        var button = new TextButton(name) { Offset = new(x, y), Size = new(100, 72), OnSubmit = () => log.Add(name) };
        if (hotkey is not null) button.Add(hotkey);
        screen.Add(button);
    }

    /// <summary>Takes the focus, and does not let it out.</summary>
    static NavigatableGroup Closed(Action? cancel = null) => new() { selectOnEnable = true, moveBehavior = new GetNextInGroup(), onCancel = new(cancel) };

    Control Control(string name) => (Control)screen.Find(name)!;

    /// <summary>The screen gives the focus to its first thing.</summary>
    void HoldGamepad()
    {
        Press(RightShoulder);
        screen.Get<NavigatableGroup>()!.SetSelected();
        desk.Game.Play(0.05f);
    }

    void TakeMouse()
    {
        screen.Add(new UIObject("Empty") { Offset = new(-800, -400), Size = new(10, 10) });
        desk.Game.Play(0.05f);
        desk.Game.Click("Empty");
    }

    void Press(GamepadElement button)
    {
        desk.Gamepad.Press(button);
        desk.Game.Play(0.05f);
        desk.Gamepad.Release(button);
        desk.Game.Play(0.05f);
    }
}
