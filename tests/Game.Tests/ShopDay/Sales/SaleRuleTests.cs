using Engine;
using Framework;
using Xunit;
using static Game.Genre;

namespace Game.Tests;

/// <summary>Tests the steps of a sale sequence by pinging a bubble directly, without letting time pass.</summary>
public sealed class SaleRuleTests : SalePointTest
{
    SaleContext Context => Bubbles[0].Context!;

    [Fact]
    public void The_curve_gives_no_chance_up_to_one_percent_and_clamps_every_other_after_the_boosts()
    {
        var curve = SalesCurve.instance;
        curve.animationCurve = new([0, 0], [1, 1], [2, 1.01f], [3, 85]);
        var boost = new BoostObject(0, new Fern(), curve.BoostableGenre(Crime));
        curve.BoostableGenre(Crime).AddBoost(boost);

        (int Books, float Boost, float Percent)[] cases = [(1, 50, 0), (2, 10, 11.01f), (2, -20, 5), (3, 10, 90)];
        foreach (var (books, points, percent) in cases)
        {
            boost.Set(points);
            Assert.Equal(percent, curve.Evaluate(books, Crime), 0.001f);
        }

        Assert.Equal(85, curve.Evaluate(3, Drama));
    }

    [Fact]
    public void The_shown_chance_of_a_genre_follows_the_shelves()
    {
        var shown = new GenreSaleChanceValue { genre = Crime };

        Assert.Equal([52, 42, 0, 0, 1], new[] { Crime, Travel, Kids, None, All }.Select(SaleChance.ToSaleChance));
        Assert.Equal((52, "32"), (shown.GetValue(boosts: 10), shown.FormatValue(0)));

        TestShop.Stock();
        Assert.Equal((0, "0"), (shown.GetValue(boosts: 10), shown.FormatValue(0)));
    }

    [Fact]
    public void Many_rolls_of_a_genre_come_near_its_chance()
    {
        string log = GameTest.CaptureLog(static () => SalesCurve.instance.TestGenre(Crime));
        int wins = int.Parse(log.Split(' ')[3], System.Globalization.CultureInfo.InvariantCulture);

        Assert.StartsWith("Crime leads to ", log);
        Assert.Equal(0.51f, wins / (float)ushort.MaxValue, 0.01f);           // a 52 does not beat 52
    }

    [Theory]
    [InlineData(8, 0.51f, 3, true)]
    [InlineData(8, 0.52f, 3, false)]        // the chance must exceed the roll
    [InlineData(1, 0, 3, true)]
    [InlineData(0, 0, 1, false)]            // nothing to search
    public void A_search_is_decided_at_its_third_ping_unless_it_has_no_chance(
        int books, float roll, int expectedPings, bool sells)
    {
        TestShop.Stock((Crime, books));
        UseRolls(roll);
        Browse();

        int pings = 0;
        for (; Context.LastTest is null; pings++) Bubbles[0].CheckForSale();

        Assert.Equal((expectedPings, sells ? books - 1 : books), (pings, CountShelved(Crime)));
    }

    [Fact]
    public void A_search_fails_if_somebody_else_takes_the_last_book_meanwhile()
    {
        TestShop.Stock((Crime, 1));
        UseRolls(0);
        int money = Money;
        Browse();
        Browse();

        Game.Until(() => Served.Count == 2);

        Assert.Equal(money + 10, Money);
        Assert.Empty(Problems);
    }

    [Theory]
    [InlineData(8, 8, 0.6f, "the chance does not exceed the roll", "stock 8, chance 0.52, roll 0.6")]
    [InlineData(0, 0, 0, "the shelves have none", "stock 0, chance 0, roll 0")]
    [InlineData(1, 0, 0, "others took the last book meanwhile", "stock 0, chance 0, roll 0")]
    public void The_log_says_why_a_visitor_did_not_buy(
        int books, int booksLeft, float roll, string reason, string numbers)
    {
        TestShop.Stock((Crime, books));
        UseRolls(roll);
        Browse("Ada");

        TestShop.Stock((Crime, booksLeft));
        string log = GameTest.CaptureLog(() =>
        {
            while (Context.State is not null) Bubbles[0].CheckForSale();
        });

        Assert.Equal($"[Sale] Ada did not buy: {reason} (saleTest_Default, Crime, {numbers}, bought before 0)", log);
    }

    [Fact]
    public void A_sale_is_paid_counted_announced_and_followed_by_the_next_search()
    {
        var test = UseRolls(0);
        test.successState = new BookResultSuccess { moneyPerBookMultiplier = 1.25f };
        test.MaxPingItterations = 1;
        int money = Money;
        List<string> heard = [];
        SaleManager.onSaleSuccess += context => heard.Add($"success {context.Count} {Money - money}");
        SaleManager.onSaleFailed += context => heard.Add($"failure {context.Count}");
        Inventory.OnSale += genre => heard.Add($"{genre} sold here: {Location.Current!.Data.soldBooks[(int)genre]}");
        Visitor.onVisitorBought += (archetype, genre) => heard.Add($"{archetype!.name} {genre} {Money - money}");
        Browse().OnVisitorBought += () => heard.Add("bought");

        Bubbles[0].CheckForSale();
        Bubbles[0].CheckForSale();

        Assert.Equal(
            ["success 0 0", "Crime sold here: 1", "archetype_Sailor Crime 12", "bought", "failure 1"], heard);
        Assert.Null(Context.State);
    }

    [Theory]
    [InlineData(8, 0, 0.52f)]
    [InlineData(8, 1, 0.34f)]
    [InlineData(8, 3, 0)]
    [InlineData(0, -1, 0)]          // a rising curve cannot sell what is not there
    public void The_chance_declines_with_each_purchase(int books, int purchases, float expected)
    {
        TestShop.Stock((Crime, books));
        var test = UseRolls();
        test.saleChanceDeclineOverPurchaseCount = new() { curve = new([-1, 0.5f], [0, 0], [1, -0.18f], [3, -0.6f]) };
        Browse();
        Context.Count = purchases;

        Assert.Equal(expected, test.GetCurrentChance(Context), 0.001f);
    }

    [Theory]
    [InlineData(8, 4, new[] { Crime, Travel, Crime })]
    [InlineData(4, 8, new[] { Travel, Crime, Travel })]
    [InlineData(4, 4, new[] { Crime, Travel, Crime })]      // a tie goes to the second preference
    public void A_visitor_begins_with_the_better_stocked_preference_and_then_alternates(
        int crime, int travel, Genre[] expected)
    {
        TestShop.Stock((Crime, crime), (Travel, travel));
        UseCreator(new DefaultBookSaleTestCreator { bookSaleTest = { MaxPingItterations = 1 } });
        Browse();

        foreach (var genre in expected)
        {
            Assert.Equal(genre, Context.Genre);
            Context.currentRoll = 0;
            Bubbles[0].CheckForSale();
        }
    }

    [Theory]
    [InlineData(new[] { Kids, Travel, Crime }, Travel, 0.2f)]
    [InlineData(new[] { Kids, Drama }, Kids, 1)]
    [InlineData(new Genre[0], Classic, 1)]
    public void A_scripted_search_takes_the_first_genre_that_can_sell(Genre[] genres, Genre expected, float roll)
    {
        UseCreator(new FixedRollBookSaleTestCreator { roll = 0.2f, genresToBuyInOrder = [.. genres] });
        Browse();

        Assert.Equal((expected, roll), (Context.Genre, Context.currentRoll));
        Assert.Equal(genres.Length == 0, Problems.Count > 0);
    }

    [Fact]
    public void Availability_rules_read_the_steps_the_genre_the_purchases_and_the_visitor()
    {
        UseRolls();
        Browse();
        Context.State = new SpecialSaleStep { name = "Present" };
        Context.State = new SpecialSaleStep { name = "Rest" };
        Context.Count = 2;
        var yes = new SaleTestAvailabilityTrue();
        var no = new SaleTestAvailabilityTrue { not = true };

        SaleTestAvailabilityBase[] accepting =
        [
            new SaleTestAvailabilityContains { name = "Present" },
            new LastStepIs { name = "rest" },
            new LastGenreIs { genre = Crime },
            new SaleTestAvailabilitySaleNumber { compareType = CompareType.Greater, compareValue = 1 },
            new SaleTestAvailabilityArchetype { archetype = CMSManager.Get<BaseArchetype>("archetype_Sailor") },
            new SaleTestAvailabilityRandom { dynamicChance = 1 },
            new SaleTestAvailabilityContainer { collectionComparison = CollectionComparison.All },
            new SaleTestAvailabilityContainer { saleTestAvailability = [no, yes] },
        ];
        SaleTestAvailabilityBase[] refusing =
        [
            new SaleTestAvailabilityContains(),
            new LastStepIs { name = "Present" },
            new LastGenreIs { genre = Travel },
            new SaleTestAvailabilitySaleNumber { compareType = CompareType.Smaller, compareValue = 2 },
            new SaleTestAvailabilityArchetype { archetype = CMSManager.Get<BaseArchetype>("archetype_Parent") },
            new SaleTestAvailabilityRandom { dynamicChance = 0 },
            new SaleTestAvailabilityCondition { conditional = (Condition)false },
            new SaleTestAvailabilityContainer(),
        ];

        Assert.All(accepting, rule => Assert.True(rule.IsAvailable(Context)));
        Assert.All(refusing, rule => Assert.False(rule.IsAvailable(Context)));
    }

    [Fact]
    public void In_the_snow_a_buyer_has_one_present_wrapped_and_then_searches_on()
    {
        Date.Today.Add(2 * Date.DAYS_PER_SEASON);
        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Snow"));
        UseRolls(0);
        CMSManager.Get<SaleTestProvider>("saleTest_Default").priority = 1;
        List<SaleContext> wrapped = [];
        SpecialSaleStep.onAppliedState += (name, context) =>
        {
            Assert.Equal(("Present", 1, 1), (name, context.Count, context.occuredStates.Count));
            wrapped.Add(context);
        };
        int failures = 0;
        SaleManager.onSaleFailed += _ => failures++;
        TestShop.Stock((Crime, 40));

        for (int i = 0; i < 30; i++) Browse();
        Game.Until(() => Served.Count == 30);

        Assert.InRange(wrapped.Count, 5, 25);
        Assert.Equal(30, failures);
        Assert.True(CMSManager.Get<SaleTestProvider>("saleTest_Present").HasOccured(SaleTestProvider.OC_OCCURED));
        Assert.Empty(Problems);
    }

    [Fact]
    public void On_the_first_day_the_first_two_buyers_are_sure_of_a_travel_book()
    {
        UseRolls();
        CMSManager.Get<SaleTestProvider>("saleTest_Default").priority = 1;

        for (int i = 1; i <= 3; i++)
        {
            Browse();
            Game.Until(() => Served.Count == i);
        }

        Assert.Equal((2, 8), (CountShelved(Travel), CountShelved(Crime)));
    }

    [Theory]
    [InlineData(0, 0, "Barks_No_Books")]
    [InlineData(0, 2, "Barks_No_Books")]
    [InlineData(0, 3, null)]                // who has three books does not complain
    [InlineData(1, 0, "Barks_Failure")]     // a chance of 25 %
    [InlineData(1, 1, null)]
    [InlineData(8, 0, null)]                // bad luck is not the shop's fault
    [InlineData(1, 0, null, None)]          // nor is it that somebody has no second favourite
    public void A_visitor_complains_only_about_missing_or_thin_stock(
        int books, int purchases, string? key, Genre genre = Crime)
    {
        TestShop.Stock((Crime, books));
        UseRolls().MaxPingItterations = 1;
        Point.Manager.alwaysShowPrompts = true;
        Browse().Template.barks = new();
        Context.Count = purchases;
        Context.Genre = genre;

        Bubbles[0].CheckForSale();
        Game.Play(0.1f);

        string? bark = (Bubbles[0].saleBubbleVisualization.View.Callout as BarkCard)?.ShownText;
        if (key is null) Assert.Null(bark);
        else Assert.Contains(bark, Text.Key(key).GetBaseStrings().Select(static one => one.Replace("$Genre", "Crime")));
    }

    [Fact]
    public void Barks_become_rarer_as_more_bubbles_open()
    {
        // The product of draws up to 5 and up to 1 exceeds n with the chance 1 - (n / 5) * (1 + ln(5 / n)).
        foreach (float expected in new[] { 0.478f, 0.233f, 0.094f, 0.021f })
        {
            Browse();
            int barks = Enumerable.Range(0, 5000).Count(_ => Point.Manager.ShouldShowBark(1));
            Assert.Equal(expected, barks / 5000f, 0.02f);
        }
    }

    sealed class Fern : IBoostSource
    {
        public string EffectTitle => "Fern";
        public IReadOnlyList<BoostableAttribute> Attributes => [];
    }
}
