using Framework;
using Xunit;

namespace Game.Tests;

public sealed class InventoryTests : ShopTest
{
    [Theory]
    [InlineData(10, 1.25f, 12, 10)]
    [InlineData(10, 1.35f, 14, 10)]
    [InlineData(10.9f, 1, 11, 10)]
    public void A_browsing_sale_rounds_its_price_and_a_recommended_one_cuts_it(
        float perBook, float multiplier, int browsed, int recommended)
    {
        price.valueGetter = new PercentileValue { basePercent = perBook };
        var shelf = Shelves.AddShelf(low);
        shelf.ChangeBook(0, Genre.Crime);
        shelf.ChangeBook(1, Genre.Drama);
        int crimeID = shelf.bookIDs[0];

        Assert.True(Stock.SellBook(Genre.Crime, multiplier, out int soldID));
        Assert.Equal((crimeID, browsed, ".D.."), (soldID, Stock.money.Value, Layout(low)));

        Stock.SellBook(shelf, 1);
        Assert.Equal((browsed + recommended, 0), (Stock.money.Value, Stock.TotalBooks()));
        Assert.Equal([1, 1, 0, 0, 0, 0, 0], DayData.Today.BooksSold);
    }

    [Fact]
    public void A_sale_is_announced_when_money_shelf_and_statistics_have_changed()
    {
        var soldEvent = new ScriptableEvent { name = "event_OnKidsSold" };
        AddContent(soldEvent);
        Shelves.AddShelf(low).ChangeBook(2, Genre.Kids);
        List<string> heard = [];
        Inventory.OnSale += genre =>
            heard.Add($"{genre} {Stock.money} {Shelves.totalBooksInShop} {DayData.Today.BooksSold[(int)genre]}");
        soldEvent.AddListener(() => heard.Add("event"));

        Stock.SellBook(Genre.Kids, 1, out _);

        Assert.Equal(["Kids 10 0 1", "event"], heard);
    }

    [Fact]
    public void A_browsing_sale_without_a_book_still_pays_but_an_empty_position_sells_nothing()
    {
        var shelf = Shelves.AddShelf(low);

        Assert.Contains("no book to sell", CaptureLog(() => Stock.SellBook(shelf, 0)));
        Assert.Equal(0, Stock.money.Value);

        Assert.Contains("No book to remove", CaptureLog(() => Assert.False(Stock.SellBook(Genre.Fact, 1, out _))));
        Assert.Equal((10, 1), (Stock.money.Value, DayData.Today.BooksSold.Sum()));
    }

    [Theory]
    [InlineData(Genre.Crime, 0, 10, 1)]
    [InlineData(Genre.All, 0, 10, 3)]
    [InlineData(Genre.All, 1, 2, 2)]
    [InlineData(Genre.None, 0, 10, 5)]          // free places
    [InlineData(Genre.None, 0, 1, 3)]
    public void Content_counts_the_books_and_free_places_at_some_heights(Genre genre, int min, int max, int expected)
    {
        Shelves.AddShelf(low).ChangeBook(0, Genre.Crime);
        var shelf = Shelves.AddShelf(high);
        shelf.ChangeBook(0, Genre.Kids);
        shelf.ChangeBook(1, Genre.Kids);

        Assert.Equal(expected, new BooksInShop { genre = genre, minMaxRangeInclusive = [min, max] }.currentValue);
    }

    [Fact]
    public void Changes_of_money_are_booked_but_loaded_money_is_not()
    {
        Stock.money.SetSilent(500);
        Reload();

        Stock.money.Add(10);
        Stock.money.Add(-30);

        Assert.Equal((480, 10, 30), (Stock.money.Value, DayData.Today.MoneyEarned, DayData.Today.MoneySpent));
    }

    [Fact]
    public void Storage_never_goes_below_zero_and_only_additions_count_as_bought()
    {
        Stock.AddGenreToStorage(Genre.Crime, 3);
        Stock.AddGenreToStorage(Genre.Crime, -5);
        Stock.AddGenreToStorage(Genre.All, 5);
        Stock.AddBooksToStorage([0, 0, 0, 0, 0, 0, 2]);

        Assert.Equal(2, Stock.TotalBooks());
        Assert.Equal([3, 0, 0, 0, 0, 0, 2], DayData.Today.BooksBought);
        Assert.Equal(Genre.Travel, Stock.GetRandomAvailableGenre());
    }

    [Fact]
    public void A_location_is_unlocked_announced_and_marked_only_once()
    {
        var park = new LocationTemplate { name = "location_Park", scene = "Park" };
        AddContent(park);
        List<string> heard = [];
        Inventory.OnLocationUnlocked += heard.Add;

        Stock.AddLocation(park);
        Stock.AddLocation(park);
        Reload();

        Assert.Equal(["location_Park"], heard);
        Assert.True(Stock.IsLocationUnlocked(park));
        Assert.True(Newable<LocationTemplate>.Instance.IsNew(park));
        Assert.True(park.HasOccured("Unlocked"));
    }

    [Fact]
    public void Listeners_of_an_unloaded_run_do_not_hear_the_next_and_its_sales_are_counted_once()
    {
        int sales = 0;
        Inventory.OnSale += _ => sales++;
        Reload();

        Stock.SellBook(Genre.Crime, 1, out _);

        Assert.Equal(0, sales);
        Assert.Equal(1, GameState.GetInt(GameState.BooksSoldTotalName));
        Assert.Equal(10, GameState.GetInt(GameState.MoneyEarnedTotalName));
    }
}
