using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the fades of the generic loading screen and of the black panel.</summary>
public class LoadingScreenTests : GameTest
{
    readonly GenericLoadingScreen loadingScreen = new();
    readonly ScriptableEvent fadeEvent = new();
    readonly FadeToBlackPanel black;

    public LoadingScreenTests()
    {
        MainThread.Install();
        black = new(fadeEvent);
        World.Add(new Canvas { Components = [new SetUpUiComponents()], Children = [loadingScreen, black] });
        Frame.Step(0.01f);
    }

    [Fact]
    public void The_loading_screen_fades_in_exponentially_and_blocks_input_once_it_is_visible()
    {
        Assert.False(GenericLoadingScreen.IsBlocking);
        var fade = loadingScreen.FadeTo(5, 1.7f, false);
        Play(0.01f);
        Assert.False(GenericLoadingScreen.IsBlocking);
        Play(0.18f);
        Assert.True(GenericLoadingScreen.IsBlocking);
        Assert.InRange(loadingScreen.Alpha, 0.61f, 0.66f);          // 1 - 1/e after 1/5 of a second
        Play(0.8f);
        Assert.True(fade.IsCompleted);
        Assert.Equal(1, loadingScreen.Alpha);
    }

    [Fact]
    public void A_new_fade_replaces_the_running_one()
    {
        var first = loadingScreen.FadeTo(5, 1, false);
        Play(0.3f);
        loadingScreen.FadeTo(20, 0, disableOnZeroAlpha: true);
        Play(0.4f);
        Assert.True(first.IsCompleted);
        Assert.Equal((0, false, false), (loadingScreen.Alpha, loadingScreen.Active, GenericLoadingScreen.IsBlocking));
    }

    [Theory]
    [InlineData(0, 1, 1, true)]             // speed 0 jumps to the target
    [InlineData(5, 0, 0, false)]            // already hidden
    [InlineData(5, float.NaN, 0, false)]
    public void A_fade_with_no_speed_or_nothing_to_do_completes_at_once(
        float speed, float destination, float alpha, bool isActive)
    {
        Assert.True(loadingScreen.FadeTo(speed, destination, false).IsCompleted);
        Assert.Equal((alpha, isActive), (loadingScreen.Alpha, loadingScreen.Active));
    }

    [Theory]
    [InlineData(0.05f, 0.5f, true)]
    [InlineData(0.15f, 1, true)]
    [InlineData(0.28f, 0.2f, true)]
    [InlineData(0.31f, 0, false)]
    public void The_black_panel_fades_in_holds_and_fades_out(float seconds, float alpha, bool isActive)
    {
        black.FadeInOut();
        Play(seconds);
        Assert.Equal((alpha, isActive), (MathF.Round(black.Alpha, 2), black.Active));
    }

    [Fact]
    public void A_fade_to_black_during_the_fade_out_leaves_the_panel_black()
    {
        black.FadeInOut();
        Play(0.25f);
        black.FadeToBlackRoutine().MoveNext();
        Play(0.5f);
        Assert.Equal((1, true), (black.Alpha, black.Active));
    }

    [Theory]
    [InlineData(0.5f, 0.5f, true)]
    [InlineData(1.5f, 1, true)]
    [InlineData(2.1f, 0, false)]
    public void The_black_panel_takes_its_own_durations_and_answers_its_event(float seconds, float alpha, bool isActive)
    {
        var slow = new FadeToBlackPanel(fadeEvent) { InDuration = 1, HoldDuration = 1, OutDuration = 0 };
        World.Add(new Canvas { Components = [new SetUpUiComponents()], Children = [slow] });
        fadeEvent.Invoke();
        Play(seconds);
        Assert.Equal((alpha, isActive), (MathF.Round(slow.Alpha, 2), slow.Active));
    }
}
