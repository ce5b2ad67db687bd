using System.Globalization;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Shows for each thing that it does what its description says, and that nothing of it stays in the shop.
/// </summary>
public sealed class ThingEffectTests : IClassFixture<ThingFixture>, IDisposable
{
    readonly ThingFixture shop;

    public ThingEffectTests(ThingFixture shop)
    {
        this.shop = shop;
        shop.Attach();
    }

    public void Dispose() => shop.Detach();

    /// <param name="atOnce">What changes when the thing is placed.</param>
    /// <param name="occasion">What has to happen in the shop for the rest, if anything.</param>
    /// <param name="then">What the thing changes then.</param>
    [Theory]
    [InlineData("SeaChest", "slots +1", "Rain", "Crime +8, Travel +8")]
    [InlineData("Globe", "Fantasy -5, Travel +15")]
    [InlineData("Barometer", "", "Snow", "all genres +6")]
    [InlineData("ShipsLantern", "", "half the visitors are in", "Crime +20, Travel +10")]
    [InlineData("MooringRing", "visitors +2")]
    [InlineData("HarbourBlue", "Crime +2, Travel +2")]
    [InlineData("Armchair", "requests +2")]
    [InlineData("Teapot", "", "Storm", "visitors +3")]
    [InlineData("CuckooClock", "", "half the visitors are in", "all genres +15")]
    [InlineData("StringOfOnions", "", "advice", "marks +2")]
    [InlineData("Bench", "visitors +2")]
    [InlineData("OldRose", "Drama +2, Kids +2")]
    [InlineData("CardIndex", "", "evening", "books +2")]
    [InlineData("CardIndex", "", "Fact sold", "books +1")]
    [InlineData("Fern", "Fact +12")]
    [InlineData("WallMap", "Travel +1, fee -10")]
    [InlineData("PaperPlanets", "", "Librarian buys", "marks +3")]
    [InlineData("HonestyBox", "", "visitor leaves", "marks +1")]
    [InlineData("LibraryGreen", "Fact +2, Classic +2")]
    [InlineData("BustOfNobody", "Drama +5, Classic +20, Travel -5")]
    [InlineData("DeskBell", "Fact -5", "press item_DeskBell", "all genres +15")]
    [InlineData("GiltMirror", "all genres -6, price +1")]
    [InlineData("RedCurtain", "", "last visitor in sight", "Drama +50, price +1")]
    [InlineData("PosterPillar", "fee +10, visitors +3")]
    [InlineData("CurtainRed", "Drama +2, Classic +2")]
    [InlineData("RockingSheep", "Kids +12", "Kids sold", "Kids +1")]
    [InlineData("JarOfHumbugs", "", "Kids sold", "Fantasy +25")]
    [InlineData("HeightChart", "", "FreeHand buys", "marks +2")]
    [InlineData("PaperBirds", "", "Sunny", "Fantasy +10, Kids +10")]
    [InlineData("Hopscotch", "visitors +2")]
    [InlineData("EggYellow", "Fantasy +2, Kids +2")]
    [InlineData("LockedCupboard", "Crime +25, Kids -10")]
    [InlineData("TableLamp", "least chance +45")]
    [InlineData("PortraitOfAColonel", "", "Crime sold", "marks +4")]
    [InlineData("MoonOnAString", "", "press item_MoonOnAString", "Fantasy +30")]
    [InlineData("Foghorn", "", "Fog", "visitors +5")]
    [InlineData("PlumDark", "Crime +2, Fantasy +2")]
    [InlineData("GlassFloat", "Travel +4")]
    [InlineData("Ampersand", "Drama +3, Classic +3")]
    [InlineData("Sledge", "Kids +4")]
    [InlineData("SnowmansHat", "Fantasy +4")]
    public void A_thing_does_what_its_description_says_until_it_is_taken_away(
        string name, string atOnce, string occasion = "", string then = "")
    {
        var thing = CMSManager.Get<EquipableItem>($"item_{name}");
        shop.BringAbout(occasion is "Sunny" ? "Fog" : "Sunny");
        var empty = ThingFixture.MeasureShop();

        Assert.Equal(atOnce, Watch(thing.PlaceAnywhereInShop));
        Assert.Equal(then, Watch(() => BringAbout(occasion)));
        var changes = $"{atOnce}, {then}".Split(", ", StringSplitOptions.RemoveEmptyEntries);
        Assert.All(changes, change => Assert.Contains(Describe(change), thing.GetTooltipData().Body));

        thing.RemoveFromAllSlots();
        Assert.Equal(empty, ThingFixture.MeasureShop());
        Assert.Equal("", Watch(() => BringAbout(occasion)));
    }

    [Theory]
    [InlineData("CuckooClock", "half the visitors are in", 20)]
    [InlineData("DeskBell", "press item_DeskBell", 8)]
    [InlineData("RedCurtain", "last visitor in sight", 30)]
    [InlineData("JarOfHumbugs", "Kids sold", 10)]
    [InlineData("MoonOnAString", "press item_MoonOnAString", 15)]
    public void A_thing_that_works_for_a_time_stops_when_its_description_says(string name, string occasion, int seconds)
    {
        var thing = Place(name);
        Assert.Contains($" {seconds} seconds", thing.GetTooltipData().Body);
        var resting = ThingFixture.MeasureShop();

        shop.BringAbout(occasion);
        shop.Play(seconds - 0.5f);
        Assert.NotEqual(resting, ThingFixture.MeasureShop());

        shop.Play(0.5f);
        Assert.Equal(resting, ThingFixture.MeasureShop());
        thing.RemoveFromAllSlots();
    }

    [Theory]
    [InlineData("ShipsLantern", "half the visitors are in")]
    [InlineData("RockingSheep", "Kids sold")]
    public void What_a_thing_gathers_in_a_day_is_gone_the_next_morning(string name, string occasion)
    {
        var thing = Place(name);
        var resting = ThingFixture.MeasureShop();

        shop.BringAbout(occasion);
        shop.BringAbout("evening");

        Assert.Equal(resting, ThingFixture.MeasureShop());
        thing.RemoveFromAllSlots();
    }

    [Fact]
    public void While_the_moon_is_full_every_Fantasy_book_sold_is_replaced()
    {
        var moon = Place("MoonOnAString");
        shop.BringAbout("press item_MoonOnAString");
        Assert.Equal("books +1", Watch(() => shop.BringAbout("Fantasy sold")));
        Assert.Equal("", Watch(() => shop.BringAbout("Crime sold")));

        moon.RemoveFromAllSlots();
        Assert.Equal("", Watch(() => shop.BringAbout("Fantasy sold")));
    }

    [Theory]
    [InlineData("Gardener", true, 1)]
    [InlineData("Gardener", false, 0)]
    [InlineData("Poet", true, 0)]
    public void Pensioners_sit_down_once_if_there_is_a_bench(string visitor, bool hasBench, int expectedRests)
    {
        int rests = 0;
        void Count(string step, SaleContext _) => rests += step is "Rest" ? 1 : 0;
        var bench = CMSManager.Get<EquipableItem>("item_Bench");
        if (hasBench) bench.PlaceAnywhereInShop();

        SpecialSaleStep.onAppliedState += Count;
        shop.BringAbout($"{visitor} buys");
        SpecialSaleStep.onAppliedState -= Count;

        Assert.Equal(expectedRests, rests);
        bench.RemoveFromAllSlots();
    }

    static EquipableItem Place(string name)
    {
        var thing = CMSManager.Get<EquipableItem>($"item_{name}");
        thing.PlaceAnywhereInShop();
        return thing;
    }

    /// <summary>Returns what a description has to say about a change such as "Travel +15".</summary>
    static string Describe(string change)
    {
        int end = change.LastIndexOf(' ');
        int amount = int.Parse(change[end..], CultureInfo.InvariantCulture);
        return change[..end] switch
        {
            "slots" => "One more place",
            "books" => "book",
            "marks" => $"You get {amount}",
            "visitors" => $"{amount} more ",
            "all genres" => Of("All Other Genres"),
            "requests" => Of("RecommendationsPerDay"),
            "price" => Of("MoneyPerBook"),
            "least chance" => Of("MinSaleChance"),
            "fee" => Of("TravelCost"),
            var genre => Of(genre),
        };

        string Of(string property) =>
            CMSManager.Get<BoostableProperty>($"property_{property}").DescribeSingleEffect(amount);
    }

    void BringAbout(string occasion)
    {
        if (occasion != "") shop.BringAbout(occasion);
    }

    /// <summary>Returns what an action has changed, such as "Fantasy -5, Travel +15".</summary>
    string Watch(Action action)
    {
        var before = Measure();
        action();
        return ThingFixture.Compare(before, Measure());
    }

    Dictionary<string, int> Measure() => new(ThingFixture.MeasureShop().Concat(shop.MeasureGifts()));
}
