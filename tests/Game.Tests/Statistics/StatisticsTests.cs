using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class StatisticsTests : GameTest
{
    readonly LocationTemplate park = new() { name = "location_Park", scene = "Park" };
    readonly LocationTemplate harbour = new() { name = "location_Harbour", scene = "Harbour" };

    [Fact]
    public void The_last_28_days_are_kept_and_the_first_one_has_its_true_date()
    {
        DayData.Today.MoneyEarned = 7;
        Assert.Equal(7, StatisticsData.GetMoneyEarned(0));

        for (int day = 1; day <= 30; day++)
        {
            StartNextDay();
            DayData.Today.MoneyEarned = 10 * day;
            DayData.Today.MoneySpent = day;
        }

        var statistics = StatisticsData.Instance;
        Assert.Equal((27, 0), (StatisticsData.GetMoneySumTotal(-27), StatisticsData.GetMoneySumTotal(-28)));
        Assert.Equal([30, 29, 28, 27], statistics.GetPastDays(3).Select(static day => day.MoneySpent));
        Assert.Equal((1, 28), (statistics.GetPastDays(0).Count(), statistics.GetPastDays(-1).Count()));
    }

    [Theory]
    [InlineData(Genre.Crime, -2, 0, 2 + 3 + 4)]
    [InlineData(Genre.Crime, -3, -2, 1 + 2)]
    [InlineData(Genre.All, 0, 5, 4 + 10)]
    [InlineData(Genre.None, -3, 0, 0)]
    public void Books_are_counted_over_a_range_of_days_up_to_today(Genre genre, int first, int last, int sold)
    {
        for (int day = 1; day <= 4; day++)
        {
            StartNextDay();
            DayData.Today.BooksSold[(int)Genre.Crime] = day;
            DayData.Today.BooksSold[(int)Genre.Kids] = 10;
        }

        var condition = new GenreSoldCondition
        {
            genre = genre, timeRange = [first, last], count = sold, comparison = CompareType.Equal,
        };
        Assert.True(condition.Evaluate());
    }

    [Fact]
    public void Values_count_the_places_of_the_last_days()
    {
        foreach (var place in (LocationTemplate[])[harbour, park, park, park])
        {
            StartNextDay();
            DayData.Today.AddLocationVisited(place);
        }
        DayData.Today.AddLocationVisited(harbour);          // a second place counts only where places are named

        DynamicFloat[] values =
        [
            new LocationOccurences { location = harbour },
            new LocationOccurences { location = park, daysInThePast = 1 },
            new LocationOccurences { location = park, normalized = true },
            new LocationOccurenceCollection { locations = new() { list = [harbour] } },
            new UniqueLocationOccurences(),
            new UniqueLocationOccurences { daysInThePast = 2 },
            new UniqueLocationOccurences { excludes = [park] },
        ];
        Assert.Equal([2, 2, 3 / 8f, 1, 2, 1, 1], values.Select(static value => value.currentValue));
    }

    [Fact]
    public void Values_and_conditions_read_the_weather_the_talks_and_the_takings()
    {
        foreach (var weather in (Weather[])[Weather.Rain, Weather.Storm, Weather.Rain])
        {
            StartNextDay();
            DayData.Today.weather = weather;
        }
        StatisticsData.Instance.GetPastDays(1).Last().vistorNamesTalkedTo.AddRange(["Pim", "Ada"]);
        (DayData.Today.MoneyEarned, DayData.Today.MoneySpent) = (50, 20);
        park.GetData().soldBooks = [6, 0, 0, 0, 0, 0, 4];

        DynamicFloat[] values =
        [
            new WeatherOccurences { weather = Weather.Rain },
            new WeatherOccurences { weather = Weather.Rain, daysInThePast = 1 },
            new WeatherOccurences { weather = Weather.Rain, normalized = true },
            new TalkedToOnDay { dayOffset = -1 },
            new TalkedToOnDay(),
        ];
        Assert.Equal([2, 1, 2 / 8f, 2, 0], values.Select(static value => value.currentValue));

        Condition[] conditions =
        [
            new EarnedMoneyCondition { targetBalance = 30 },
            new EarnedMoneyCondition { targetBalance = 50, subtractMoneySpent = false },
            SoldAtLeast(10, Genre.All),
            SoldAtLeast(6, Genre.Crime),
            SoldAtLeast(7, Genre.Crime),
        ];
        Assert.Equal([true, true, true, true, false], conditions.Select(static condition => condition.Evaluate()));

        TotalBooksSoldAtLocation SoldAtLeast(int count, Genre genre) =>
            new() { locationTemplate = park, genre = genre, value = count, compareType = CompareType.SmallerEqual };
    }

    [Fact]
    public void The_ranking_shows_the_genres_that_sold_with_the_best_first()
    {
        var ranking = World.Add(new DaySalesVisualizer());
        ranking.Apply(new() { BooksSold = [3, 0, 0, 5, 0, 3, 0] });
        Assert.Equal(
            ["Fantasy", "Kids", "Crime"], ranking.Children.Where(row => row.Active).Select(row => row.Name));

        ranking.Apply(new());
        Assert.False(ranking.Active);
    }

    [Fact]
    public void A_character_is_recorded_once_a_day_and_a_name_without_character_is_skipped()
    {
        var pim = new Character { name = "char_Pim", CharacterName = "Pim" };
        CMSManager.BuildCMSTree([pim]);
        DayData.Today.vistorNamesTalkedTo.Add("Nobody");

        Assert.Equal([true, false], [DayData.Today.TryAddCharacter(pim), DayData.Today.TryAddCharacter(pim)]);
        Assert.Equal([pim], DayData.Today.GetCharactersTalkedToToday());
    }

    static void StartNextDay()
    {
        StatisticsData.Instance.Add(new(Date.Today.TotalDays + 1));
        Date.Today.AdvanceByOne();
    }
}
