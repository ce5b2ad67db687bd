using Framework;
using Xunit;
using static Game.ShelfData;

namespace Game.Tests;

public sealed class ShelfManagerTests : ShopTest
{
    [Theory]
    [InlineData(0, Genre.Crime, PlacementResult.Equal, "C...", 0, 1)]
    [InlineData(0, Genre.Drama, PlacementResult.Successful, "D...", 1, 0)]
    [InlineData(0, Genre.Kids, PlacementResult.Failed, "C...", 0, 1)]
    [InlineData(0, Genre.None, PlacementResult.Successful, "....", 1, 1)]
    [InlineData(1, Genre.None, PlacementResult.Equal, "C...", 0, 1)]
    [InlineData(1, Genre.All, PlacementResult.Failed, "C...", 0, 1)]
    [InlineData(-1, Genre.Drama, PlacementResult.Failed, "C...", 0, 1)]
    [InlineData(4, Genre.Drama, PlacementResult.Failed, "C...", 0, 1)]
    public void Stocking_a_position_exchanges_its_book_with_storage(
        int index, Genre genre, PlacementResult result, string layout, int storedCrime, int storedDrama)
    {
        Shelves.AddShelf(low).ChangeBook(0, Genre.Crime);
        TestShop.Store((Genre.Drama, 1));

        Assert.Equal(result, Shelves.AddBookToShelf(low, index, genre));
        Assert.Equal((layout, storedCrime, storedDrama), (Layout(low), Stored(Genre.Crime), Stored(Genre.Drama)));
    }

    [Fact]
    public void A_shelf_gets_its_own_books_back_as_far_as_storage_has_them_and_the_rest_later()
    {
        var shelf = Shelves.AddShelf(low);
        Shelves.AddShelf(high);
        Shelves.AddGenreToShelves(Genre.Fantasy, 6);
        int[] ids = [.. shelf.bookIDs];
        Shelves.RemoveShelf(low);
        Assert.Equal((4, 4), (Stored(Genre.Fantasy), Shelves.totalCapacity.Value));

        TestShop.Store((Genre.Fantasy, 2));
        int soldOutCount = 0;
        List<int> announcedIDs = [];
        Inventory.OnGenreEmpty += _ => soldOutCount++;
        shelf.OnBookModified += index => announcedIDs.Add(shelf.bookIDs[index]);
        Shelves.AddShelf(low);
        Assert.Equal(("FF..", 3), (Layout(low), soldOutCount));

        Shelves.RemoveShelf(high);
        Assert.Equal("FFFF", Layout(low));
        Assert.Equal(ids, announcedIDs);
    }

    [Fact]
    public void Books_that_return_late_do_not_replace_those_placed_in_the_meantime()
    {
        Shelves.AddShelf(low);
        Shelves.AddShelf(high);
        Shelves.AddGenreToShelves(Genre.Fantasy, 8);
        Shelves.RemoveShelf(low);
        TestShop.Store((Genre.Crime, 2));
        Shelves.AddShelf(low);
        Shelves.AddBookToShelf(low, 0, Genre.Crime);
        Shelves.AddBookToShelf(low, 2, Genre.Crime);

        Shelves.RemoveShelf(high);
        Assert.Equal(("CFCF", 2), (Layout(low), Stored(Genre.Fantasy)));
    }

    [Fact]
    public void A_shelf_outside_the_shop_is_remembered_but_cannot_be_changed()
    {
        var shelf = Shelves.AddShelf(low);
        Shelves.AddGenreToShelves(Genre.Crime, 4);
        Assert.False(shelf.HasSpace());
        Assert.Equal(PlacementResult.Successful, Shelves.RemoveBookFromShelf(low, 2));
        Assert.Equal(("CC.C", 2), (Layout(low), shelf.GetFreeIndex()));

        Shelves.RemoveShelf(low);
        Assert.Same(shelf, Shelves.GetShelfCached(low));
        Assert.Equal(PlacementResult.Failed, Shelves.AddBookToShelf(low, 0, Genre.Crime));
        Assert.Equal(PlacementResult.Failed, Shelves.RemoveBookFromShelf(low, 0));
        Assert.Equal(4, Stored(Genre.Crime));
    }

    [Fact]
    public void New_books_fill_the_shelves_and_the_rest_goes_to_storage()
    {
        var full = new ScriptableEvent { name = "event_OnShelvesFull" };
        AddContent(full);
        int fullCount = 0;
        full.AddListener(() => fullCount++);
        Shelves.AddShelf(low);
        Shelves.AddShelf(high);

        Shelves.AddGenreToShelves(Genre.Kids, 0);
        Shelves.AddGenreToShelves(Genre.Kids, 5);
        Assert.Equal((3, 0), (Shelves.GetTotalGenreAmount(Genre.None), fullCount));
        Assert.Equal(1, Shelves.GetReachableGenreAmount((1, 2), Genre.Kids));

        Shelves.AddGenreToShelves(Genre.Travel, 5);
        Assert.Equal(("KKKK", "KTTT", 2, 1), (Layout(low), Layout(high), Stored(Genre.Travel), fullCount));
    }

    [Theory]
    [InlineData(0, true, 5)]
    [InlineData(3, true, 2)]
    [InlineData(6, false, 0)]
    public void Removing_books_takes_no_more_than_asked_and_stores_none(int amount, bool wereEnough, int remaining)
    {
        Shelves.AddShelf(low);
        Shelves.AddShelf(high);
        Shelves.AddGenreToShelves(Genre.Kids, 5);

        Assert.Equal(wereEnough, Shelves.RemoveGenreFromShelves(Genre.Kids, amount));
        Assert.Equal(remaining, Stock.TotalBooks());
    }

    [Theory]
    [InlineData(4, "CCD.", 0)]
    [InlineData(6, "CCD...", 0)]
    [InlineData(2, "CC", 1)]
    public void Saved_books_return_with_their_shelf_also_if_its_size_has_changed(
        int capacity, string layout, int storedDrama)
    {
        int[] ids = Shelves.AddShelf(low).bookIDs;
        Shelves.AddGenreToShelves(Genre.Crime, 2);
        Shelves.AddGenreToShelves(Genre.Drama, 1);

        Reload(() => low.capacity = capacity);
        Assert.Equal((2, 0), (Stored(Genre.Crime), Shelves.totalCapacity.Value));

        // A run that is saved again before its shelves are back must not forget them.
        Reload();
        Assert.Equal(ids[..2], Shelves.AddShelf(low).bookIDs[..2]);
        Assert.Equal((layout, storedDrama, 3), (Layout(low), Stored(Genre.Drama), Stock.TotalBooks()));
    }

    [Fact]
    public void The_books_of_a_shelf_that_no_longer_exists_go_to_storage()
    {
        Shelves.AddShelf(low);
        Shelves.AddGenreToShelves(Genre.Fact, 3);

        Reload(() => RemoveContent(low));

        Assert.Empty(Shelves.shelfParts);
        Assert.Equal(3, Stored(Genre.Fact));
    }

    [Fact]
    public void No_book_appears_or_vanishes_and_the_counters_agree_whatever_is_done()
    {
        var random = new Random(1);
        TestShop.Store((Genre.Crime, 3), (Genre.Drama, 5), (Genre.Fact, 1));

        for (int step = 0; step < 3000; step++)
        {
            var part = random.Next(2) == 0 ? low : high;
            int choice = random.Next(100);
            if (choice < 2) Reload();
            else if (choice < 10) Shelves.RemoveShelf(part);
            else if (choice < 25) Shelves.AddShelf(part);
            else Shelves.AddBookToShelf(part, random.Next(4), (Genre)random.Next(-1, 4));

            var shelved = Shelves.equippedShelves.Values.SelectMany(static shelf => shelf.distribution).ToArray();
            Assert.Equal([3, 5, 1, 0, 0, 0, 0], GenreUtility.All.Select(Stock.TotalBooks));
            Assert.Equal(shelved.Length, Shelves.totalCapacity.Value);
            Assert.Equal(shelved.Count(GenreUtility.IsReal), Shelves.totalBooksInShop.Value);
            Assert.Equal(shelved.Count(Genre.Drama), Shelves.InShelves[(int)Genre.Drama].Value);
        }
    }
}
