using System.Numerics;
using Xunit;
using static Engine.InputEventType;

namespace Engine.Tests;

/// <summary>Tests input actions and the devices that drive them.</summary>
public sealed class InputTests : EngineTest
{
    const int Move = 1, Jump = 2;

    readonly InputPlayer player = InputPlayer.Instance = new(new InputMap
    {
        longPressTime = 0.6f,
        repeatTime = 0.2f,
        actions =
        [
            new() { id = Move, name = "Move", keyboard = ["-A", "D"], gamepad = ["LeftStickX"] },
            new() { id = Jump, name = "Jump", keyboard = ["Space"], mouse = ["Left"], gamepad = ["South"] },
        ],
    });

    // Each character is a frame of 0.1 seconds. '#' means that the key is down, '!' that the listener is called.
    [Theory]
    [InlineData(Update, "..##..", "!!!!!!")]
    [InlineData(ButtonPressed, "..##..", "..!!..")]
    [InlineData(ButtonUnpressed, "..##..", "!!..!!")]
    [InlineData(ButtonJustPressed, ".##.#.", ".!..!.")]
    [InlineData(ButtonJustReleased, ".##.#.", "...!.!")]
    [InlineData(ButtonJustDoublePressed, "#.#.#.#....#", "..!...!.....")]
    [InlineData(ButtonDoublePressJustReleased, "#.##.", "....!")]
    [InlineData(ButtonJustSinglePressed, "#.....#.#...", "...!........")]      // once no second press can follow
    [InlineData(ButtonSinglePressed, "######", "...!!!")]
    [InlineData(ButtonJustShortPressed, "#########", "...!.....")]
    [InlineData(ButtonShortPressed, "#########", "...!!!...")]
    [InlineData(ButtonShortPressJustReleased, "####.#########.", "....!..........")]
    [InlineData(ButtonJustLongPressed, "#########.###.", "......!.......")]
    [InlineData(ButtonLongPressJustReleased, "########.###.", "........!....")]
    [InlineData(ButtonRepeating, "#.#####.", "!.!.!.!.")]
    public void Listeners_are_called_in_the_frames_of_their_event(InputEventType type, string key, string calls)
    {
        string actual = "";
        void MarkCall(InputEvent _) => actual = actual[..^1] + '!';

        player[Jump].Subscribe(type, MarkCall);
        foreach (char state in key)
        {
            actual += '.';
            if (state == '#') SimulatedInput.Press(Key.Space);
            else SimulatedInput.Release(Key.Space);
            Frame.Step(0.1001f);
        }
        player[Jump].Unsubscribe(type, MarkCall);
        Frame.Step(0.1f);

        Assert.Equal(calls, actual);
    }

    [Fact]
    public void An_axis_has_a_button_at_either_end()
    {
        var move = player[Move];
        int leftPresses = 0;
        move.Subscribe(NegativeButtonJustPressed, _ => leftPresses++);

        StepAfter(() => SimulatedInput.Press(Key.A));
        Assert.Equal((-1, true, false, 1), (move.Axis, move.Negative.WentDown, move.IsHeld, leftPresses));

        StepAfter(() => SimulatedInput.Press(Key.D));
        Assert.Equal((0, true), (move.Axis, move.Negative.WentUp));
    }

    [Fact]
    public void A_tap_shorter_than_a_frame_is_not_lost()
    {
        SimulatedInput.Press(PointerButton.Left);
        SimulatedInput.Release(PointerButton.Left);
        Step();
        Assert.True(player[Jump].WentDown && player.AnyWentDown);

        Step();
        Assert.True(player[Jump].WentUp && !player.AnyWentDown);
    }

    [Fact]
    public void A_key_held_while_its_map_was_disabled_is_ignored_until_pressed_again()
    {
        var keyboard = player.Maps.First(map => map.Controller is ControllerKind.Keyboard);
        StepAfter(() => SimulatedInput.Press(Key.Space));
        StepAfter(() => keyboard.Enabled = false);
        Assert.True(player[Jump].WentUp);

        StepAfter(() => keyboard.Enabled = true);
        Assert.False(player[Jump].IsHeld);

        StepAfter(() => SimulatedInput.Release(Key.Space));
        StepAfter(() => SimulatedInput.Press(Key.Space));
        Assert.True(player[Jump].WentDown);
    }

    [Fact]
    public void A_rebound_action_responds_to_its_new_key_only()
    {
        var binding = player[Jump].Bindings[0];
        Assert.Equal("Space", binding.ElementName);

        binding.Element = (int)Key.J;
        StepAfter(() => SimulatedInput.Press(Key.Space));
        Assert.False(player[Jump].IsHeld);

        StepAfter(() => SimulatedInput.Press(Key.J));
        Assert.Equal((true, "J"), (player[Jump].WentDown, binding.ElementName));
    }

    [Fact]
    public void Keys_produce_text_and_no_actions_while_typing()
    {
        string text = "";
        Keyboard.OnText += typed => text += typed;
        Keyboard.StartTyping();

        SimulatedInput.Press(Key.Space);
        SimulatedInput.Type("ö ");
        Step();

        Assert.Equal(("ö ", false, true), (text, player[Jump].IsHeld, Keyboard.WentDown(Key.Space)));
        Keyboard.StopTyping();
    }

    [Fact]
    public void Enter_is_none_while_Alt_is_held()
    {
        SimulatedInput.Press(Key.LeftAlt);
        StepAfter(() => SimulatedInput.Press(Key.Enter));
        Assert.False(Keyboard.WentDown(Key.Enter));

        SimulatedInput.Release(Key.Enter);
        SimulatedInput.Release(Key.LeftAlt);
        StepAfter(() => SimulatedInput.Press(Key.Enter));
        Assert.True(Keyboard.WentDown(Key.Enter));
    }

    [Fact]
    public void Gamepads_drive_actions_and_release_them_when_unplugged_mid_press()
    {
        using (var first = new SimulatedGamepad(vendor: 0x054c, product: 0x0ce6))
        using (var second = new SimulatedGamepad())
        {
            Step();
            StepAfter(() => second.SetAxis(GamepadElement.LeftStickX, 1));
            Assert.Equal((1, ControllerKind.Joystick), (player[Move].Axis, LastController.Kind));

            StepAfter(() => first.Press(GamepadElement.South));
            Assert.True(player[Jump].WentDown);
            Assert.Equal(GamepadMarks.Shapes, LastController.Gamepad!.Marks);

            LastController.Gamepad.Rumble(0.5f, 0.25f, seconds: 1);
            Assert.Equal(new(0.5f, 0.25f), first.Rumble, new ApproximateComparer());
        }

        Step();
        Assert.Equal((0, true, null), (player[Move].Axis, player[Jump].WentUp, LastController.Gamepad));

        StepAfter(() => SimulatedInput.Press(Key.Space));
        Assert.Equal((true, ControllerKind.Keyboard), (player[Jump].WentDown, LastController.Kind));
    }

    [Fact]
    public void The_pointer_reports_buttons_scrolling_and_pixels_from_the_bottom_left()
    {
        SimulatedInput.MoveMouseTo(new(100, 700));
        SimulatedInput.Press(PointerButton.Right);
        SimulatedInput.Scroll(new(0, -2));
        Step();
        Assert.Equal(
            (new Vector2(100, 700), true, new Vector2(0, -2)),
            (Pointer.Position, Pointer.WentDown(PointerButton.Right), Pointer.Scroll));

        StepAfter(() => SimulatedInput.Release(PointerButton.Right));
        Assert.Equal((true, default(Vector2)), (Pointer.WentUp(PointerButton.Right), Pointer.Scroll));
    }

    [Fact]
    public void A_touch_goes_through_all_phases_and_is_then_removed()
    {
        var phases = new List<TouchPhase>();
        foreach (var phase in new TouchPhase?[] { TouchPhase.Began, TouchPhase.Moved, null, TouchPhase.Ended })
        {
            if (phase is { } change) SimulatedInput.Touch(7, new(640, 90), change);
            Step();
            Assert.Equal(new(640, 90), Touches.Get(0).Position, new ApproximateComparer());
            phases.Add(Touches.Get(0).Phase);
        }

        Step();
        Assert.Equal((0, "Began Moved Stationary Ended"), (Touches.Count, string.Join(' ', phases)));
    }

    [Fact]
    public void A_touch_shorter_than_a_frame_still_reports_its_beginning_and_its_end()
    {
        SimulatedInput.Touch(7, default, TouchPhase.Began);
        StepAfter(() => SimulatedInput.Touch(7, default, TouchPhase.Ended));
        Assert.Equal(TouchPhase.Began, Touches.Get(0).Phase);

        Step();
        Assert.Equal(TouchPhase.Ended, Touches.Get(0).Phase);
    }

    [Fact]
    public void A_misspelled_key_is_reported_with_its_file_and_a_suggestion()
    {
        string file = Path.Combine(Directory.CreateTempSubdirectory().FullName, "keys.json");
        File.WriteAllText(file, """
            { "kind": "InputMap", "name": "keys", "actions": [ { "id": 1, "keyboard": ["-A", "Spcae"] } ] }
            """);

        Assert.Equal(
            "keys.json: keys.actions[0].keyboard[1]: there is no Key 'Spcae': did you mean 'Space'?",
            Assert.Throws<ContentError>(() => InputPlayer.Load(file)).Message);
    }

    static void Step() => Frame.Step(0.02f);

    static void StepAfter(Action input)
    {
        input();
        Step();
    }

    class ApproximateComparer : IEqualityComparer<Vector2>
    {
        public bool Equals(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 0.01f;
        public int GetHashCode(Vector2 _) => 0;
    }
}
