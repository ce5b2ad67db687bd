using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the shop that the game's own content sets up, in a new run and in loaded ones.</summary>
public sealed class StartingShopTests : IDisposable
{
    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);

    static ShelfManager Shelves => Inventory.Instance.shelfManager;

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_new_game_has_two_full_bookcases_and_has_bought_nothing()
    {
        AssertStartingStock();
        Assert.Equal(20, Inventory.Instance.money.Value);
        Assert.Equal((0, 0), (DayData.Today.BooksBought.Sum(), DayData.Today.MoneyEarned));
    }

    [Fact]
    public void The_example_item_that_designers_read_works_in_the_wagon()
    {
        string page = ContentFiles.Read("assets", "EFFECTS.md").Single().Text;
        string example = page.Split("```json")[1].Split("```")[0];
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([.. ContentFiles.Read("assets", "*.json"), ("example.json", example)]);
        var item = (EquipableItem)loader.Assets["item_Example"];
        WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Rain"));

        ((SlotReferenceCollection)loader.Assets["slots_Wagon"]).SetAsCurrent();
        item.PlaceAnywhereInShop();

        Assert.Equal("slot_Wall1", item.currentSlots.Single().name);
        Assert.Equal(11, ((BoostableProperty)loader.Assets["property_MoneyPerBook"]).GetValue());
    }

    [Fact]
    public void A_layout_with_the_name_of_the_chosen_place_is_set_up_at_the_shelves()
    {
        var globe = CMSManager.Get<EquipableItem>("item_Globe");
        globe.AddToOwnedSilent();
        globe.PlaceAnywhereInShop();
        ShopPresetManager.Instance.CreatePresetForCurrentShop().name = "@Market";
        globe.RemoveFromAllSlots();

        GameState.Instance.selectedLocation = "location_MarketSquare";
        game.GoTo(SceneLoader.MAP_SCENE);
        Assert.False(globe.IsPlaced);

        game.GoTo(SceneLoader.STOCKING_SCREEN_SCENE);
        Assert.True(globe.IsPlaced);
        Assert.Equal(48, Shelves.totalCapacity.Value);
    }

    [Fact]
    public void A_full_wagon_is_the_same_after_a_restart()
    {
        TestShop.Fill();
        Inventory.Instance.SellBook(Genre.Kids, 1, out _);
        string before = DescribeShop();

        LoadFrom(SaveJson.Read<GameSave>(GameSave.Instance!.Capture().ToText())!);

        Assert.Equal((95, 96), (Shelves.totalBooksInShop.Value, Shelves.totalCapacity.Value));
        Assert.Equal(before, DescribeShop());

        static string DescribeShop() => string.Join(
            ' ',
            from shelf in Shelves.shelfParts
            from book in shelf.distribution.Zip(shelf.bookIDs)
            select book.First.IsReal() ? $"{book}" : "-") + string.Join(' ', Inventory.Instance.storage.AsEnumerable());
    }

    [Fact]
    public void A_run_from_before_there_were_shelves_keeps_its_money_and_gets_the_shop_of_a_new_game()
    {
        var save = new GameSave().WithObjects([new GameState()]);
        save._saveStringDict["Gameplay.InventorySystem.Inventory"] = """{"money":{"_value":123}}""";

        LoadFrom(save);

        AssertStartingStock();
        Assert.Equal(123, Inventory.Instance.money.Value);
    }

    static void AssertStartingStock()
    {
        Assert.Equal([8, 6, 6, 6, 6, 8, 8], Shelves.InShelves.Select(static books => books.Value));
        Assert.Equal([9, 4, 4, 4, 4, 4, 7], Inventory.Instance.storage.Select(static books => books.Value));
        Assert.Equal(48, Shelves.totalCapacity.Value);
    }

    void LoadFrom(GameSave save)
    {
        save.startScene = SceneLoader.MAP_SCENE;
        GameResetter.LoadFromSave(save);
        game.UntilIn(SceneLoader.MAP_SCENE);
    }
}
