using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests that the game's challenges can be completed by what they ask for, and earn their rewards.</summary>
public sealed class ShippedChallengeTests : VisitorDayTest
{
    static Challenge Get(string name) => CMSManager.Get<Challenge>($"challenge_{name}");

    static void Sell(int count, params Genre[] genres)
    {
        for (int i = 0; i < count; i++)
        {
            foreach (var genre in genres) Inventory.Instance.SellBook(genre, 1, out _);
        }
    }

    [Fact]
    public void Each_challenge_begins_on_its_day_if_its_place_is_open()
    {
        Host.GoTo(SceneLoader.MAP_SCENE);
        GameState.SetBool("$wrenfoldOpen", true);
        foreach (var place in LocationTemplate.All) place.Unlock();
        CMSManager.Get<DialogSnippet>("snippet_Barnaby_Salt").SetOccured();

        var days = new Dictionary<string, int>();
        for (int day = 1; day <= Date.DAYS_PER_YEAR; day++)
        {
            Step(0.1f);
            foreach (var challenge in CMSManager.GetAtomsOfType<Challenge>())
            {
                if (challenge.IsActive) days.TryAdd(challenge.name["challenge_".Length..], day);
            }
            if (day == 80) Get("EveryoneAsked").SetCompleted();
            Date.Today.AdvanceByOne();
        }

        Assert.Equivalent(
            new Dictionary<string, int>
            {
                ["SomethingForEveryone"] = 2, ["PearQuestion"] = 8, ["SquareBelow"] = 29,
                ["TenMinutes"] = 1, ["AudienceWithTheGoose"] = 12, ["ClearedForSea"] = 43,
                ["DoNotFeedTheLibrarians"] = 1, ["SecondPiece"] = 1, ["AColdReader"] = 57,
                ["RequiredReading"] = 1, ["PeerReview"] = 43, ["QuietPlease"] = 71,
                ["FullHouse"] = 1, ["GhostLight"] = 50, ["Encore"] = 78,
                ["EveryoneAsked"] = 1, ["FortyOneBreakfasts"] = 81, ["Home"] = 1,
            },
            days,
            strict: true);
    }

    [Theory]
    [InlineData("SquareBelow", "MarketSquare", Weather.Rain, Genre.Crime, 15, "Barometer")]
    [InlineData("ClearedForSea", "Harbour", Weather.Sunny, Genre.Travel, 40, "SeaChest")]
    [InlineData("DoNotFeedTheLibrarians", "Park", Weather.Sunny, Genre.Kids, 20, "RockingSheep")]
    [InlineData("RequiredReading", "University", Weather.Sunny, Genre.Fact, 30, "CardIndex")]
    [InlineData("FortyOneBreakfasts", "Wrenfold", Weather.Sunny, Genre.Drama, 41, "StringOfOnions")]
    public void Selling_enough_books_at_the_place_earns_the_stamp(
        string name, string place, Weather weather, Genre genre, int books, string reward)
    {
        var challenge = Get(name);
        challenge.SetActive();
        Arrive(place, weather);

        Sell(books - 1, genre);
        Step(0.1f);
        Assert.False(challenge.IsCompleted);
        Sell(1, genre);
        Step(0.1f);
        Assert.True(challenge.WasStampCollected);
        Assert.True(CMSManager.Get<EquipableItem>($"item_{reward}").IsOwned);
        Assert.Empty(Errors);
    }

    [Fact]
    public void One_book_of_each_genre_completes_the_first_challenge_on_any_days_and_its_stamp_comes_on_day_7()
    {
        var challenge = Get("SomethingForEveryone");
        challenge.SetActive();
        int[] sold = CMSManager.Get<LocationTemplate>("location_MarketSquare").GetData().soldBooks;
        foreach (var genre in GenreUtility.All)
        {
            Step(0.1f);
            Assert.False(challenge.IsCompleted);
            if (genre == Genre.Drama) Date.Today.AdvanceByOne();
            sold[(int)genre]++;
            Sell(1, genre);
        }

        Step(0.1f);
        Assert.True(challenge.IsCompleted);
        Assert.False(challenge.WasStampCollected);

        Date.Today.Add(5);
        Step(0.1f);
        Assert.True(challenge.WasStampCollected);
    }

    [Theory]
    [InlineData("PearQuestion", "MarketSquare", 7, 2, false)]       // a Monday
    [InlineData("PearQuestion", "MarketSquare", 8, 2, true)]
    [InlineData("FullHouse", "OldTheatre", 7, 19, true)]
    public void A_visitor_who_comes_in_earns_the_last_point(
        string name, string place, int day, int count, bool isEarned)
    {
        var challenge = Get(name);
        challenge.SetActive();
        _ = GameState.SetDateTo(new(day, (int)Date.SeasonEnum.Summer, 0));
        Arrive(place);
        GameState.SetInt($"challenge_{name}_Count", count);

        Start(2);
        Host.Until(static () => Location.VisitorsInShopToday == 1);
        Assert.Equal(isEarned, challenge.WasStampCollected);
    }

    [Fact]
    public void Only_a_sale_after_the_last_visitor_has_come_in_keeps_the_ghost_light_burning_and_once_an_evening()
    {
        var challenge = Get("GhostLight");
        challenge.SetActive();
        GameState.SetInt("$ghostLights", 3);
        Host.FrameSeconds = 0.05f;
        for (int evening = 4; evening <= 5; evening++)
        {
            Arrive("OldTheatre");
            Start(1);
            Sell(1, Genre.Drama);
            Step(0.1f);
            Assert.Equal(evening - 1, challenge.Progress);

            Host.Until(static () => Location.VisitorsInShopToday == 1);
            Step(0.1f);
            Sell(2, Genre.Drama);
            Step(0.1f);
            Assert.Equal((evening, evening == 5), (challenge.Progress, challenge.WasStampCollected));

            Location.Current!.FinishDay();
            Host.UntilIn(SceneLoader.MAP_SCENE);
        }
        Assert.True(CMSManager.Get<EquipableItem>("item_PlumDark").IsOwned);
    }

    [Fact]
    public void A_visitor_who_buys_a_third_book_gives_an_encore()
    {
        var challenge = Get("Encore");
        challenge.SetActive();
        Arrive("OldTheatre");
        GameState.SetInt("challenge_Encore_Count", 4);
        int mostBought = 0;
        SaleManager.onSaleSuccess += context => mostBought = Math.Max(mostBought, context.Count + 1);

        Rng.Source = new LowRolls();
        Start(1);
        Host.FrameSeconds = 0.05f;
        Host.Until(() => mostBought == 2);
        Assert.False(challenge.IsCompleted);
        Host.Until(() => mostBought == 3);
        Assert.True(challenge.IsCompleted);
    }

    [Fact]
    public void Staying_to_the_end_of_Band_Day_is_enough()
    {
        var challenge = Get("SecondPiece");
        challenge.SetActive();
        _ = GameState.SetDateTo(new(13, (int)Date.SeasonEnum.Summer, 0));
        TestCrowd.Invite(1);
        Arrive("Park");
        Host.OpenShop().Until(static () => Location.VisitorsInShopToday == 1);
        Assert.False(challenge.IsCompleted);

        Host.FrameSeconds = 0.05f;
        Host.UntilPhase(LocationStateType.BeforeClosingPhase).Play(0.1f);
        Assert.True(challenge.IsCompleted);
    }

    [Fact]
    public void The_snowman_is_content_with_either_book()
    {
        var challenge = Get("AColdReader");
        challenge.SetActive();
        _ = GameState.SetDateTo(new(5, (int)Date.SeasonEnum.Winter, 0));
        Arrive("Park", Weather.Snow);
        var book = World.GetAll<SceneObject>().Find(static found => found.Name == "snowmans-book")!;
        Assert.False(book.Active);

        DialogManager.StartDialog(CMSManager.Get<DialogSnippet>("snippet_Snowman_Lend"));
        Host.Until(() => World.GetAll<DialogResponseBubble>(activeOnly: true).Count > 0 || Continue());
        Host.Play(1).Press(Key.Enter).Until(() => challenge.IsCompleted || Continue());
        Host.Until(() => book.Active);

        bool Continue()
        {
            Host.Press(Key.Enter);
            return false;
        }
    }

    [Fact]
    public void The_goose_is_greeted_once_a_day_and_her_nod_lowers_the_fee()
    {
        var harbour = CMSManager.Get<LocationTemplate>("location_Harbour");
        var greeting = CMSManager.Get<ScriptableEvent>("event_GooseGreeted");
        Get("AudienceWithTheGoose").SetActive();
        GameState.SetInt("$gooseDays", 3);
        Arrive("Harbour");
        Step(0.1f);
        int fee = harbour.GetPriceOfAttendance();

        greeting.Invoke();
        greeting.Invoke();
        Assert.Equal(4, GameState.GetInt("$gooseDays"));

        GameState.AddToInt("$gooseDays", 1);
        Step(0.1f);
        Assert.Equal(fee - 5, harbour.GetPriceOfAttendance());
    }

    [Fact]
    public void Seven_days_in_Wrenfold_make_it_a_home()
    {
        var challenge = Get("Home");
        challenge.SetActive();
        for (int day = 0; day < 7; day++)
            CMSManager.Get<LocationTemplate>("location_Wrenfold").SetOccured(LocationTemplate.OC_VISITED);

        Step(0.1f);
        Assert.True(challenge.WasStampCollected);
    }

    [Fact]
    public void A_refusal_spoils_the_quiet_and_three_good_answers_restore_it()
    {
        var challenge = Get("QuietPlease");
        challenge.SetActive();
        Arrive("University");

        Advise(good: true);
        Advise(good: false);
        Advise(good: true);
        Advise(good: true);
        Assert.Equal("2 / 3", challenge.GetCounterText());
        Advise(good: true);
        Assert.True(challenge.IsCompleted);
    }

    [Theory]
    [InlineData("TenMinutes", "Harbour", 5)]
    [InlineData("PeerReview", "University", 3)]
    [InlineData("EveryoneAsked", "Wrenfold", 10)]
    public void Advice_counts_if_it_is_what_the_challenge_asks_for(string name, string place, int total)
    {
        var challenge = Get(name);
        var chapters = CMSManager.Get<BookAttribute>("attribute_Chapters");
        challenge.SetActive();
        Arrive(place);
        GameState.SetInt($"challenge_{name}_Count", total - 2);

        for (int expected = total - 2; expected < total;)
        {
            Advise(good: false);
            Assert.Equal($"{expected} / {total}", challenge.GetCounterText());

            var result = Advise(good: true);
            bool counts = name switch
            {
                "TenMinutes" => result.sucess && result.bookProfile!.HasAttribute(chapters),
                "PeerReview" => result is { sucess: true, emotion: RecommendationResultEmotion.Excited },
                _ => true,
            };
            if (counts) expected++;
            Assert.Equal($"{expected} / {total}", challenge.GetCounterText());
        }
        Assert.True(challenge.WasStampCollected);
    }

    /// <summary>Recommends the best book that is shown, or none.</summary>
    RecommendationResult Advise(bool good)
    {
        Host.AskForAdvice("visitor_ShoreLeave");
        if (good)
        {
            TestAdvice.Manager.SelectedBook = TestAdvice.ShownBooks.MaxBy(static book => book.GetFit());
            TestAdvice.Manager.Recommend();
        }
        else
        {
            TestAdvice.Manager.Abort();
        }

        var result = TestAdvice.Manager.testResult!;
        TestAdvice.Manager.Close();
        Host.Play(1);
        return result;
    }
}
