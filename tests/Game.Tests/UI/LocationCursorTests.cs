using System.Numerics;
using Engine;
using Framework;
using Xunit;
using static Engine.GamepadElement;

namespace Game.Tests;

/// <summary>Tests the cursor with which a gamepad points at things in a shop day.</summary>
public sealed class LocationCursorTests : NavigationTest
{
    readonly LocationControllerCursor cursor = new();

    public LocationCursorTests(NavigationFixture fixture) : base(fixture)
    {
        AddButton("Near", 0, 300);
        AddButton("Far", 400, 300);
        screen.Add(cursor);
        UseGamepad();
        cursor.ResetPosition();
        NavigatableBase.ResetSelection();
    }

    [Fact]
    public void The_stick_moves_it_and_it_hides_after_resting_over_nothing()
    {
        PushStick(new(1, 0), seconds: 0.5f);
        Assert.Equal(0.5f * 432, cursor.Offset.X, tolerance: 10);
        Assert.True(cursor.IsShown);

        game.Play(0.9f);
        Assert.True(cursor.IsShown);
        game.Play(0.2f);
        Assert.False(cursor.IsShown);
    }

    [Fact]
    public void It_focuses_what_lies_under_it_and_stays_there()
    {
        PushStickUntil(new(0, 1), "Near");
        game.Play(2);
        Assert.Equal(("Near", true), (Focus, cursor.IsShown));
        Assert.Equal(0, Allocations.Measure(static () => Frame.Step(0.02f), calls: 50));

        Press(South);
        Assert.Equal(["Near"], log);

        PushStick(new(0, -1), seconds: 0.5f);
        Press(South);
        Assert.Equal(["Near"], log);
    }

    [Fact]
    public void The_d_pad_still_steps_the_focus_and_the_stick_goes_on_from_there()
    {
        PushStickUntil(new(0, 1), "Near");
        Press(DPadRight);
        Assert.Equal(("Far", false), (Focus, cursor.IsShown));

        PushStick(new(0, 1), seconds: 0.02f);
        Assert.Equal(("Far", true), (Focus, cursor.IsShown));
        Assert.Equal(400, cursor.Offset.X, tolerance: 20);
    }

    [Fact]
    public void At_the_border_it_pans_the_view()
    {
        var pan = Vector2.Zero;
        LocationControllerCursor.OnCameraDeltaChanged += stick => pan = stick;
        PushStick(new(-1, 0), seconds: 1);
        Assert.Equal(Vector2.Zero, pan);
        PushStick(new(-1, 0), seconds: 2);
        Assert.Equal(-1, pan.X, tolerance: 0.01f);
        Assert.InRange(cursor.Offset.X, -960, -800);
    }

    [Theory]
    [InlineData(0.8f)]
    [InlineData(2)]                     // it has hidden by itself
    public void After_the_tooltip_mode_it_rests_for_its_full_time_where_the_other_cursor_was(float secondsBefore)
    {
        screen.Add(new Image("icons/star")
        {
            Offset = new(0, -300), Size = new(60),
            Components = [new Tooltip(new TextTooltip(Text.Plain("Icon"), Text.None))],
        });
        PushStick(new(1, 0), seconds: 0.5f);
        game.Play(secondsBefore);

        Press(Back);
        Assert.False(cursor.IsShown);
        PushStick(new(-1, 0), seconds: 0.3f);
        Press(East);
        Assert.True(cursor.Offset.X < -100);
        game.Play(0.8f);
        Assert.True(cursor.IsShown);
        game.Play(0.3f);
        Assert.False(cursor.IsShown);
    }

    [Fact]
    public void It_tells_what_it_does_and_stays_hidden_under_its_condition()
    {
        var isBusy = new ScriptableToggle { name = "toggle_Busy" };
        cursor.conditional = isBusy;
        cursor.onStartHover = () => log.Add("hover");
        cursor.onEndHover = () => log.Add("leave");
        cursor.onBorder = () => log.Add("border");
        cursor.onEndBorder = () => log.Add("free");
        cursor.onHide = () => log.Add("hide");

        PushStickUntil(new(0, 1), "Near");
        PushStick(new(0, 1), seconds: 1);
        PushStick(new(0, -1), seconds: 0.1f);
        isBusy.SetState(true);
        PushStick(new(0, -1), seconds: 0.1f);
        Assert.Equal(["hover", "leave", "border", "free", "hide"], log);
        Assert.False(cursor.IsShown);
    }

    void PushStickUntil(Vector2 direction, string focus)
    {
        SetStick(direction);
        game.Until(() => Focus == focus);
        SetStick(Vector2.Zero);
        game.Play(0.02f);
    }

    void PushStick(Vector2 direction, float seconds)
    {
        SetStick(direction);
        game.Play(seconds);
        SetStick(Vector2.Zero);
        game.Play(0.02f);
    }

    void SetStick(Vector2 direction)
    {
        gamepad.SetAxis(LeftStickX, direction.X);
        gamepad.SetAxis(LeftStickY, direction.Y);
    }
}
