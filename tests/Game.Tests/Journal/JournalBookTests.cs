using Engine;
using Framework;
using Xunit;
using static Engine.GamepadElement;

namespace Game.Tests;

/// <summary>Tests opening, turning and closing the journal.</summary>
public sealed class JournalBookTests : IDisposable
{
    const string Calendar = "page_Calendar", Shop = "page_Shop";
    const string MarketSquare = "page_MarketSquare", Harbour = "page_Harbour", Park = "page_Park";
    const string University = "page_University", Tobias = "page_Tobias", Pim = "page_Pim";

    readonly GameHost game = new();
    readonly SimulatedGamepad gamepad = new();

    public JournalBookTests()
    {
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Click("Slot_1").UntilIn(SceneLoader.MAP_SCENE);
        GameState.FinishDay();
        game.Play(0.5f).ConfirmPopUps().Play(0.5f);
    }

    static JournalUIManager Journal => UIManager.GetScreen<JournalUIManager>();
    static string Page => Journal.CurrentPage.Name;

    public void Dispose()
    {
        gamepad.Dispose();
        game.Dispose();
    }

    [Fact]
    public void Keys_gamepad_and_buttons_turn_pages_and_chapters_round_through_the_book()
    {
        MeetAndUnlock();
        game.Press(Key.I).Play(0.5f);
        Assert.Equal([MarketSquare, Harbour, University, Tobias], Turn(() => game.Press(Key.D)));
        Assert.Equal([Tobias, University, Harbour, MarketSquare], Turn(() => game.Press(Key.A)));
        Assert.Equal([MarketSquare, Tobias, Shop, Calendar], Turn(() => game.Press(Key.E)));
        Assert.Equal([Calendar, Shop, Tobias, MarketSquare], Turn(() => game.Press(Key.Q)));
        Assert.Equal([MarketSquare, Harbour, University, Tobias], Turn(() => game.Click("next")));
        Assert.Equal([Tobias, Shop, Calendar, MarketSquare], Turn(() => game.Press(gamepad, RightShoulder)));

        // The pages seen, the one at which the journal was open first.
        string[] Turn(Action press)
        {
            var seen = new List<string> { Page };
            for (int i = 0; i < 3; i++)
            {
                press();
                game.Play(0.5f);
                seen.Add(Page);
            }
            return [.. seen];
        }
    }

    [Fact]
    public void A_finger_turns_the_pages_unless_something_lies_over_them()
    {
        MeetAndUnlock();
        game.Tap("Journal").Play(0.5f);
        Assert.Equal([Harbour, University, Harbour], new[] { -200, -200, 200 }.Select(Swipe));

        CMSManager.GetAtomsOfType<EquipableItem>().First().AddToOwned();
        game.Play(1);
        Assert.Equal(Harbour, Swipe(-200));

        string Swipe(int way)
        {
            SimulatedInput.Touch(0, new(640, 300), TouchPhase.Began);
            game.Play(0.1f);
            SimulatedInput.Touch(0, new(640 + way, 310), TouchPhase.Ended);
            game.Play(0.5f);
            return Page;
        }
    }

    [Theory]
    [InlineData(MarketSquare, Harbour, 1)]
    [InlineData(MarketSquare, University, 2)]       // without the Park, which is not known yet
    [InlineData(Tobias, Harbour, -2)]
    [InlineData(Pim, MarketSquare, -4)]
    [InlineData(Pim, Pim, 0)]
    [InlineData(Park, University, -3)]              // from a page that is not in the book yet, as many as follow
    public void The_distance_of_two_pages_leaves_out_unknown_ones(string from, string to, int pages)
    {
        MeetAndUnlock();
        Assert.Equal(pages, Journal.GetPagesDistance(Find(from), Find(to)));
    }

    [Fact]
    public void After_a_turn_the_next_one_is_refused_for_a_moment()
    {
        MeetAndUnlock();
        Journal.Open();
        game.Play(0.5f);

        Journal.OpenNextPage();
        game.Play(0.2f);
        Journal.OpenNextPage();
        Assert.Equal(Harbour, Page);

        game.Play(0.12f);
        Journal.OpenNextPage();
        Assert.Equal(University, Page);
    }

    [Fact]
    public void A_page_tells_when_both_its_halves_are_shown_and_when_it_is_hidden()
    {
        MeetAndUnlock();
        var page = Find(Tobias);
        var log = new List<string>();
        page.onFullyShown += () => log.Add("shown");
        page.onHidden += () => log.Add("hidden");
        Journal.Open();
        game.Play(0.5f);

        page.OpenThis();
        game.Play(0.1f);
        Assert.Empty(log);
        game.Play(0.5f);
        Assert.Equal(["shown"], log);

        Journal.OpenChapter(0);
        game.Play(0.5f);
        Assert.Equal((Calendar, "shown hidden"), (Page, string.Join(' ', log)));
    }

    [Fact]
    public void While_a_leaf_is_turned_fast_only_the_last_page_stays()
    {
        MeetAndUnlock();
        Journal.Open();
        game.Play(0.5f);
        for (int i = 0; i < 7; i++)
        {
            Journal.OpenNextPage();
            game.Play(0.301f);
        }
        game.Play(0.5f);

        var shown = Assert.Single(Journal.pages, static page => page.Active);
        Assert.Equal(Journal.CurrentPage, shown);
        Assert.All(
            shown.Children.OfType<UIObject>(), static half => Assert.Equal((true, 1), (half.Active, half.Alpha)));
    }

    [Fact]
    public void The_journal_opens_where_it_was_left_and_at_the_page_of_what_was_chosen_since()
    {
        MeetAndUnlock();
        game.Press(gamepad, North).Play(0.5f).Press(gamepad, RightShoulder).Play(0.5f).Press(gamepad, East).Play(0.5f);
        Assert.True(!Journal.Active && UIManager.GetScreen<MapUIManager>().IsActiveInWorld);

        game.Click("Journal").Play(0.5f);
        Assert.Equal(Tobias, Page);
        game.Press(Key.Escape).Play(0.5f);
        Assert.False(Journal.Active);

        game.GoTo(SceneLoader.MAP_SCENE).Play(0.5f);
        game.Click("University").UntilIn(SceneLoader.STOCKING_SCREEN_SCENE).Play(0.5f);
        Journal.Open();
        game.Play(0.5f);
        Assert.Equal(University, Page);
        Assert.True(Journal.CurrentPage.IsActiveInWorld);
    }

    [Fact]
    public void The_book_unfolds_and_does_so_again_if_it_is_opened_while_it_closes()
    {
        var cover = Journal.GetInChildren<JournalOpenClosing>()!.Object;
        Journal.Open();
        game.Play(0.05f);
        Assert.InRange(cover.LocalScale.X, 0.45f, 0.99f);

        game.Play(0.5f);
        Journal.Close();
        game.Play(0.1f);
        Assert.InRange(cover.LocalScale.X, 0.45f, 1.2f);
        Journal.Open();
        game.Play(0.5f);
        Assert.Equal((true, 1), (Journal.IsActiveInWorld, cover.LocalScale.X));
        Assert.Equal(1, ((UIObject)Journal.CurrentPage.Parent!).Alpha);
    }

    [Fact]
    public void A_running_day_stands_still_while_the_journal_is_open()
    {
        game.GoTo("MarketSquare").OpenShop().Play(1);
        game.Press(Key.I).Play(0.5f);
        double time = Clock.Time;
        game.Play(2);
        Assert.Equal(time, Clock.Time);

        game.Press(Key.Backspace).Play(1);
        Assert.True(Clock.Time > time + 0.5 && UIManager.GetScreen<LocationUIManager>().IsActiveInWorld);
    }

    [Fact]
    public void A_change_of_scene_or_run_closes_the_journal()
    {
        Journal.Open();
        game.Play(0.1f).GoTo(SceneLoader.STOCKING_SCREEN_SCENE).Play(0.5f);
        Assert.False(Journal.Active || GameTimeManager.IsPaused);

        Journal.Open();
        game.Play(0.1f);
        GameInitializerManaged.SaveAndReset();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Play(0.5f);
        Assert.False(Journal.Active || GameTimeManager.IsPaused);
        Assert.Equal(Calendar, Page);
    }

    [Fact]
    public void A_name_finds_its_page_and_an_unknown_one_changes_nothing()
    {
        MeetAndUnlock();
        Journal.SetCurrentPage("PAGE_HARBOUR");
        Assert.Equal(MarketSquare, Page);

        var effect = new SetCurrentJournalPage { journalPage = CMSManager.Get<JournalPageTemplate>(Tobias) };
        effect.Start(GameplayEffect.None);
        Assert.Equal(Tobias, Page);
        Assert.True(
            new CurrentJournalPageTypeCondition { type = JournalPage.JournalPageType.Character }.Evaluate(Date.Today));

        Journal.SetCurrentPage(CMSManager.Get<LocationTemplate>("location_Harbour"));
        Assert.Equal(Harbour, Page);
    }

    [Fact]
    public void It_turns_to_a_place_when_the_player_sets_off_for_it_and_not_when_a_run_goes_on_there()
    {
        Journal.SetCurrentPage(Shop);
        game.GoTo("MarketSquare");
        Assert.Equal(Shop, Page);

        GameState.Instance.selectedLocation = "location_MarketSquare";
        _ = SceneLoader.LoadLocationScene();
        Assert.Equal(MarketSquare, Page);
    }

    static JournalPage Find(string name) => Journal.pages.First(page => page.Name == name);

    /// <summary>
    /// Fills the book with the pages Market Square, Harbour, University, Tobias and Pim, and opens it at the first.
    /// </summary>
    void MeetAndUnlock()
    {
        CMSManager.Get<LocationTemplate>("location_University").Unlock();
        CMSManager.Get<Character>("char_Tobias").SetTalkedTo();
        CMSManager.Get<Character>("char_Pim").SetTalkedTo();
        game.Play(0.5f).ConfirmPopUps().Play(0.5f);
        Journal.SetCurrentPage(MarketSquare);
    }
}
