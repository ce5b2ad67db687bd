using System.Numerics;
using Engine;
using Framework;
using Xunit;
using static Engine.GamepadElement;

namespace Game.Tests;

/// <summary>Tests the mode in which a gamepad marks and reads the explanations on the screen.</summary>
public sealed class TooltipModeTests(NavigationFixture fixture) : NavigationTest(fixture)
{
    static TooltipControllerCursor Cursor => TooltipControllerCursor.Instance!;

    static int HintCount => World.GetAll<GamepadTooltipHint>(activeOnly: true).Count;

    public override void Dispose()
    {
        Cursor.Close();
        (Cursor.canOpenConditional, Cursor.conditional, Cursor.canCloseConditional) = (null, null, null);
        base.Dispose();
    }

    [Fact]
    public void It_marks_what_has_an_explanation_and_shows_the_one_under_the_cursor_which_glides_to_its_middle()
    {
        AddButton("Button", 0, 0);
        var left = AddExplained("Left", -300);
        var right = AddExplained("Right", 300);
        AddExplained("Transparent", 0).Alpha = 0;
        UseGamepad();
        Press(Back);
        Assert.Equal((true, 2), (Cursor.IsOpen, HintCount));

        gamepad.SetAxis(LeftStickX, 1);
        game.Until(() => right.Get<Tooltip>()!.IsShowingThisTooltip());
        gamepad.SetAxis(LeftStickX, 0);
        game.Play(0.5f);
        Assert.Equal(right.GetViewportBounds().Centre, Cursor.ViewportPosition, new NearlyEqual());

        gamepad.SetAxis(LeftStickX, -1);
        game.Until(() => left.Get<Tooltip>()!.IsShowingThisTooltip());
        gamepad.SetAxis(LeftStickX, 0);
        game.Play(0.2f);
        Assert.Equal(0, Allocations.Measure(static () => Frame.Step(0.02f), calls: 50));
    }

    [Theory]
    [InlineData(South)]
    [InlineData(East)]
    [InlineData(Back)]
    public void Any_other_button_closes_it_and_does_nothing_else(GamepadElement button)
    {
        AddButton("Button", 0, 0, new HotkeySubmitBehaviour(InputActionIds.UICancel));
        AddExplained("Icon", 0);
        UseGamepad();
        Press(Back);
        Press(North);                           // serves the mode itself
        Assert.True(Cursor.IsOpen);

        Press(button);
        Assert.Equal((false, 0, 0), (Cursor.IsOpen, HintCount, log.Count));
        Assert.False(TooltipManager.Instance!.IsShowingTooltip());

        Press(South);
        Assert.Equal(["Button"], log);
    }

    [Fact]
    public void It_stays_closed_where_nothing_has_an_explanation_and_for_the_mouse()
    {
        AddButton("Button", 0, 0);
        UseGamepad();
        Press(Back);
        Assert.Equal((false, true), (Cursor.IsOpen, IsCrossShown()));
        game.Play(1);
        Assert.False(IsCrossShown());

        AddExplained("Icon", 100);
        game.Play(0.05f);
        Press(Back);
        Assert.True(Cursor.IsOpen);
        UseMouse();
        Assert.False(Cursor.IsOpen);

        static bool IsCrossShown() =>
            World.GetAll<Image>(activeOnly: true).Exists(static image => image.Picture?.Name == "icons/close");
    }

    [Fact]
    public void The_press_with_which_the_player_takes_up_the_gamepad_opens_it()
    {
        var icon = AddExplained("Icon", 0);
        UseMouse();
        Press(Back);
        game.Play(0.2f);
        Assert.True(Cursor.IsOpen && ControllerManager.IsGamePad);
        Assert.True(icon.Get<Tooltip>()!.IsShowingThisTooltip());
    }

    [Fact]
    public void Its_conditions_keep_it_from_opening_moving_and_closing()
    {
        ScriptableToggle canOpen = new(), canMove = new(), canClose = new();
        (Cursor.canOpenConditional, Cursor.conditional, Cursor.canCloseConditional) = (canOpen, canMove, canClose);
        AddButton("Button", 0, 0);
        AddExplained("Icon", 300);
        UseGamepad();
        Press(Back);
        Assert.False(Cursor.IsOpen);

        canOpen.SetState(true);
        Press(Back);
        gamepad.SetAxis(LeftStickX, 1);
        game.Play(0.1f);
        Assert.Equal(0.5f, Cursor.ViewportPosition.X, tolerance: 0.001f);
        canMove.SetState(true);
        game.Play(0.1f);
        gamepad.SetAxis(LeftStickX, 0);
        Assert.True(Cursor.ViewportPosition.X > 0.51f);

        Press(Back);
        Press(East);
        Assert.True(Cursor.IsOpen);
        canClose.SetState(true);
        Press(East);
        Assert.False(Cursor.IsOpen);
    }

    [Fact]
    public void It_begins_where_content_wants_it_to()
    {
        AddButton("Button", 0, 0);
        AddExplained("Low", -300).Add(new OverwriteTooltipModeSelection());
        var high = AddExplained("High", 300);
        WrittenComponents.Attach<OverwriteTooltipModeSelection>(high, """ "priority": 1 """);
        UseGamepad();
        Press(Back);
        Assert.Equal(high.GetViewportBounds().Centre, Cursor.ViewportPosition, new NearlyEqual());

        Press(East);
        screen.Add(new OverwriteTooltipModeSelection { priority = 2, overrideTransform = Control("Button") });
        Press(Back);
        Assert.Equal(new(0.5f), Cursor.ViewportPosition, new NearlyEqual());
    }

    [Fact]
    public void A_stroke_on_the_touchpad_moves_the_cursor_which_coasts_after_it()
    {
        AddButton("Button", 0, 0);
        AddExplained("Icon", -600);
        UseGamepad();
        Press(Back);
        gamepad.Touch(new(0.2f, 0.5f));
        game.Play(0.05f);
        Assert.Equal(0.5f, Cursor.ViewportPosition.X, tolerance: 0.001f);

        gamepad.Touch(new(0.3f, 0.5f));
        game.Play(game.FrameSeconds);
        gamepad.Touch(null);
        float afterStroke = Cursor.ViewportPosition.X;
        Assert.Equal(0.5f + 0.1f * 1080 / 1920, afterStroke, tolerance: 0.002f);

        game.Play(0.1f);
        Assert.True(Cursor.ViewportPosition.X > afterStroke);
    }

    Image AddExplained(string name, float x)
    {
        var icon = new Image("icons/star")
        {
            Name = name, Size = new(60), Offset = new(x, 0),
            Components = [new Tooltip(new TextTooltip(Text.Plain(name), Text.None))],
        };
        return screen.Add(icon);
    }

    sealed class NearlyEqual : IEqualityComparer<Vector2>
    {
        public bool Equals(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 0.003f;
        public int GetHashCode(Vector2 vector) => 0;
    }
}
