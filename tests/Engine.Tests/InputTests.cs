using System.Numerics;
using Xunit;
using static Engine.InputEventType;

namespace Engine.Tests;

public sealed class InputTests : EngineTest
{
    const int Move = 1, Jump = 2;

    readonly InputPlayer player = InputPlayer.Instance = new(new InputMap
    {
        longPressTime = 0.6f, repeatTime = 0.2f,
        actions =
        [
            new() { id = Move, name = "Move", keyboard = ["-A", "D"], gamepad = ["LeftStickX"] },
            new() { id = Jump, name = "Jump", keyboard = ["Space"], mouse = ["Left"], gamepad = ["South"] },
        ],
    });

    // One letter a frame of 0.1 seconds: '#' the key is down, '!' the listener is called.
    [Theory]
    [InlineData(Update, "..##..", "!!!!!!")]
    [InlineData(ButtonPressed, "..##..", "..!!..")]
    [InlineData(ButtonUnpressed, "..##..", "!!..!!")]
    [InlineData(ButtonJustPressed, ".##.#.", ".!..!.")]
    [InlineData(ButtonJustReleased, ".##.#.", "...!.!")]
    [InlineData(ButtonJustDoublePressed, "#.#.#.#....#", "..!...!.....")]
    [InlineData(ButtonDoublePressJustReleased, "#.##.", "....!")]
    [InlineData(ButtonJustSinglePressed, "#.....#.#...", "...!........")]      // known when no second press can follow
    [InlineData(ButtonSinglePressed, "######", "...!!!")]
    [InlineData(ButtonJustShortPressed, "#########", "...!.....")]
    [InlineData(ButtonShortPressed, "#########", "...!!!...")]
    [InlineData(ButtonShortPressJustReleased, "####.#########.", "....!..........")]
    [InlineData(ButtonJustLongPressed, "#########.###.", "......!.......")]
    [InlineData(ButtonLongPressJustReleased, "########.###.", "........!....")]
    [InlineData(ButtonRepeating, "#.#####.", "!.!.!.!.")]
    public void Listeners_hear_of_a_press_when_they_asked_for(InputEventType type, string key, string calls)
    {
        string heard = "";
        void Hear(InputEvent _) => heard = heard[..^1] + '!';

        player[Jump].Subscribe(type, Hear);
        foreach (char state in key)
        {
            heard += '.';
            if (state == '#') SimulatedInput.Press(Key.Space); else SimulatedInput.Release(Key.Space);
            Frame.Step(0.1001f);
        }
        player[Jump].Unsubscribe(type, Hear);
        Frame.Step(0.1f);
        Assert.Equal(calls, heard);
    }

    [Fact]
    public void An_axis_has_a_button_at_either_end()
    {
        int left = 0;
        player[Move].Subscribe(NegativeButtonJustPressed, _ => left++);
        After(() => SimulatedInput.Press(Key.A));
        Assert.Equal((-1, true, false, 1), (player[Move].Axis, player[Move].Negative.WentDown, player[Move].IsHeld, left));
        After(() => SimulatedInput.Press(Key.D));
        Assert.Equal((0, true), (player[Move].Axis, player[Move].Negative.WentUp));
    }

    [Fact]
    public void A_tap_shorter_than_a_frame_is_not_lost()
    {
        After(() => { SimulatedInput.Press(PointerButton.Left); SimulatedInput.Release(PointerButton.Left); });
        Assert.True(player[Jump].WentDown && player.AnyWentDown);
        After(() => { });
        Assert.True(player[Jump].WentUp && !player.AnyWentDown);
    }

    [Fact]
    public void What_was_held_while_input_was_off_is_no_press()
    {
        var keyboard = player.Maps.First(map => map.Controller is ControllerKind.Keyboard);
        After(() => SimulatedInput.Press(Key.Space));
        After(() => keyboard.Enabled = false);
        Assert.True(player[Jump].WentUp);
        After(() => keyboard.Enabled = true);
        Assert.False(player[Jump].IsHeld);
        After(() => SimulatedInput.Release(Key.Space));
        After(() => SimulatedInput.Press(Key.Space));
        Assert.True(player[Jump].WentDown);
    }

    [Fact]
    public void An_action_can_be_given_another_key()
    {
        var binding = player[Jump].Bindings[0];
        Assert.Equal("Space", binding.ElementName);
        binding.Element = (int)Key.J;
        After(() => SimulatedInput.Press(Key.Space));
        Assert.False(player[Jump].IsHeld);
        After(() => SimulatedInput.Press(Key.J));
        Assert.Equal((true, "J"), (player[Jump].WentDown, binding.ElementName));
    }

    [Fact]
    public void Typing_writes_and_does_not_steer()
    {
        string text = "";
        Keyboard.OnText += typed => text += typed;
        Keyboard.StartTyping();
        After(() => { SimulatedInput.Press(Key.Space); SimulatedInput.Type("ö "); });
        Assert.Equal(("ö ", false, true), (text, player[Jump].IsHeld, Keyboard.WentDown(Key.Space)));
        Keyboard.StopTyping();
    }

    [Fact]
    public void Gamepads_come_and_go_in_the_middle_of_a_press()
    {
        using (var first = new SimulatedGamepad(vendor: 0x054c, product: 0x0ce6))
        using (var second = new SimulatedGamepad())
        {
            After(() => { });
            After(() => second.SetAxis(GamepadElement.LeftStickX, 1));
            Assert.Equal((1, ControllerKind.Joystick), (player[Move].Axis, LastController.Kind));
            After(() => first.Press(GamepadElement.South));
            Assert.True(player[Jump].WentDown);
            Assert.Equal("ps5", LastController.Gamepad!.Model);
            Gamepad.RumbleStrength = 0.5f;
            LastController.Gamepad.Rumble(1, 0.5f, seconds: 1);
            Assert.Equal(new(0.5f, 0.25f), first.Rumble, new Near());
        }
        After(() => { });
        Assert.Equal((0, true, null), (player[Move].Axis, player[Jump].WentUp, LastController.Gamepad));
        After(() => SimulatedInput.Press(Key.Space));
        Assert.Equal((true, ControllerKind.Keyboard), (player[Jump].WentDown, LastController.Kind));
    }

    [Fact]
    public void The_pointer_counts_pixels_from_the_lower_left()
    {
        After(() => { SimulatedInput.MoveMouseTo(new(100, 700)); SimulatedInput.Press(PointerButton.Right); SimulatedInput.Scroll(new(0, -2)); });
        Assert.Equal((new Vector2(100, 700), true, new Vector2(0, -2)), (Pointer.Position, Pointer.WentDown(PointerButton.Right), Pointer.Scroll));
        After(() => SimulatedInput.Release(PointerButton.Right));
        Assert.Equal((true, default(Vector2)), (Pointer.WentUp(PointerButton.Right), Pointer.Scroll));
    }

    [Fact]
    public void A_finger_begins_moves_rests_and_ends()
    {
        var phases = new List<TouchPhase>();
        foreach (var phase in new TouchPhase?[] { TouchPhase.Began, TouchPhase.Moved, null, TouchPhase.Ended })
        {
            After(() => { if (phase is { } change) SimulatedInput.Touch(7, new(640, 90), change); });
            Assert.Equal(new(640, 90), Touches.Get(0).Position, new Near());
            phases.Add(Touches.Get(0).Phase);
        }
        After(() => { });
        Assert.Equal((0, "Began Moved Stationary Ended"), (Touches.Count, string.Join(' ', phases)));
    }

    [Fact]
    public void A_finger_that_stays_less_than_a_frame_begins_and_ends_too()
    {
        SimulatedInput.Touch(7, default, TouchPhase.Began);
        After(() => SimulatedInput.Touch(7, default, TouchPhase.Ended));
        Assert.Equal(TouchPhase.Began, Touches.Get(0).Phase);
        After(() => { });
        Assert.Equal(TouchPhase.Ended, Touches.Get(0).Phase);
    }

    [Fact]
    public void A_key_that_does_not_exist_is_found_in_its_file()
    {
        string file = Path.Combine(Directory.CreateTempSubdirectory().FullName, "keys.json");
        File.WriteAllText(file, """{ "kind": "InputMap", "name": "keys", "actions": [ { "id": 1, "keyboard": ["-A", "Spcae"] } ] }""");
        Assert.Equal("keys.json: keys.actions[0].keyboard[1]: there is no Key 'Spcae': did you mean 'Space'?", Assert.Throws<ContentError>(() => InputPlayer.Load(file)).Message);
    }

    static void After(Action hands)
    {
        hands();
        Frame.Step(0.02f);
    }

    class Near : IEqualityComparer<Vector2>
    {
        public bool Equals(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 0.01f;
        public int GetHashCode(Vector2 _) => 0;
    }
}
