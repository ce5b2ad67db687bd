using Framework;
using Xunit;
using static Framework.Date.SeasonEnum;

namespace Game.Tests;

/// <summary>
/// Tests what the game's own weathers, seasons and feast days do to the shop, and what can be bought for it that stands
/// nowhere.
/// </summary>
public sealed class DayEffectTests : IClassFixture<NavigationFixture>, IDisposable
{
    readonly GameHost game;

    public DayEffectTests(NavigationFixture fixture)
    {
        game = fixture.Game;
        GoTo("MarketSquare", Summer, 1, Weather.Fog);
    }

    public void Dispose() => Location.Template = null;

    [Theory]
    [InlineData(Summer, 2, "MarketSquare", Weather.Sunny, "Travel +10")]
    [InlineData(Autumn, 2, "Harbour", Weather.Fog,
        "Crime +5, Drama +5, Fantasy +10, FeeHarbour +5, RecommendationsPerDay +2")]
    [InlineData(Autumn, 2, "Harbour", Weather.Storm, "Crime +15, Drama +5, FeeHarbour +5, Travel -15")]
    [InlineData(Winter, 2, "Park", Weather.Snow, "Classic +5, Fantasy +5, Kids +10, RecommendationsPerDay +1")]
    [InlineData(Spring, 2, "Park", Weather.Rain, "Drama +5, Fact +5, Kids +5")]
    [InlineData(Spring, 2, "Wrenfold", Weather.Rain, "Drama +5, Fact +5, Kids +5, RecommendationsPerDay +20")]
    [InlineData(Summer, 14, "Park", Weather.Rain, "Drama +15, Kids +10, Nursery +50, Travel +5")]
    [InlineData(Summer, 14, "Harbour", Weather.Rain, "Drama +5, Travel +5")]
    [InlineData(Summer, 26, "Harbour", Weather.Rain, "Drama +5, RecommendationsPerDay +3, Travel +5")]
    [InlineData(Autumn, 1, "University", Weather.Rain, "Crime +5, Drama +10, Fact +15, FeeHarbour +5, Study +50")]
    [InlineData(Autumn, 17, "Harbour", Weather.Rain, "Crime +5, Deck +50, Drama +10, FeeHarbour +5")]
    [InlineData(Autumn, 21, "MarketSquare", Weather.Rain, "Crime +30, Drama +10, FeeHarbour +5")]
    [InlineData(Autumn, 24, "OldTheatre", Weather.Rain,
        "Crime +5, Drama +30, FeeHarbour +5, FeeOldTheatre +20, Stage +50")]
    [InlineData(Autumn, 28, "MarketSquare", Weather.Rain, "Crime +5, Drama +10, FeeHarbour +5, Hearth +50, Kids +10")]
    [InlineData(Winter, 21, "University", Weather.Rain,
        "Classic +5, Crime +15, Drama +5, Fantasy +20, Midnight +50, RecommendationsPerDay +1")]
    public void A_day_raises_and_lowers_what_its_weather_season_and_feast_say(
        Date.SeasonEnum season, int day, string place, Weather weather, string boosts)
    {
        GoTo(place, season, day, weather);

        Assert.Equal(boosts, DescribeBoosts());
    }

    [Theory]
    [InlineData("PearStall", "MarketSquare", "visitors +1")]
    [InlineData("GooseLadder", "Harbour", "visitors +1")]
    [InlineData("DuckHouse", "Park", "visitors +1")]
    [InlineData("RoomSigns", "University", "visitors +1")]
    [InlineData("CoughSweets", "OldTheatre", "visitors +1")]
    [InlineData("ReadersScarf", "MarketSquare", "requests +1")]
    [InlineData("LighthouseBulb", "Harbour", "Crime +6")]
    [InlineData("SheetMusic", "Park", "requests +1")]
    [InlineData("ClockHand", "University", "Classic +6")]
    [InlineData("GhostsSheet", "OldTheatre", "Drama +6")]
    [InlineData("Wednesday", "MarketSquare", "visitors +1")]
    [InlineData("FerryBell", "Harbour", "requests +1")]
    [InlineData("LibrariansLunch", "Park", "Fantasy +6")]
    [InlineData("SecondCopy", "University", "requests +1")]
    [InlineData("SecondNight", "OldTheatre", "visitors +2")]
    [InlineData("FortySecondEgg", "Wrenfold", "visitors +1")]
    [InlineData("TwoMilestones", "Wrenfold", "visitors +1")]
    [InlineData("SpareKey", "Wrenfold", "all genres +4")]
    public void A_good_cause_helps_at_its_place_and_nowhere_else(string name, string place, string change)
    {
        var cause = CMSManager.Get<EquipableItem>($"item_{name}");

        Assert.Equal(change, Own(cause, place));
        Assert.Equal("", Own(cause, place is "Park" ? "Harbour" : "Park"));
    }

    [Theory]
    [InlineData("SmallAd", "visitors +3")]          // a quarter of the eleven regulars
    [InlineData("BagOfPears", "all genres +6")]
    [InlineData("Herring", "requests +2")]
    [InlineData("Lemonade", "Kids +8")]
    public void A_treat_works_everywhere_and_is_used_up_after_three_days(string name, string change)
    {
        var treat = CMSManager.Get<EquipableItem>($"item_{name}");
        Assert.Equal(change, Own(treat, "MarketSquare"));

        treat.AddToOwned();
        Date.Today.AdvanceByOne();
        Date.Today.AdvanceByOne();
        Assert.True(treat.IsOwned);

        Date.Today.AdvanceByOne();
        game.Play(0.1f);
        Assert.False(treat.IsOwned);
        Assert.DoesNotContain(treat.gameplayEffect, GameplayEffect.activeEffects);
    }

    /// <summary>Moves the calendar and the wagon, without loading any scene.</summary>
    void GoTo(string place, Date.SeasonEnum season, int day, Weather weather)
    {
        Date.Today.SetDate(day - 1, (int)season, season is Spring ? 1 : 0);
        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>($"weather_{weather}"));
        Location.Template = CMSManager.Get<LocationTemplate>($"location_{place}");
        game.Play(0.1f);
    }

    /// <summary>Returns what changes at a place for as long as the player owns an item.</summary>
    string Own(EquipableItem item, string place)
    {
        GoTo(place, Summer, 2, Weather.Fog);
        var before = ThingFixture.MeasureShop();
        item.AddToOwnedSilent();
        game.Play(0.1f);
        var during = ThingFixture.MeasureShop();

        item.RemoveFromOwned();
        game.Play(0.1f);
        Assert.Equal(before, ThingFixture.MeasureShop());
        return ThingFixture.Compare(before, during);
    }

    static string DescribeBoosts() => string.Join(", ",
        from property in CMSManager.AllAssets.OfType<BoostableProperty>()
        let boost = (int)property.GetModifierPercentage()
        where boost != 0
        orderby property.name
        select $"{property.name["property_".Length..]} {boost.ToIntString(showPlus: true)}");
}
