using System.Numerics;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

public sealed class BookcaseTests : StockingTest
{
    [Theory]
    [InlineData(48, 1280, 720)]
    [InlineData(72, 1024, 768)]
    [InlineData(96, 1280, 720)]
    [InlineData(96, 2560, 720)]
    public void The_bookcases_fill_the_area_that_the_interface_leaves_free(int books, int width, int height)
    {
        TestShop.Stock((Genre.Crime, books));
        SimulatedInput.ResizeWindow(new(width, height));
        Enter(SceneLoader.STOCKING_SCREEN_SCENE);

        var reporters = ScreenPositionReporter.activeReporters;
        var freeMin = reporters[StockingScreenUIManager.FreeAreaBottomLeft].GetViewportPositionPosition();
        var freeMax = reporters[StockingScreenUIManager.FreeAreaTopRight].GetViewportPositionPosition();
        var min = GetLevel(0)[0].GetViewportRect().BottomLeft;
        var topRight = GetLevel(2)[^1].GetViewportRect();
        var max = topRight.BottomLeft + topRight.Size;
        var filled = (max - min) / (freeMax - freeMin);

        Assert.Equal(books / 3, GetLevel().Count);
        Assert.Equal((freeMin, freeMax), (Vector2.Min(min, freeMin), Vector2.Max(max, freeMax)));
        Assert.InRange(MathF.Max(filled.X, filled.Y), 0.85f, 1);
    }

    [Theory]
    [InlineData(24, 0.99f)]
    [InlineData(48, 0.99f)]
    [InlineData(72, 1.02f)]
    [InlineData(96, 1.02f)]
    public void The_large_UI_takes_no_room_from_the_shelves_and_gives_more_to_a_long_row(int books, float minGrowth)
    {
        TestShop.Stock((Genre.Crime, books));
        SimulatedInput.ResizeWindow(new(1280, 720));
        SettingID.SkipTutorial.TrySetValue(true);           // whose notes take room from the shelves
        Enter(SceneLoader.STOCKING_SCREEN_SCENE);
        float bookHeight = GetLevel()[0].GetViewportRect().Height;

        SettingID.UpscaleUI.TrySetValue(true);
        Enter(SceneLoader.STOCKING_SCREEN_SCENE);
        Assert.InRange(GetLevel()[0].GetViewportRect().Height / bookHeight, minGrowth, 2);
    }

    [Fact]
    public void The_wagon_shows_the_stock_and_a_sold_book_leaves_it()
    {
        TestShop.Stock((Genre.Crime, 5), (Genre.Kids, 1));
        Enter("MarketSquare");
        Assert.Equal(6, GetShownBooks().Count);

        Inventory.Instance.SellBook(Genre.Kids, 1, out _);
        var shownGenres = GetShownBooks().Select(static book => book.myBookInShelf.Genre);
        Assert.Equal(Enumerable.Repeat(Genre.Crime, 5), shownGenres);

        TestShop.Fill();
        Assert.Equal(96, GetShownBooks().Count);

        static List<BookVisualization> GetShownBooks() =>
            World.GetAll<Wagon>().Single().GetAll<BookVisualization>(activeOnly: true);
    }

    [Fact]
    public void A_book_looks_the_same_wherever_its_shelf_is_shown()
    {
        GetLevel()[0].SetGenre(Genre.Crime);
        GetLevel()[1].SetGenre(Genre.Crime);
        var looks = GetLooks();

        Enter("MarketSquare");
        Assert.Equal(looks, GetLooks());
        Assert.Equal(2, looks.Distinct().Count());

        // The height of a book depends on its shelf too, its width on the room that its position has.
        static List<(float Roundness, float Cover)> GetLooks() =>
        [
            .. GetLevel().Take(2)
                .Select(static book => book.Visualization.Look)
                .Select(static look => (look.Roundness, look.Cover)),
        ];
    }

    [Fact]
    public void Selecting_a_book_pulls_it_out_and_puts_the_previous_one_back()
    {
        var (first, second) = (GetLevel()[0], GetLevel()[1]);
        first.SetGenre(Genre.Crime);
        second.SetGenre(Genre.Kids);
        game.Play(0.3f);

        BookInShelfInteractionInspector.SelectedBook = first;
        game.Play(0.3f);
        BookInShelfInteractionInspector.SelectedBook = second;
        game.Play(0.3f);

        Assert.Equal(0, GetDistanceFromRest(first), 0.001f);
        Assert.Equal(BookInShelfInteractionInspector.MoveTweenTarget.Length(), GetDistanceFromRest(second), 0.001f);

        static float GetDistanceFromRest(BookInShelf book) =>
            Vector3.Distance(book.Visualization.LocalPosition, book.Visualization.RestPose.Position);
    }

    [Fact]
    public void A_bookshelf_lists_its_shelves_by_height_and_cycles_through_them()
    {
        var bookshelf = World.GetAll<BookcaseRow>(activeOnly: true).Single().Bookshelf;
        var (first, firstBook) = bookshelf.GetStartBook();
        var last = bookshelf.GetPreviousShelf(first!)!;

        Assert.Equal([0, 0, 1, 1, 2, 2], bookshelf.Shelves.Select(static shelf => shelf.Height));
        Assert.Equal((0, 0, 2), (first!.Height, firstBook!.Index, last.Height));
        Assert.Same(first, bookshelf.GetNextShelf(last));

        last.Object.Active = false;
        Assert.False(bookshelf.IsShelf(last.Object));
    }

    [Fact]
    public void A_long_row_stands_on_the_same_line_of_the_screen_as_a_short_one()
    {
        float shortRow = GetFloorLine();

        TestShop.Stock((Genre.Crime, 96));
        Enter(SceneLoader.MAP_SCENE);
        Enter(SceneLoader.STOCKING_SCREEN_SCENE);

        Assert.Equal(32, GetLevel().Count);
        Assert.Equal(shortRow, GetFloorLine(), 0.01f);
    }

    [Fact]
    public void A_shop_without_bookcases_shows_the_floor_and_can_be_opened()
    {
        float usualFloor = GetFloorLine();
        foreach (var item in CMSManager.GetAtomsOfType<EquipableItem>().Where(static item => item.IsPlaced))
            item.RemoveFromAllSlots();
        int logStart = LogReceiver.GetLog().Length;

        Enter(SceneLoader.STOCKING_SCREEN_SCENE);
        Assert.Empty(World.GetAll<Shelf>(activeOnly: true));
        Assert.Empty(World.GetAll<StockedBooksOutOfTotalDisplay>(activeOnly: true));
        Assert.Equal(usualFloor, GetFloorLine(), 0.01f);

        game.Click("Stocking_Open_Shop").UntilPhase(LocationStateType.OpeningPhase);
        Assert.DoesNotMatch("(?m)^(Error|Exception): ", TestLog.GetLinesSince(logStart));
    }

    [Fact]
    public void Every_shelf_can_be_stocked_after_the_layout_of_the_place_has_moved_a_bookcase()
    {
        var bookcase = CMSManager.Get<EquipableItem>("item_Bookcase1");
        ShopPresetManager.Instance.CreatePresetForCurrentShop().name = "@Market Square";
        bookcase.PlaceAt(CMSManager.Get<SlotReference>("slot_Bookcase3"));

        Enter(SceneLoader.MAP_SCENE);
        Enter(SceneLoader.STOCKING_SCREEN_SCENE);
        Assert.Equal("slot_Bookcase1", bookcase.currentSlots.Single().name);
        Assert.All(World.GetAll<Shelf>(activeOnly: true), static shelf => Assert.True(shelf.BooksSetup));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_bookcase_that_is_bought_while_stocking_stands_there_when_the_paper_closes(bool usesKeys)
    {
        var paper = UIManager.GetScreen<NewspaperUIManager>();
        if (usesKeys) game.Press(Key.Right).Press(Key.Right);
        paper.Open();
        game.Play(1);
        CMSManager.Get<PurchasableEquipableItem>("offer_Bookcase3").CreateDelivery().HandOverRest();
        paper.Close();
        game.Play(1).ConfirmPopUps();
        Assert.Equal(24, GetLevel().Count);

        if (usesKeys) game.Press(Key.Right).Press(Key.Enter);
        else game.Click(PointAt(0));
        Assert.Single(GetLevel(), static book => book.ShouldBeVisible);
    }

    [Fact]
    public void An_idle_frame_allocates_nothing()
    {
        SimulatedInput.MoveMouseTo(PointAt(3));
        game.Play(1);
        Assert.Equal(0, Allocations.Measure(static () => Frame.Step(1 / 60f), calls: 20));

        game.Press(Key.Right).Play(1);
        Assert.Equal(0, Allocations.Measure(static () => Frame.Step(1 / 60f), calls: 20));
    }

    static float GetFloorLine() => MainCamera.camera!.ToViewport(Vector3.Zero).Y;
}
