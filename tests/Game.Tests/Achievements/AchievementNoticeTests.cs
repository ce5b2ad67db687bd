using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how the player hears of an achievement, in the real game.</summary>
public sealed class AchievementNoticeTests : IDisposable
{
    readonly GameHost game = new GameHost { BeginsAtFirstPlace = true, FrameSeconds = 1 / 20f }
        .UntilIn(SceneLoader.MAIN_MENU_SCENE);

    static string ShownTitle => World.Get<AchievementNotice>()!.GetAll<NameText>(activeOnly: true)
        .FirstOrDefault()?.ShownText ?? "";

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_first_sold_book_earns_one_and_the_player_is_told_once()
    {
        int notices = 0;
        string shownTitle = "";
        game.OnFrame += CountNotices;
        using var player = Player.Create(PlayerDevice.Mouse, game);
        player.Press("Slot_1");
        game.UntilIn("MarketSquare");
        player.OpenDoors();
        player.CloseDoors();
        player.TurnPage();
        game.UntilIn(SceneLoader.MAP_SCENE).Play(6);
        Assert.Equal(1, notices);

        game.Restart(GameEnding.LeftForMenu).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).Play(6);
        game.Restart(GameEnding.WindowClosed).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE).Play(6);
        Assert.Equal(1, notices);

        void CountNotices()
        {
            string title = UIManager.UIIsReady ? ShownTitle : "";
            if (title != shownTitle && title == "A Good Home") notices++;
            shownTitle = title;
        }
    }

    [Fact]
    public void A_notice_lets_a_new_scene_settle_as_a_dialogue_may_be_about_to_begin()
    {
        AchievementManager.UnlockAchievement("AGoodHome");
        game.Click("Slot_1").UntilIn("MarketSquare").Play(0.4f);
        Assert.Equal("", ShownTitle);

        game.Play(1);
        Assert.Equal("A Good Home", ShownTitle);
    }

    [Fact]
    public void Notices_wait_for_a_free_screen_and_for_one_another_if_need_be_until_the_next_game()
    {
        game.GoTo(SceneLoader.MAP_SCENE);
        var runner = DialogManager.Instance!.dialogueRunner;
        runner.StartDialogue("Tobias_Eighty");
        AchievementManager.UnlockAchievement("AGoodHome");
        AchievementManager.UnlockAchievement("AllSeven");
        game.Play(6);
        Assert.Equal("", ShownTitle);

        game.Restart(GameEnding.WindowClosed).Play(6);
        Assert.Equal("", ShownTitle);               // the main menu has no room for it

        game.GoTo(SceneLoader.MAP_SCENE).Play(1);
        Assert.Equal("A Good Home", ShownTitle);

        UIManager.GetScreen<EscapeMenu>().Open();
        game.Play(6);
        Assert.Equal("", ShownTitle);

        UIManager.GetScreen<EscapeMenu>().Close();
        game.Play(1);
        Assert.Equal("A Good Home", ShownTitle);    // it was covered before anybody could read it
        game.Play(5);
        Assert.Equal("One of Each", ShownTitle);
        game.Play(5);
        Assert.Equal("", ShownTitle);
    }
}
