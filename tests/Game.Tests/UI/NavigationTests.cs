/*
 * Plays the real game with a simulated gamepad and pointer, and checks where the focus goes and
 * what gets pressed. A test puts buttons on the inherited screen, makes one device current with
 * UseGamepad or UseMouse, sends input and lets time pass with game.Play. It then compares Focus,
 * or the log, to which each button adds its name when submitted, so the order of events is checked
 * too. The device must be chosen first, because a press that switches devices may be used up by
 * the switch. Game and gamepad are shared by the tests of this class, so held input has to be
 * released.
 */
using Engine;
using Framework;
using Xunit;
using static Engine.GamepadElement;
using static Framework.InputActionIds;

namespace Game.Tests;

/// <summary>Tests how the focus moves between UI controls, and what the buttons do to the focused one.</summary>
public sealed class NavigationTests(NavigationFixture fixture) : NavigationTest(fixture)
{
    [Theory]
    [InlineData(300, 0, 600, 0, "A")]
    [InlineData(260, -150, 300, 0, "B")]        // straight ahead is better than near
    [InlineData(100, -400, -300, 0, "B")]       // A is outside the cone, so the focus wraps around
    [InlineData(-200, 0, -500, 0, "B")]
    [InlineData(0, 300, 0, -300, "Start")]
    public void Pressing_right_focuses_the_best_element_in_that_direction_or_wraps_around(
        float x1, float y1, float x2, float y2, string expected)
    {
        // Wrapping takes the farthest element on the opposite side: with buttons at -200 and -500,
        // right leads to the one at -500. Elements straight above and below are no candidates for
        // either search, so the last row stays on "Start".
        AddButton("Start", 0, 0);
        AddButton("A", x1, y1);
        AddButton("B", x2, y2);
        UseGamepad();
        Press(DPadRight);
        Assert.Equal(expected, Focus);
    }

    [Fact]
    public void A_direction_that_is_held_repeats_after_a_while()
    {
        for (int i = 0; i < 6; i++) AddButton($"{i}", i * 120, 0);
        UseGamepad();
        gamepad.SetAxis(LeftStickX, 1);
        var steps = new List<string?>();
        // The samples are taken 0.1, 1.2, 1.35 and 1.6 seconds after the stick is tilted. The
        // first step comes at once, the first repeat only between 1.2 and 1.35, and the next one
        // sooner after that.
        foreach (float seconds in (float[])[0.1f, 1.1f, 0.15f, 0.25f]) steps.Add(After(seconds));
        // The stick is centred before the assertion, so that a failure does not leave it tilted
        // for the next test.
        gamepad.SetAxis(LeftStickX, 0);
        Assert.Equal(["1", "1", "2", "3"], steps);

        string? After(float seconds)
        {
            game.Play(seconds);
            return Focus;
        }
    }

    [Fact]
    public void The_gamepad_continues_from_the_element_that_the_pointer_focused_last()
    {
        AddButton("A", 0, 0);
        AddButton("B", 200, 0);
        UseMouse();
        game.Click("B");
        // Leaving the button takes away its selection, but the game remembers it as the place to
        // continue from.
        game.Hover("Empty");
        Assert.False(Control("B").Navigatable.Selected);
        Press(South);
        Assert.True(Control("B").Navigatable.Selected);
        Assert.Equal(["B"], log);                   // the press that switched devices did nothing else
        Press(South);
        game.Click("A");                            // only switches back to the mouse
        Assert.Equal(["B", "B"], log);
        game.Click("A");
        Assert.Equal(["B", "B", "A"], log);
    }

    [Fact]
    public void The_first_direction_leads_on_from_the_element_that_the_pointer_has_left()
    {
        AddButton("A", 0, 0);
        AddButton("B", 200, 0);
        UseMouse();
        game.Click("A").Hover("Empty");
        // Unlike the submit button, a direction is not used up by the change of device: it counts
        // from "A", which is no longer selected, and arrives at "B".
        Press(DPadRight);
        Assert.Equal("B", Focus);
    }

    [Fact]
    public void A_modal_dialog_keeps_the_focus_until_it_is_cancelled()
    {
        AddButton("Delete", 0, 0);
        AddButton("Play", 0, 100);
        UseGamepad();
        var question = screen.Add(new UIObject
        {
            Components = [new Modal(), new NavigatableGroup { onCancel = new(Close) }],
            Children = [CreateButton("Yes", -100, -100), CreateButton("No", 100, -100)],
        });
        // Up would lead from "Delete" to "Play" if the dialog let the focus out. Nothing lies
        // above "Yes" inside the dialog, so the focus stays there.
        Press(DPadUp);
        Assert.Equal("Yes", Focus);
        Press(DPadRight);
        Assert.Equal("No", Focus);
        // East is the cancel button. It runs Close, and hiding the dialog returns the focus to the
        // button that had it before.
        Press(East);
        Assert.Equal("Delete", Focus);
        Assert.False(question.Active);

        // The variable question has no value yet where Close is handed over, so the dialog is
        // found as the parent of one of its buttons.
        void Close() => Control("No").Parent!.Active = false;
    }

    [Fact]
    public void A_dialog_that_is_shown_again_while_fading_out_regains_the_focus()
    {
        AddButton("Behind", 0, 0);
        UseGamepad();
        var question = screen.Add(new UIObject { Components = [new Modal()], Children = [CreateButton("Yes")] });
        game.Play(0.05f);
        // The fade lasts a second and the game runs for only 0.05, so the dialog is still visible
        // when it loses the focus and when it is called back.
        question.FadeOut(1);
        game.Play(0.05f);
        Assert.Equal("Behind", Focus);
        question.FadeIn(1);
        game.Play(0.05f);
        Assert.Equal("Yes", Focus);
    }

    [Fact]
    public void A_panel_that_is_fading_out_ignores_clicks_but_shields_what_lies_behind_it()
    {
        AddButton("Behind", 0, 0);
        // Added later and at the same spot, "Yes" covers "Behind".
        var question = screen.Add(new UIObject { Children = [CreateButton("Yes")] });
        UseMouse();
        game.Click("Yes");
        question.FadeOut(1);
        // This click lands on the fading panel. It presses neither "Yes" nor the button below, so
        // the log does not grow.
        game.Click("Yes");
        Assert.Equal(["Yes"], log);
        UseGamepad();
        Assert.Equal("Behind", Focus);
        // The gamepad is current after the check above, and the first click would only switch
        // devices. UseMouse spends that click on an empty spot.
        UseMouse();
        // One more second ends the fade, and the same spot now belongs to "Behind".
        game.Play(1).Click("Behind");
        Assert.Equal(["Yes", "Behind"], log);
    }

    [Fact]
    public void A_lost_focus_goes_to_another_group_member_or_else_back_to_where_it_was()
    {
        AddButton("Door", 0, 100);
        UseGamepad();
        var shelf = screen.Add(new UIObject { Children = [CreateButton("Crime"), CreateButton("Drama")] });
        var group = new NavigatableGroup();
        group.onSelected += () => log.Add("at the shelf");
        group.onDeselected += () => log.Add("away");
        shelf.Add(group);
        Control("Drama").Navigatable.SetSelected();
        // Another member of the group is still usable, so the focus stays in the shelf. Once the
        // whole shelf is destroyed, it returns to "Door", which had it before.
        Control("Drama").Active = false;
        game.Play(0.05f);
        Assert.Equal("Crime", Focus);
        shelf.Destroy();
        game.Play(0.05f);
        Assert.Equal("Door", Focus);
        // The group is told about a change between its own members as well: it is deselected when
        // "Drama" disappears and selected again for "Crime".
        Assert.Equal(["at the shelf", "away", "at the shelf", "away"], log);
    }

    [Fact]
    public void The_legend_shows_the_verbs_of_the_focused_element()
    {
        var legend = screen.Add(new Legend());
        AddButton("Slot", 0, 0);
        AddButton("Quit", 0, -100);
        Control("Slot").Navigatable.InteractionInfo = new()
        {
            SubmitVerb = Text.Key("Open"), CancelVerb = Text.None, VariableActionVerb = Text.Key("Rename"),
        };
        Control("Slot").Navigatable.onVariableAction = new(() => log.Add("renamed"));
        UseGamepad();
        // West runs the variable action of "Slot" and gives the legend time to update. The empty
        // cancel verb gets no entry, so two verbs remain.
        Press(West);
        Assert.Equal(["Open", "Rename"], Shown());
        Press(DPadDown);
        // "Quit" has no such action and no verbs, so this press adds nothing to the log and the
        // legend is empty.
        Press(West);
        Assert.Empty(Shown());
        Assert.Equal(["renamed"], log);

        // Unused entries are inactive children of the legend and must be filtered out. The verb is
        // the last child of an entry.
        IEnumerable<string> Shown() =>
            from entry in legend.Children where entry.Active select ((Label)entry.Children[^1]).ShownText;
    }

    [Fact]
    public void A_hotkey_presses_its_button_from_anywhere_but_never_twice()
    {
        AddButton("Focus", 0, 0);
        AddButton("Back", 0, 100, new(UICancel));
        AddButton("Confirm", 0, 200, new(UISubmit));
        AddButton("Burn", 0, 300, new(VariableInput) { holdButton = true });
        UseGamepad();
        Press(East);
        // "Burn" has to be held, so a short press does not reach it.
        Press(West);
        Assert.Equal(["Back"], log);
        Control("Confirm").Navigatable.SetSelected();
        game.Play(0.05f);
        // South now has two ways to press "Confirm", as its hotkey and as the submit of the
        // focused element. The log must show the name once.
        Press(South);
        gamepad.Press(West);
        // A second is long enough to complete the hold.
        game.Play(1);
        gamepad.Release(West);
        Assert.Equal(["Back", "Confirm", "Burn"], log);
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void A_short_press_is_enough_for_hold_buttons_if_the_player_wants_that(bool mustHold, int presses)
    {
        // The setting belongs to the running game and not to the screen, so destroying the screen
        // does not undo it; the last line resets it.
        SettingID.EnableHoldButtons.TrySetValue(mustHold);
        AddButton("Burn", 0, 0, new(VariableInput) { holdButton = true });
        UseGamepad();
        Press(West);
        Assert.Equal(presses, log.Count);
        SettingsManager.Instance!.TryReset(SettingID.EnableHoldButtons);
    }

    [Fact]
    public void A_hotkey_can_answer_other_events_and_press_what_cannot_take_the_focus()
    {
        AddButton("Focus", 0, 0);
        AddButton("Released", 0, 100, new(UICancel) { inputEvents = [new(InputEventType.ButtonJustReleased)] });
        AddButton("For pointer", 0, 200, new(VariableInput) { ignoreNavigatability = true });
        AddButton("Hidden", 0, 300, new(VariableInput));
        // Neither button can take the focus now. That also silences the hotkey of "Hidden", while
        // ignoreNavigatability keeps the one of "For pointer" working.
        foreach (string name in (string[])["For pointer", "Hidden"]) Control(name).ForPointerOnly();
        UseGamepad();
        gamepad.Press(East);
        game.Play(0.1f);
        // The hotkey lists only the release as its event, so holding the button down does nothing
        // yet.
        Assert.Empty(log);

        gamepad.Release(East);
        game.Play(0.1f);
        Press(West);
        Assert.Equal(["Released", "For pointer"], log);
    }

    [Fact]
    public void A_hotkey_can_do_something_else_than_press_its_button()
    {
        // The first event only runs its callback. The second leaves CallSubmit at its default and
        // also presses the button, after the callback, hence "up" before "Ring".
        HotkeyEvent[] events =
        [
            new(InputEventType.ButtonJustPressed, CallSubmit: false, () => log.Add("down")),
            new(InputEventType.ButtonJustReleased, OnEvent: () => log.Add("up")),
        ];
        AddButton("Focus", 0, 0);
        AddButton("Ring", 0, 100, new(UICancel) { inputEvents = events });
        AddButton("Burn", 0, 200, new(VariableInput)
        {
            holdButton = true, holdButtonCallSubmit = false, onButtonHoldEventTriggered = () => log.Add("held"),
        });
        UseGamepad();
        Press(East);
        gamepad.Press(West);
        game.Play(1);
        gamepad.Release(West);

        Assert.Equal(["down", "up", "Ring", "held"], log);
    }

    [Fact]
    public void A_hotkey_can_move_to_another_button_with_all_its_prompts()
    {
        ButtonPrompt own = new(UICancel), other = new(UICancel);
        HotkeySubmitBehaviour hotkey = new(UICancel) { hotkeyDisplay = own, additionalHotkeyDisplays = [other] };
        AddButton("Focus", 0, 0);
        AddButton("Burn", 0, 100, hotkey);
        UseGamepad();

        // Changing the action at run time has to move the input and both prompts: East stops
        // working, West takes over.
        hotkey.ActionID = VariableInput;
        Press(East);
        Assert.Empty(log);
        Press(West);
        Assert.Equal(["Burn"], log);
        Assert.Equal(("!VariableInput", "!VariableInput"), (GetGlyph(own), GetGlyph(other)));

        // An ActionID of -1 unbinds the hotkey: West no longer presses the button, and the prompts
        // show the empty text.
        hotkey.ActionID = -1;
        Press(West);
        Assert.Equal(["Burn"], log);
        Assert.Equal((Text.None.Name, Text.None.Name), (GetGlyph(own), GetGlyph(other)));

        // Reads the name of the text in the prompt's label. Single throws if a prompt does not
        // have exactly one label.
        static string? GetGlyph(ButtonPrompt prompt) => prompt.Children.OfType<Label>().Single().Text.Name;
    }

    [Fact]
    public void Pressing_right_on_a_slider_changes_its_value_and_keeps_the_focus()
    {
        var slider = screen.Add(new PaperSlider("Loudness"));
        // This button lies to the right as a rival target. The focus would go there if the slider
        // passed the move on instead of using it up.
        AddButton("Beside", 400, 0);
        UseGamepad();
        Press(DPadRight);
        Assert.Equal(("Loudness", 0.1f), (Focus, slider.Value));
    }

    [Fact]
    public void A_list_scrolls_to_keep_the_focused_row_in_view()
    {
        var rows = Enumerable.Range(0, 9)
            .Select(static i => new ListRow(new NameText(Text.Plain($"{i}"))) { Name = $"{i}" });
        var list = screen.Add(new PaperList([.. rows]) { Size = new(300, 200) });
        UseGamepad();
        for (int i = 0; i < 4; i++) Press(DPadDown);
        // Gives the scrolling time to come to rest before the offset is read.
        game.Play(0.2f);
        // Rows are 72 high, so the lower edge of row "4" is at 5 * 72 = 360. In a view of 200, the
        // content has to move by 160 to show it completely, and no further.
        Assert.Equal(("4", 5 * 72 - 200), (Focus, MathF.Round(list.View.Content.Offset.Y)));
    }

    [Fact]
    public void Action_tokens_show_the_glyphs_of_the_current_device()
    {
        UseMouse();
        Assert.Equal("key-blank Enter, mouse-left, mouse-right, mouse-wheel", Buttons("!UISubmit !DragView"));
        UseGamepad();
        Assert.Equal(
            "pad-south, pad-trigger-right, pad-shoulder-right",
            Buttons("!UISubmit !ScrollRightAlt !ScrollRight"));
        // This token names a mouse button outright and keeps its mouse glyph even while the
        // gamepad is current.
        Assert.Equal("mouse-left", Buttons("!LeftClick"));

        static string Buttons(string text)
        {
            // Each pair replaces its own token, so the text has to pass through all of them before
            // it is parsed.
            foreach (var pair in LocalizationManager.ButtonGlyphPairs) text = pair.ApplyTo(text);
            return string.Join(", ", from symbol in RichText.Parse(text)
                                     where symbol.Picture is not null
                                     select $"{symbol.Picture!.Picture.Name[6..]} {symbol.Picture.Caption}".TrimEnd());
        }
    }

    [Theory]
    [InlineData(true, true, "outer")]
    [InlineData(true, false, "inner")]
    [InlineData(false, true, "button")]         // an inactive group ends the climb
    public void Cancel_goes_to_the_outermost_group_that_accepts_it(
        bool isInnerActive, bool isOuterActive, string expected)
    {
        // Active here switches the cancel event and not the group's object. The search climbs from
        // the button: with both events active it ends at "outer", without the outer one at
        // "inner", and an inactive inner one keeps it from reaching "outer" at all.
        var inner = new NavigatableGroup { onCancel = new(() => log.Add("inner")) { Active = isInnerActive } };
        var button = CreateButton("Button");
        button.Navigatable.onCancel = new(() => log.Add("button"));
        screen.Get<NavigatableGroup>()!.onCancel = new(() => log.Add("outer")) { Active = isOuterActive };
        screen.Add(new UIObject { Components = [inner], Children = [button] });
        UseGamepad();
        Press(East);
        Assert.Equal([expected], log);
    }

    [Fact]
    public void An_element_that_selects_itself_on_enable_takes_the_focus_once_and_blocks_nothing()
    {
        AddButton("Old", 0, 0);
        UseGamepad();
        var button = CreateButton("New", 300, 0);
        // Has to be set before the button is added, as adding it to the screen enables it.
        button.Navigatable.selectOnEnable = true;
        screen.Add(button);
        game.Play(0.05f);
        Assert.Equal("New", Focus);
        // The button is still enabled but does not pull the focus back, so ordinary moves work
        // again.
        Press(DPadLeft);
        Assert.Equal("Old", Focus);
    }

    [Fact]
    public void Selecting_a_group_selects_nothing_unless_it_has_a_select_behaviour()
    {
        AddButton("Outside", 0, 100);
        UseGamepad();
        var group = new NavigatableGroup();
        screen.Add(new UIObject { Components = [group], Children = [CreateButton("Inside")] });
        // A group does not take the focus itself and, without a selectBehaviour, names no member
        // that should.
        group.SetSelected();
        Assert.Equal("Outside", Focus);

        group.selectBehaviour = new FirstInGroup();
        group.SetSelected();
        Assert.Equal("Inside", Focus);
    }

    [Fact]
    public void The_inspect_button_triggers_hotkeys_but_does_not_inspect_the_focused_element()
    {
        AddButton("Book", 0, 0);
        AddButton("Journal", 0, 100, new(Inspect));
        Control("Book").Navigatable.onInspect = new(() => log.Add("inspected"));
        UseGamepad();
        // North triggers the Inspect action. "Journal" has a hotkey for it and is pressed, while
        // the onInspect of the focused "Book" is not called.
        Press(North);
        Assert.Equal(["Journal"], log);
    }

    sealed class FirstInGroup : NavigationBehavior
    {
        /// <summary>
        /// Works only as a group's selectBehaviour, where the origin is the group being selected:
        /// the cast throws for any other kind of element. If the group has no usable member,
        /// GetFirst returns null and nothing is chosen.
        /// </summary>
        public override NavigatableBase? GetNextNavigatable(NavigationEventData data) =>
            ((NavigatableGroup)data.origin!).GetFirst();
    }

    [Fact]
    public void Of_several_elements_that_appear_together_only_the_first_takes_the_focus()
    {
        AddButton("Start", 0, 0);
        UseGamepad();
        var group = new UIObject("Group") { Components = [new NavigatableGroup()] };
        foreach (string name in (string[])["First", "Second"])
        {
            var button = group.Add(CreateButton(name, 0, -100));
            button.Navigatable.selectOnEnable = true;
            // Both buttons ask for the focus when enabled. This flag makes "Second" hold back, as
            // it is not the first of its group.
            button.Navigatable.onlyIfFirstInNavigationgroup = true;
            // Starts as not usable and becomes usable on being enabled, so the check for the first
            // member has to work while the buttons are only just changing.
            button.Navigatable.IsNavigatable = false;
            button.Navigatable.setNavigatableOnEnableToTrue = true;
        }

        // The group is complete before it joins the screen, so that both buttons are enabled
        // together.
        screen.Add(group);
        game.Play(0.05f);
        Assert.Equal("First", Focus);
    }
}
