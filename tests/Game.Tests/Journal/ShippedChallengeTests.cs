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
    public void One_book_of_each_genre_in_a_day_completes_the_first_challenge_and_its_stamp_comes_on_day_7()
    {
        var challenge = Get("SomethingForEveryone");
        challenge.SetActive();
        Arrive("MarketSquare");
        Sell(1, GenreUtility.All);
        Step(0.1f);
        Assert.True(challenge.IsCompleted);
        Assert.False(challenge.WasStampCollected);

        Date.Today.Add(6);
        Step(0.1f);
        Assert.True(challenge.WasStampCollected);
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

    void Advise(bool good)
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

        TestAdvice.Manager.Close();
        Host.Play(1);
    }
}
