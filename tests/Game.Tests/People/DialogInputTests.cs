using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests reading and answering a dialogue in the real game with every device.</summary>
public sealed class DialogInputTests : IDisposable
{
    const string Scripts = """
        node Talk
        : One.
        : Two. #lastline
        * Yes.
            : Yes?
        * No.
            : No?

        node Speakers
        : One.
        Isolde: Two.
        : Three.
        : Four.

        node Night
        FadeOut
        : Who is there?
        FadeIn
        : The wren.
        """;

    readonly GameHost game = new();
    readonly DialogueRunner runner;

    public DialogInputTests()
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).ConfirmPopUps();
        game.Play(0.5f);
        runner = DialogManager.Instance!.dialogueRunner;
        runner.Project = DialogueCompiler.Compile([("talk.txt", Scripts)], new(GameDefinition.Current.Assemblies));
        runner.LineProvider = runner.Project;
    }

    static string? Line => UIManager.GetScreen<DialogBox>().View.CurrentLocalizedLine?.Text;

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_mouse_clicks_the_bubble_and_an_answer() =>
        Play(() => game.Click("Speech"), () => game.Click("Answer 2 of 2"));

    [Fact]
    public void The_mouse_may_also_click_beside_the_bubble() =>
        Play(ClickLowerLeftCorner, () => game.Click("Answer 2 of 2"));

    [Fact]
    public void A_finger_taps_the_bubble_and_an_answer() =>
        Play(() => game.Tap("Speech"), () => game.Tap("Answer 2 of 2"));

    [Fact]
    public void The_space_bar_goes_on_and_a_number_answers() =>
        Play(() => game.Press(Key.Space), () => game.Press(Key.Digit2));

    [Fact]
    public void A_gamepad_goes_on_and_answers_with_one_button()
    {
        using var gamepad = new SimulatedGamepad();
        game.Press(gamepad, GamepadElement.DPadDown);
        Play(
            () => game.Press(gamepad, GamepadElement.South),
            () => game.Press(gamepad, GamepadElement.DPadDown).Press(gamepad, GamepadElement.South));
    }

    [Fact]
    public void A_click_beside_the_answers_leaves_them_there()
    {
        runner.StartDialogue("Talk");
        game.Press(Key.Space).Press(Key.Space).Play(1);
        ClickLowerLeftCorner();
        game.Play(1).Click("Answer 2 of 2").Play(0.1f);
        Assert.Equal("No?", Line);
    }

    [Fact]
    public void Quick_clicks_at_one_place_read_on_whether_or_not_a_bubble_is_there()
    {
        runner.StartDialogue("Speakers");
        game.Play(1);
        var place = new Vector2(0.73f, 0.1f) * Screen.Size;         // on the narrator's card, and beside a speaker's
        for (int i = 0; i < 3; i++) game.Click(place).Play(0.2f);
        Assert.Equal("Four.", Line);
    }

    [Fact]
    public void The_first_press_on_another_device_reads_on_once()
    {
        using var gamepad = new SimulatedGamepad();
        runner.StartDialogue("Speakers");
        game.Play(1).Press(Key.Enter).Play(0.2f).Press(Key.Enter);
        game.Press(gamepad, GamepadElement.South).Play(0.2f);           // only has the third line written at once
        Assert.Equal("Three.", Line);
    }

    [Fact]
    public void Enter_reads_on_and_answers_although_the_mouse_rests_on_the_dialogue()
    {
        runner.StartDialogue("Talk");
        game.Play(1).Click("Speech");
        for (int i = 0; i < 3; i++) game.Press(Key.Enter).Play(1);
        Assert.Equal("Yes?", Line);
    }

    [Fact]
    public void The_escape_menu_opens_over_answers_and_leaves_them_as_they_were()
    {
        runner.StartDialogue("Talk");
        game.Press(Key.Space).Press(Key.Space).Play(1).Press(Key.Escape);
        Assert.Equal(0, Clock.Scale);

        game.Press(Key.Digit2).Press(Key.Escape).Play(0.5f);
        Assert.Equal("Two.", Line);

        game.Press(Key.Digit2).Play(0.1f);
        Assert.Equal("No?", Line);
    }

    [Fact]
    public void A_dialogue_goes_on_in_the_dark()
    {
        runner.StartDialogue("Night");
        game.Play(1);
        Assert.True(UIManager.fadeToBlackPanel.Active);

        game.Click("Speech").Click("Speech").Play(1);
        Assert.Equal("The wren.", Line);
    }

    static void ClickLowerLeftCorner()
    {
        SimulatedInput.MoveMouseTo(new(10, 10));
        Frame.Step(0.02f);
        SimulatedInput.Press(PointerButton.Left);
        SimulatedInput.Release(PointerButton.Left);
    }

    /// <summary>Plays the dialogue to its end, with one way of going on and one of giving the second answer.</summary>
    void Play(Action goOn, Action answer)
    {
        runner.StartDialogue("Talk");
        game.Play(1);
        goOn();
        game.Play(1);
        Assert.Equal("Two.", Line);

        answer();
        game.Play(1);
        Assert.Equal("No?", Line);

        goOn();
        game.Play(0.5f);
        Assert.False(runner.IsDialogueRunning);
    }
}
