using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Opens the credits of the running game, and leaves them with every device.</summary>
public sealed class RunningCreditsTests : IDisposable
{
    readonly GameHost game = new GameHost { FrameSeconds = 1 / 20f }.UntilIn(SceneLoader.MAIN_MENU_SCENE);

    static CreditsScreen Screen => UIManager.GetScreen<CreditsScreen>();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Every_device_can_leave_the_credits_and_they_end_by_themselves()
    {
        using var gamepad = new SimulatedGamepad();
        Action[] exits =
        [
            () => game.Press(Key.Escape),
            () => game.Press(Key.Backspace),
            () => game.Press(gamepad, GamepadElement.East),
            () => game.Click("Back"),
            () => game.Tap("Back"),
            () => game.Play(120),
        ];
        Assert.All(exits, exit =>
        {
            // The mouse takes over from a gamepad only after a key or a click, and a movement.
            game.Press(Key.Escape).Hover("Slot_1").Click("Menu_Credits").Play(2);
            Assert.True(Screen is { Active: true, IsLeaving: false });
            exit();
            game.Play(0.5f);
            Assert.False(Screen.Active);
        });
    }

    [Fact]
    public void The_title_is_there_from_the_beginning()
    {
        game.Click("Menu_Credits").Play(0.1f);
        var title = Screen.Find("CreditsSheet")!.GetInChildren<Title>()!;
        Assert.InRange(title.GetViewportBounds().Centre.Y, 0.4f, 0.9f);
    }

    [Fact]
    public void The_wheel_and_the_stick_move_the_credits_on_and_back()
    {
        using var gamepad = new SimulatedGamepad();
        game.Click("Menu_Credits").Play(1);
        var scroller = Screen.Get<AutoScrollingRect>()!;

        float start = scroller.normalizedPosition;
        SimulatedInput.Scroll(new(0, -10));
        game.Play(0.1f);
        float further = scroller.normalizedPosition;
        Assert.InRange(further, start + 0.1f, 0.5f);

        gamepad.SetAxis(GamepadElement.LeftStickY, 1);
        game.Play(0.5f);
        Assert.InRange(scroller.normalizedPosition, 0, further - 0.05f);
    }

    [Fact]
    public void Credits_that_are_opened_again_while_they_fade_out_start_anew()
    {
        game.Click("Menu_Credits").Play(1);
        var scroller = Screen.Get<AutoScrollingRect>()!;
        float start = scroller.normalizedPosition;
        scroller.ScrollBy(100_000);
        game.Until(static () => Screen.IsLeaving);
        Screen.Open();
        game.Play(1);
        Assert.True(Screen is { Active: true, IsLeaving: false });
        Assert.Equal(start, scroller.normalizedPosition, tolerance: 0.01f);
    }

    [Fact]
    public void A_dialogue_can_show_the_credits_and_goes_on_after_them()
    {
        TestCrowd.PrepareDay(Weather.Sunny);
        game.GoTo("Park").UntilPhase(LocationStateType.OpeningPhase);
        DialogManager.Instance!.dialogueRunner.Stop();
        var command = DialogManager.Instance.StartCoroutine(CreditsCommands.ShowCredits());
        game.Play(5);
        Assert.False(command.IsDone);
        game.Press(Key.Escape).Play(0.5f);
        Assert.True(command.IsDone);
    }
}
