using System.Numerics;
using Engine;
using Framework;
using Game.Tests;

namespace Soak;

/// <summary>
/// Sends random raw input of all devices, as a monkey test does. Half of the presses aim at something that reacts to
/// them at that moment, and the others go anywhere.
/// </summary>
sealed class Monkey(GameHost game, Random random, Diary diary) : IDisposable
{
    const double ChanceOfOtherDevice = 0.04, ChanceOfWindowEvent = 0.01, ChanceOfPause = 0.03;
    const int MaxPauseSeconds = 8, MaxGamepads = 2;

    static readonly string[] words = ["a", "Wren", "ß", "日本", "\n", " ", "<b>", "$Time", "{0}", "😀"];

    // F1 to F3 open the debug menu, which players do not have.
    static readonly Key[] anyKeys =
        [.. Enum.GetValues<Key>().Where(static key => key is not (>= Key.F1 and <= Key.F3))];

    static readonly PointerButton[] anyButtons = Enum.GetValues<PointerButton>();

    static readonly GamepadElement[] directions =
        [GamepadElement.DPadUp, GamepadElement.DPadDown, GamepadElement.DPadLeft, GamepadElement.DPadRight];

    static readonly GamepadElement[] axes =
        [.. Enum.GetValues<GamepadElement>().Where(static element => element <= GamepadElement.RightTrigger)];

    static readonly GamepadElement[] anyGamepadButtons =
    [
        .. Enum.GetValues<GamepadElement>()
            .Where(static element => element is >= GamepadElement.South and <= GamepadElement.DPadRight),
    ];

    readonly Surroundings surroundings = new(game, random, diary);
    readonly List<SimulatedGamepad> gamepads = [];
    readonly List<Action> heldInputs = [];          // each lets go of one
    PlayerDevice device = (PlayerDevice)random.Next(4);

    /// <summary>Sends one input, and lets a few frames pass.</summary>
    public void Send()
    {
        if (Happens(ChanceOfOtherDevice)) device = Pick(Enum.GetValues<PlayerDevice>());
        if (Happens(ChanceOfWindowEvent))
        {
            surroundings.Change();
        }
        else
        {
            switch (device)
            {
                case PlayerDevice.Mouse:
                    UseMouse();
                    break;
                case PlayerDevice.Keyboard:
                    UseKeyboard();
                    break;
                case PlayerDevice.Gamepad:
                    UseGamepad();
                    break;
                default:
                    UseFingers();
                    break;
            }
        }

        if (heldInputs.Count > 0 && Happens(0.5)) LetGoOf(random.Next(heldInputs.Count));
        PassFrames(maxCount: 8);
        if (Happens(ChanceOfPause)) game.Play(random.Next(MaxPauseSeconds));
    }

    /// <summary>Takes the hands off all devices, unplugs the gamepads and returns to the window.</summary>
    public void LetGo()
    {
        while (heldInputs.Count > 0) LetGoOf(0);
        foreach (var gamepad in gamepads) gamepad.Dispose();
        gamepads.Clear();
        SimulatedInput.SetWindowFocus(true);
    }

    public void Dispose() => LetGo();

    bool Happens(double chance) => random.NextDouble() < chance;

    T Pick<T>(IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];

    void PassFrames(int maxCount) => game.Play((1 + random.Next(maxCount)) * game.FrameSeconds);

    void LetGoOf(int index)
    {
        heldInputs[index]();
        heldInputs.RemoveAt(index);
    }

    /// <summary>Presses something for a few frames, or now and then until some later input.</summary>
    void Hold(Action press, Action release)
    {
        press();
        if (Happens(0.05))
        {
            heldInputs.Add(release);
            return;
        }

        if (Happens(0.9)) PassFrames(maxCount: 4);          // else the press is shorter than a frame
        release();
    }

    void UseMouse()
    {
        var point = Aim();
        SimulatedInput.MoveMouseTo(point);
        if (Happens(0.7)) PassFrames(maxCount: 3);

        double kind = random.NextDouble();
        if (kind < 0.05)
        {
            diary.Note("mouse", "moved");
        }
        else if (kind < 0.15)
        {
            diary.Note("mouse", "wheel turned");
            SimulatedInput.Scroll(new(0, random.Next(-3, 4)));
        }
        else if (kind < 0.3)
        {
            diary.Note("mouse", "dragged");
            var button = PickMouseButton();
            Hold(() => SimulatedInput.Press(button), () => SimulatedInput.Release(button));
            Drag(point, SimulatedInput.MoveMouseTo);
        }
        else
        {
            diary.Note("mouse", "clicked");
            var button = PickMouseButton();
            for (int clicks = Happens(0.1) ? 2 : 1; clicks > 0; clicks--)
                Hold(() => SimulatedInput.Press(button), () => SimulatedInput.Release(button));
        }
    }

    PointerButton PickMouseButton() => Happens(0.85) ? PointerButton.Left : Pick(anyButtons);

    void UseKeyboard()
    {
        if (Happens(0.03))
        {
            string text = Pick(words);
            diary.Note("keyboard", "typed");
            SimulatedInput.Type(text);
            return;
        }

        var key = PickKey();
        diary.Note("keyboard", key);
        Hold(() => SimulatedInput.Press(key), () => SimulatedInput.Release(key));
    }

    Key PickKey()
    {
        double kind = random.NextDouble();
        if (kind < 0.45) return Pick([Key.Left, Key.Right, Key.Up, Key.Down]);
        if (kind < 0.7) return Key.Enter;
        if (kind < 0.75) return Pick(anyKeys);

        var bindings = InputPlayer.Instance!.Actions
            .SelectMany(static action => action.Bindings)
            .Where(static binding => binding.Map.Controller is ControllerKind.Keyboard)
            .Select(static binding => (Key)binding.Element)
            .Intersect(anyKeys);
        return Pick([.. bindings]);
    }

    void UseGamepad()
    {
        if (gamepads.Count == 0 || gamepads.Count < MaxGamepads && Happens(0.01))
        {
            diary.Note("gamepad", "plugged in");
            gamepads.Add(new());
            PassFrames(maxCount: 3);
        }
        else if (Happens(0.01))
        {
            diary.Note("gamepad", "unplugged");
            int index = random.Next(gamepads.Count);
            gamepads[index].Dispose();
            gamepads.RemoveAt(index);
            return;
        }

        var gamepad = Pick(gamepads);
        double kind = random.NextDouble();
        if (kind < 0.15)
        {
            var axis = Pick(axes);
            diary.Note("gamepad", axis);
            float rest = axis >= GamepadElement.LeftTrigger ? -1 : 0;
            float value = Pick([-1, -0.4f, 0.4f, 1]);
            Hold(() => gamepad.SetAxis(axis, value), () => Release(gamepad, () => gamepad.SetAxis(axis, rest)));
        }
        else
        {
            var button = kind < 0.5 ? Pick(directions) : kind < 0.75 ? GamepadElement.South : Pick(anyGamepadButtons);
            diary.Note("gamepad", button);
            Hold(() => gamepad.Press(button), () => Release(gamepad, () => gamepad.Release(button)));
        }
    }

    /// <summary>Lets go of a part of a gamepad, unless it has been unplugged.</summary>
    void Release(SimulatedGamepad gamepad, Action release)
    {
        if (gamepads.Contains(gamepad)) release();
    }

    void UseFingers()
    {
        double kind = random.NextDouble();
        int fingers = kind < 0.85 ? 1 : random.Next(2, 4);
        bool isDragging = fingers > 1 || kind < 0.15;
        diary.Note("touch", $"{fingers} fingers {(isDragging ? "dragged" : "tapped")}");

        var points = new Vector2[fingers];
        for (int i = 0; i < fingers; i++)
        {
            points[i] = Aim();
            Touch(i, points[i], TouchPhase.Began);
            if (Happens(0.5)) PassFrames(maxCount: 2);
        }

        for (int i = 0; i < fingers && isDragging; i++)
        {
            int finger = i;
            Drag(points[i], point => Touch(finger, points[finger] = point, TouchPhase.Moved));
        }

        PassFrames(maxCount: Happens(0.1) ? 60 : 4);
        for (int i = 0; i < fingers; i++) Touch(i, points[i], TouchPhase.Ended);
    }

    /// <summary>Sends a finger's event. The system reports the first finger as a mouse as well.</summary>
    static void Touch(int finger, Vector2 point, TouchPhase phase)
    {
        SimulatedInput.Touch(finger, point, phase);
        if (finger > 0) return;

        SimulatedInput.MoveMouseTo(point);
        if (phase is TouchPhase.Began) SimulatedInput.Press(PointerButton.Left);
        if (phase is TouchPhase.Ended) SimulatedInput.Release(PointerButton.Left);
    }

    /// <summary>Moves a pointer step by step to another point.</summary>
    void Drag(Vector2 from, Action<Vector2> moveTo)
    {
        var to = Aim();
        int steps = 1 + random.Next(6);
        for (int i = 1; i <= steps; i++)
        {
            moveTo(Vector2.Lerp(from, to, (float)i / steps));
            PassFrames(maxCount: 2);
        }
    }

    /// <summary>Returns a point on something that can be pressed now or, as often, anywhere in the window.</summary>
    Vector2 Aim()
    {
        NavigatableElement[] targets = Happens(0.5)
            ? []
            : [.. NavigatableBase.CurrentlyAvailable.Where(static one => one.IsNavigatableInParent && one.IsOnScreen)];
        if (targets.Length == 0)
        {
            diary.Remember("aims anywhere");
            return new Vector2(random.NextSingle(), random.NextSingle()) * Screen.Size;
        }

        var target = Pick(targets);
        diary.Remember($"aims at {target.Object.Name}");
        return target.GetViewportRect().Centre * Screen.Size;
    }
}
