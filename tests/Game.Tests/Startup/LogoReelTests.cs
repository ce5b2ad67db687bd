using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests when the splash screen shows its logos.</summary>
public class LogoReelTests : GameTest
{
    readonly List<string> events = [];
    readonly UIObject first = new("First"), second = new("Second");

    public LogoReelTests() => MainThread.Install();

    [Fact]
    public void Logos_fade_in_and_out_one_after_another()
    {
        var task = World.Add(new LogoReel(Create(first), Create(second))).ShowLogos();
        while (events.Count == 0) Frame.Step(0.01f);            // a worker builds the logos
        double start = Clock.UnscaledTime;

        // Each takes a second of delay, fade-in, rest and fade-out.
        foreach (var (time, alpha, alphaOfSecond) in ((float, float, float)[])
            [(0.5f, 0.5f, 0), (1.5f, 1, 0), (2.5f, 0.5f, 0), (4.5f, 0, 0.5f), (5.5f, 0, 1), (6.5f, 0, 0.5f)])
        {
            PlayUntil(start + time);
            Assert.Equal(alpha, first.Alpha, 0.1f);
            Assert.Equal(alphaOfSecond, second.IsActiveInWorld ? second.Alpha : 0, 0.1f);
        }

        Assert.False(task.IsCompleted);
        PlayUntil(start + 7.1);
        Assert.True(task.IsCompleted);
        Assert.Equal(["First started", "First visible", "Second started", "Second visible"], events);
    }

    [Fact]
    public void A_key_skips_the_remaining_logos()
    {
        var task = World.Add(new LogoReel(Create(first), Create(second))).ShowLogos();
        while (events.Count == 0) Frame.Step(0.01f);

        SimulatedInput.Press(Key.Space);
        Play(0.05f);
        SimulatedInput.Release(Key.Space);
        Assert.True(task.IsCompleted);
        Assert.Equal(["First started"], events);
    }

    [Fact]
    public void A_logo_with_a_sound_waits_for_the_volume_settings()
    {
        using var game = new GameHost();
        bool hasSettings = false;
        var logo = new LogoAction(() => first)
        {
            delayBeforeShowing = 0,
            sound = "sound_Popup",
            onStarted = () => hasSettings = SettingsManager.Instance is not null,
        };
        var task = World.Add(new LogoReel(logo)).ShowLogos();
        game.Until(() => task.IsCompleted);
        Assert.True(hasSettings);
    }

    [Fact]
    public void A_restart_leaves_out_the_logos_of_the_first_start()
    {
        using var game = new GameHost();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE);
        GameResetter.ReloadGame(SceneLoader.MAIN_MENU_SCENE);
        game.Until(static () => GameInitializerManaged.initializing);

        var task = World.Add(new LogoReel(Create(first, skipOnRepeat: true), Create(second))).ShowLogos();
        game.Until(() => task.IsCompleted);
        Assert.Equal(["Second started", "Second visible"], events);
    }

    static void PlayUntil(double time)
    {
        while (Clock.UnscaledTime < time) Frame.Step(0.01f);
    }

    LogoAction Create(UIObject logo, bool skipOnRepeat = false) => new(() => logo)
    {
        skipOnRepeat = skipOnRepeat,
        onStarted = () => events.Add($"{logo.Name} started"),
        onLogoVisible = () => events.Add($"{logo.Name} visible"),
    };
}
