using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests pausing the game and changing its speed.</summary>
public class GameTimeTests : GameTest
{
    [Fact]
    public void The_game_pauses_while_its_condition_holds_and_resumes_at_the_latest_speed()
    {
        var menu = new ScriptableToggle();
        var time = new GameTimeManager { pauseCondition = new() { condition = menu, updateImmediately = true } };
        time.Setup();
        GameTimeManager.SetGameSpeed(3);
        menu.SetState(true);
        Assert.Equal((true, 0), (GameTimeManager.IsPaused, Clock.Scale));
        GameTimeManager.SetGameSpeed(2);
        Assert.Equal(0, Clock.Scale);
        menu.SetState(false);
        Assert.Equal((false, 2), (GameTimeManager.IsPaused, Clock.Scale));
    }

    [Fact]
    public void A_pause_by_hand_lasts_until_the_condition_decides_again()
    {
        int changes = 0;
        var menu = new ScriptableToggle();
        GameTimeManager.SetGameSpeed(5);
        new GameTimeManager { pauseCondition = menu }.Setup();
        GameTimeManager.OnTimeScaleChanged += () => changes++;

        GameTimeManager.Pause();
        GameTimeManager.Pause();
        Assert.Equal((true, 0, 2), (GameTimeManager.IsPaused, Clock.Scale, changes));
        GameTimeManager.RestorePreviousState();
        Assert.Equal((false, 1), (GameTimeManager.IsPaused, Clock.Scale));

        menu.SetState(true);
        GameTimeManager.UnPause();
        Assert.Equal((false, 1), (GameTimeManager.IsPaused, Clock.Scale));
        GameTimeManager.RestorePreviousState();
        Assert.Equal((true, 0), (GameTimeManager.IsPaused, Clock.Scale));
    }

    [Fact]
    public void The_escape_menu_pauses_the_game_until_it_is_closed_or_the_run_is_left()
    {
        using var game = new GameHost();
        game.UntilIn("MainMenu").Click("Slot_1").UntilIn("Map").Click("Escape").Play(0.5f);
        Assert.Equal(0, Clock.Scale);
        game.Click("Escape_Continue").Play(0.5f);
        Assert.Equal(1, Clock.Scale);
        game.Click("Escape").Click("Menu_To_Menu").Until(() => GameResetter.isReloading).UntilIn("MainMenu");
        Assert.Equal((false, 1), (GameTimeManager.IsPaused, Clock.Scale));
    }
}
