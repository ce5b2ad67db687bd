using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Tests that a press which comes too late or too early for what was there does not hit what is there now, with any device.
/// </summary>
public class MisclickTests(NavigationFixture fixture) : NavigationTest(fixture)
{
    const float DoublePressSeconds = 0.25f;

    [Theory]
    [InlineData(PlayerDevice.Mouse)]
    [InlineData(PlayerDevice.Touch)]
    [InlineData(PlayerDevice.Keyboard)]
    [InlineData(PlayerDevice.Gamepad)]
    public void The_second_press_of_a_double_one_is_not_for_what_the_first_has_uncovered(PlayerDevice device)
    {
        var press = ShowStack(device);
        press();
        press();
        Assert.Equal(["Upper"], log);

        game.Play(1);
        press();
        Assert.Equal(["Upper", "Lower"], log);
    }

    [Theory]
    [InlineData(PlayerDevice.Mouse)]
    [InlineData(PlayerDevice.Keyboard)]
    public void A_quick_press_after_the_confirmation_of_an_announcement_is_for_the_next_one(PlayerDevice device)
    {
        var press = ShowStack(device, areAnnouncements: true);
        press();
        press();
        Assert.Equal(["Upper", "Lower"], log);
    }

    [Theory]
    [InlineData(PlayerDevice.Mouse)]
    [InlineData(PlayerDevice.Keyboard)]
    public void Who_presses_without_a_pause_gets_on_after_a_moment(PlayerDevice device)
    {
        var press = ShowStack(device);
        for (int i = 0; i < 6; i++) press();
        Assert.Equal(["Upper", "Lower"], log.Distinct());
    }

    [Fact]
    public void A_click_is_not_for_what_has_appeared_under_the_pointer_just_then_but_one_elsewhere_counts_at_once()
    {
        UseMouse();
        game.Play(1);
        AddButton("Sudden", -800, -400);
        AddButton("Chosen", 0, 0);
        game.Play(0.1f).Click(Pointer.Position).Click("Chosen");
        Assert.Equal(["Chosen"], log);

        game.Click("Sudden");
        Assert.Equal(["Chosen", "Sudden"], log);
    }

    [Fact]
    public void A_second_click_is_still_for_what_the_first_has_taken_away_though_nothing_else_lies_there()
    {
        UseMouse();
        var button = screen.Add(CreateButton("Gone"));
        button.OnSubmit += () => button.Active = false;
        game.Play(1).Click("Gone").Click(Pointer.Position);
        Assert.True(PointerEvents.IsMisclick);

        game.Click(Pointer.Position + new Vector2(100));
        Assert.False(PointerEvents.IsMisclick);
    }

    /// <summary>Shows a question over a button, which its own button closes. Returns how to press there.</summary>
    Action ShowStack(PlayerDevice device, bool areAnnouncements = false)
    {
        AddButton("Lower", 0, 0);
        var upper = CreateButton("Upper");
        var question = screen.Add(new Panel("Question") { Size = new(400, 200), Children = [upper] });
        question.Add(new Modal { IsAnnouncement = areAnnouncements });
        if (areAnnouncements) screen.Add(new Modal { IsAnnouncement = true });
        upper.OnSubmit += () => question.Active = false;
        game.Play(0.1f);

        var place = game.WaitForRestingCentre(upper);
        switch (device)
        {
            case PlayerDevice.Mouse:
                UseMouse();
                break;
            case PlayerDevice.Touch:
                game.Tap(Vector2.One);
                break;
            case PlayerDevice.Keyboard:
                game.Press(Key.Down);
                upper.Navigatable.SetSelected();
                break;
            default:
                UseGamepad();
                upper.Navigatable.SetSelected();
                break;
        }

        game.Play(1);
        return device switch
        {
            PlayerDevice.Mouse => () => game.Click(place).Play(DoublePressSeconds - 0.13f),
            PlayerDevice.Touch => () => game.Tap(place).Play(DoublePressSeconds - 0.1f),
            PlayerDevice.Keyboard => () => game.Press(Key.Enter).Play(DoublePressSeconds - 0.1f),
            _ => () => game.Press(gamepad, GamepadElement.South).Play(DoublePressSeconds - 0.1f),
        };
    }
}
