using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests text fields that are locked until a button starts the typing, and the on-screen keyboard.</summary>
public sealed class TextInputTests : NavigationTest
{
    readonly InputFieldEditingExtension editing = new();
    readonly InputFieldGamepadExtension keyboard = new();
    readonly PaperTextField field = new(name: "Field") { Value = "old" };
    readonly FakeKeyboard platform = new();

    public TextInputTests(NavigationFixture fixture) : base(fixture)
    {
        field.Add(editing);
        field.Add(keyboard);
        screen.Add(field);
        AddButton("Rename", 0, 200);
        Control("Rename").Navigatable.onSubmit = new(editing.StartEditingThis);
        InputFieldGamepadExtension.InputFieldHandler = platform;
        InputFieldEditingExtension.OnChangedEditingAnyInputField += LogChange;
    }

    public override void Dispose()
    {
        InputFieldEditingExtension.OnChangedEditingAnyInputField -= LogChange;
        InputFieldGamepadExtension.InputFieldHandler = new EmptyInputFieldHandler();
        base.Dispose();
    }

    [Fact]
    public void A_locked_field_takes_text_only_after_its_button_and_until_the_typing_ends()
    {
        UseMouse();
        Type("Field", "ignored");
        Type("Rename", "new");
        game.Press(Key.Enter);
        Type("Field", "ignored");

        Assert.Equal(("new", false), (field.Value, field.ShowsBackground));
        Assert.Equal(["Rename", "True", "False"], log);

        void Type(string clicked, string text)
        {
            game.Click(clicked);
            SimulatedInput.Type(text);
            game.Play(0.05f);
        }
    }

    [Fact]
    public void Conditions_and_values_follow_the_typing()
    {
        string name = editing.Object.Name;
        Conditional any = new IsEditingAnyInputFieldCondition();
        Conditional own = new IsEditingThisInputFieldCondition { inputField = name };
        any.Setup();
        own.Setup();
        var idleSeconds = new TimeSinceLastEditingThis { inputField = name };

        editing.StartEditingThis();
        game.Play(1);
        Assert.Equal((true, true, 0), (any.Evaluate(), own.Evaluate(), (int)(idleSeconds.currentValue + 0.1f)));

        editing.StopEditingThis();
        game.Play(2);
        Assert.Equal((false, false, 2), (any.Evaluate(), own.Evaluate(), (int)(idleSeconds.currentValue + 0.1f)));

        any.Dispose();
        own.Dispose();
    }

    [Theory]
    [InlineData("new", false, "new")]
    [InlineData("new", true, "old")]
    [InlineData("", false, "old")]
    public void The_on_screen_keyboard_fills_the_field_unless_it_was_cancelled(
        string answer, bool isCancelled, string expected)
    {
        StartByGamepad();
        Assert.True(InputFieldGamepadExtension.AreInputFieldsWaitingForInput);

        platform.Answer!(new(isCancelled, answer));
        game.Play(0.05f);

        Assert.Equal(expected, field.Value);
        Assert.False(InputFieldGamepadExtension.AreInputFieldsWaitingForInput);
        Assert.False(InputFieldEditingExtension.IsCurrentlyEditingAnyInputField);
    }

    [Fact]
    public void An_answer_that_comes_after_the_player_has_moved_on_is_dropped()
    {
        StartByGamepad();
        editing.StopEditingThis();
        platform.Answer!(new(cancelled: false, "late"));
        game.Play(0.05f);
        Assert.Equal("old", field.Value);
    }

    void StartByGamepad()
    {
        UseGamepad();
        Control("Rename").Navigatable.SetSelected();
        game.Play(0.05f);
        Press(GamepadElement.South);
    }

    void LogChange() => log.Add($"{InputFieldEditingExtension.IsCurrentlyEditingAnyInputField}");

    sealed class FakeKeyboard : IInputFieldInteractionHandler
    {
        public Action<InputFieldHandlerResult>? Answer;

        public bool SupportsRequestInput => true;

        public void RequestInput(
            TextField inputField, string description, Action<InputFieldHandlerResult>? onFinished) =>
            Answer = onFinished;
    }
}
