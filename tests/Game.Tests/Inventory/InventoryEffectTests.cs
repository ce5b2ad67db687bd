using Framework;
using Xunit;

namespace Game.Tests;

public sealed class InventoryEffectTests : ShopTest
{
    readonly BoostableAttribute deck = new() { name = "property_Deck", valueGetter = new MultiplierValue() };

    [Theory]
    [InlineData(5, true, 8, "8")]
    [InlineData(3, true, 4, "4")]
    [InlineData(3, false, 3, "3")]
    [InlineData(0, true, 0, "0")]
    public void Gifts_of_money_are_multiplied_by_the_attributes_and_say_so(
        int amount, bool boostable, int gain, string text)
    {
        var carrier = CreateCarrier(boost: 50);
        MoneyEffect[] gifts =
        [
            new AddMoney { amount = amount, boostable = boostable },
            new AddMoneyDynamic { money = amount, boostable = boostable },
            new AddMoneyRange { minAmount = amount, maxAmountInclusive = amount, boostable = boostable },
        ];

        Assert.All(gifts, gift =>
        {
            Assert.StartsWith($"You get {text}<", gift.GetDescription(carrier));

            int before = Stock.money;
            gift.Start(carrier);
            Assert.Equal(gain, Stock.money - before);
        });
    }

    [Fact]
    public void A_random_sum_takes_every_value_that_its_description_allows_and_no_other()
    {
        var carrier = CreateCarrier(boost: 100);
        var gift = new AddMoneyRange();
        HashSet<int> sums = [];

        for (int i = 0; i < 100; i++)
        {
            Stock.money.Set(0);
            gift.Start(carrier);
            sums.Add(Stock.money);
        }

        Assert.Equal([2, 3, 4], sums.Order());
        Assert.Matches("^You get 2<.*> to 4<.*>$", gift.GetDescription(carrier));
    }

    [Theory]
    [InlineData(Genre.Kids, 5, AddBooks.Target.Storage, 0, 5)]
    [InlineData(Genre.Kids, 5, AddBooks.Target.Shelf, 4, 1)]
    [InlineData(Genre.Kids, 0, AddBooks.Target.Shelf, 0, 0)]
    [InlineData(Genre.All, 5, AddBooks.Target.Shelf, 0, 0)]
    public void New_books_go_to_their_target_and_what_does_not_fit_to_storage(
        Genre genre, int amount, AddBooks.Target target, int shelved, int stored)
    {
        low.AddToInventory();

        new AddBooks { _genre = genre, amount = amount, _target = target }.Start(new());

        Assert.Equal((shelved, stored), (Shelves.totalBooksInShop.Value, Stock.storage.Sum(books => books)));
    }

    [Theory]
    [InlineData(Genre.Kids, 100, 1)]
    [InlineData(Genre.All, 100, 1)]
    [InlineData(Genre.None, 100, 0)]
    [InlineData(Genre.Kids, -100, 0)]
    public void A_book_returns_by_chance(Genre genre, int boost, int books)
    {
        AddContent(new BoostableProperty
        {
            name = "property_Book Return Chance", valueGetter = new MultiplierValue { baseMultiplier = 0.5f },
        });

        new ReturnBooks { genreToReturn = genre, tryPlaceIntoShelves = false }.Start(CreateCarrier(boost));

        Assert.Equal(books, Stock.TotalBooks());
    }

    [Theory]
    [InlineData(Genre.Kids, "K...")]
    [InlineData(Genre.All, "KF..")]
    public void Sold_books_are_replaced_until_the_effect_is_stopped(Genre genre, string layout)
    {
        low.AddToInventory();
        var replenish = new ReplenishPurchasedBooks { genre = genre };

        replenish.Start(new());
        Stock.SellBook(Genre.Kids, 1, out _);
        Stock.SellBook(Genre.Fact, 1, out _);
        replenish.Stop(new());
        Stock.SellBook(Genre.Drama, 1, out _);

        Assert.Equal(layout, Layout(low));
    }

    GameplayEffect CreateCarrier(float boost)
    {
        new BoostProperty { property = deck, value = boost }.Start(new());
        return new() { attributes = [deck] };
    }
}
