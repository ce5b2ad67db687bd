using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests how a shop day tells the player of challenges, in the real game.</summary>
public sealed class ChallengeNoticeTests : VisitorDayTest
{
    static ChallengeCompletedBanner Banner => World.Get<ChallengeCompletedBanner>()!;

    /// <summary>The title on the notice, or "" if there is none.</summary>
    static string ShownTitle => Banner.GetAll<NameText>(activeOnly: true).LastOrDefault()?.ShownText ?? "";

    /// <summary>The name of the pop-up that is open, or null.</summary>
    static string? ShownCard => World.GetAll<LocalUIManager>(activeOnly: true)
        .Find(static screen => screen is IPopUpDisplay && !screen.IsLeaving)?.Name;

    /// <summary>Confirms all cards that come, and returns the names of their windows in order.</summary>
    string[] ReadCards()
    {
        var cards = new List<string>();
        while (ShownCard is { } card)
        {
            cards.Add(card);
            Host.Press(Key.Enter).Play(1);
        }
        return [.. cards];
    }

    static Challenge Get(string name) => CMSManager.Get<Challenge>($"challenge_{name}");

    [Fact]
    public void Challenges_that_are_done_are_announced_one_after_another_at_the_foot_of_the_screen()
    {
        Arrive("MarketSquare");
        var pears = Get("PearQuestion");
        var libraries = Get("RequiredReading");
        pears.SetCompleted();
        libraries.SetCompleted();

        Host.Play(1);
        Assert.Equal(pears.GetTitle(), ShownTitle);
        Host.Play(4.5f);
        Assert.Equal(libraries.GetTitle(), ShownTitle);
        Host.Play(5);
        Assert.Equal("", ShownTitle);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_notice_makes_way_for_a_dialogue_and_comes_again_afterwards()
    {
        Arrive("MarketSquare");
        var runner = DialogManager.Instance!.dialogueRunner;
        Get("PearQuestion").SetCompleted();
        Host.Play(1);
        runner.StartDialogue("Tobias_Eighty");
        Host.Play(6);
        Assert.Equal("", ShownTitle);

        runner.Stop();
        Host.Play(3);
        Assert.Equal(Get("PearQuestion").GetTitle(), ShownTitle);
        Host.Play(3);
        Assert.Equal("", ShownTitle);
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData("mouse")]
    [InlineData("touch")]
    [InlineData("keyboard")]
    [InlineData("gamepad")]
    public void A_notice_opens_the_journal_at_its_challenge_and_the_next_one_waits_until_it_is_closed(string device)
    {
        using var gamepad = new SimulatedGamepad();
        _ = GameState.SetDateTo(new(Date.StartDate.TotalDays + 4));
        Arrive("Harbour");
        if (device is "keyboard") Host.Press(Key.Left);
        if (device is "gamepad") Host.Press(gamepad, GamepadElement.DPadLeft);
        if (device is "touch") Host.Tap(default(Vector2));
        var journal = UIManager.GetScreen<JournalUIManager>();

        Get("TenMinutes").SetCompleted();
        Get("PearQuestion").SetCompleted();
        foreach (string page in (string[])["page_Harbour", "page_MarketSquare"])
        {
            Host.Play(1);
            if (device is "mouse") Host.Click("journal");
            else if (device is "touch") Host.Tap("journal");
            else if (device is "keyboard") Host.Press(Key.I);
            else Host.Press(gamepad, GamepadElement.North);

            Host.Play(10);
            Assert.Equal((true, page), (journal.Active, journal.CurrentPage.Name));
            journal.Close();
            Host.Play(4);
        }

        Assert.Equal("", ShownTitle);
        Assert.Empty(Errors);
    }

    [Fact]
    public void What_a_day_earns_is_shown_in_the_morning_in_the_order_in_which_it_came()
    {
        Arrive("MarketSquare");
        Get("FullHouse").SetActive();
        Get("SquareBelow").SetStampCollected();
        Host.Play(1);
        Assert.Null(ShownCard);

        Host.GoTo(SceneLoader.MAP_SCENE).Play(1);
        Assert.Equal(["ChallengeStarted", "ChallengeCompleted", "ItemPopUp"], ReadCards().Distinct());
        Assert.Empty(Errors);
    }

    [Theory]
    [InlineData(GameEnding.LeftForMenu)]
    [InlineData(GameEnding.WindowClosed)]
    [InlineData(GameEnding.Killed)]
    public void What_a_day_earns_is_shown_until_it_is_confirmed_however_often_the_player_leaves(GameEnding ending)
    {
        Arrive("MarketSquare");
        TestCrowd.Invite(1);
        Host.OpenShop().Play(1);
        Get("SquareBelow").SetStampCollected();
        Host.CloseShop().Play(1);

        Restart("MarketSquare");
        Host.Click("Day_Turn_Page").Click("Day_Turn_Page").UntilIn(SceneLoader.MAP_SCENE).Play(1);
        string? first = ShownCard;

        Restart(SceneLoader.MAP_SCENE);
        string[] cards = ReadCards();
        Assert.Equal(first, cards[0]);
        Assert.Equal(["ChallengeCompleted", "ItemPopUp"], cards.Where(static card => card is not "ChallengeStarted"));

        Restart(SceneLoader.MAP_SCENE);
        if (ending is not GameEnding.Killed) Assert.Null(ShownCard);

        void Restart(string scene) => Host.Restart(ending).Click("Slot_1").UntilIn(scene).Play(1);
    }

    [Fact]
    public void A_challenge_under_way_is_not_announced_again_while_a_tag_forbids_it()
    {
        Host.GoTo(SceneLoader.MAP_SCENE).Play(1);
        Get("FullHouse").SetActive();
        Host.Play(1);
        Assert.Equal("ChallengeStarted", ShownCard);

        Host.Press(Key.Enter).Play(1).Restart(GameEnding.LeftForMenu).GoTo(SceneLoader.MAP_SCENE).Play(1);
        var challenge = Get("FullHouse");
        Assert.True(challenge.IsActive);
        Assert.Null(ShownCard);

        challenge.tags = [];
        challenge.PingOnChallengeActive();
        Host.Play(1);
        Assert.Equal("ChallengeStarted", ShownCard);
    }

    [Fact]
    public void A_challenge_that_begins_as_the_player_leaves_the_map_does_not_interrupt_the_day()
    {
        Host.GoTo(SceneLoader.MAP_SCENE).Play(1);
        Get("FullHouse").SetActive();
        Host.Play(Host.FrameSeconds);
        _ = SceneLoader.LoadScene("MarketSquare");
        Host.UntilIn("MarketSquare").Play(1);
        Assert.Null(ShownCard);

        Host.GoTo(SceneLoader.MAP_SCENE).Play(1);
        Assert.Equal("ChallengeStarted", ShownCard);
    }

    [Fact]
    public void A_challenge_that_begins_while_somebody_talks_does_not_interrupt_them()
    {
        Arrive("MarketSquare");
        DialogManager.Instance!.dialogueRunner.StartDialogue("Tobias_Eighty");
        Get("FullHouse").SetActive();
        Host.Play(1);
        Assert.Null(ShownCard);

        Host.GoTo(SceneLoader.MAP_SCENE).Play(1);
        Assert.Equal("ChallengeStarted", ShownCard);
    }

    [Fact]
    public void A_challenge_that_somebody_gives_while_talking_is_announced_before_they_go_on()
    {
        Arrive("MarketSquare");
        DialogManager.Instance!.dialogueRunner.StartDialogue("Tobias_Eighty");
        Assert.True(ChallengeCommands.AddChallenge("challenge_FullHouse").MoveNext());
        Host.Play(1);
        Assert.Equal("ChallengeStarted", ShownCard);
    }

    [Fact]
    public void Somebody_who_reminds_the_player_of_a_challenge_waits_until_they_have_read_of_it_again()
    {
        Arrive("MarketSquare");
        DialogManager.Instance!.dialogueRunner.StartDialogue("Tobias_Eighty");
        Get("FullHouse").SetActive();
        Host.Play(1);
        Assert.Null(ShownCard);

        Assert.True(ChallengeCommands.RemindChallenge("challenge_FullHouse").MoveNext());
        Host.Play(1);
        Assert.Equal("ChallengeStarted", ShownCard);
    }

    [Fact]
    public void A_stamp_that_is_earned_on_the_map_is_shown_before_what_it_brings()
    {
        Host.GoTo(SceneLoader.MAP_SCENE).Play(1);
        Get("SquareBelow").SetStampCollected();
        Host.Play(1);
        Assert.Equal("ChallengeCompleted", ShownCard);
        Host.Press(Key.Enter).Play(1);
        Assert.Equal("ItemPopUp", ShownCard);
    }
}
