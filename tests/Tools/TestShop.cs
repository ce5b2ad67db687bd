using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Stocks the shop of the loaded run for a test or a picture. It needs the game's content, as in a
/// <see cref="GameHost"/>. Nothing that it adds is booked as bought.
/// </summary>
public static class TestShop
{
    static readonly (string Item, string Slot)[] things =
    [
        ("Armchair", "Floor1"), ("SeaChest", "Floor2"), ("TableLamp", "TopSeaChest"),
        ("Globe", "Top1"), ("Fern", "Top2"), ("Teapot", "Top3"), ("DeskBell", "Top4"),
        ("CuckooClock", "Wall1"), ("Barometer", "Wall2"), ("PortraitOfAColonel", "Wall3"),
        ("MoonOnAString", "Hanging1"), ("PaperBirds", "Hanging2"), ("ShipsLantern", "Hanging3"),
        ("Hopscotch", "Outside1"), ("HonestyBox", "Outside2"),
    ];

    static ShelfManager Shelves => Inventory.Instance.shelfManager;

    /// <summary>Gives the wagon all its bookcases and fills every position, with about as many of each genre.</summary>
    public static void Fill()
    {
        while (TryAddBookcase()) { }

        int capacity = Shelves.totalCapacity;
        int genreCount = GenreUtility.GENRE_COUNT;
        Stock([.. GenreUtility.All.Select(genre => (genre, (capacity + genreCount - 1 - (int)genre) / genreCount))]);
    }

    /// <summary>
    /// Replaces the shelved books with the given ones, adding bookcases if they need more room. Without arguments it
    /// empties the shelves. Storage is left as it is.
    /// </summary>
    public static void Stock(params (Genre Genre, int Count)[] books)
    {
        int total = books.Sum(static pile => pile.Count);
        while (Shelves.totalCapacity < total)
        {
            if (!TryAddBookcase()) throw new ArgumentException($"{total} books do not fit into the wagon");
        }

        foreach (var genre in GenreUtility.All) Shelves.RemoveGenreFromShelves(genre, int.MaxValue);
        foreach (var (genre, count) in books) Shelves.AddGenreToShelves(genre, count);
    }

    /// <summary>Replaces the books in storage with the given ones. Without arguments it empties storage.</summary>
    public static void Store(params (Genre Genre, int Count)[] books)
    {
        var storage = Inventory.Instance.storage;
        foreach (var counter in storage) counter.Set(0);
        foreach (var (genre, count) in books) storage[(int)genre].Add(count);
    }

    /// <summary>Returns the document of a made-up run that is a new game but for its slot, date and money.</summary>
    public static GameSave CreateRun(int slot, Date date, int money)
    {
        var template = CMSManager.Get<TemplateSave>(TemplateSave.NewGameName);
        var objects = Snapshot.Of(template.objects);
        objects.OfType<GameState>().Single().currentDate = date;
        objects.OfType<Inventory>().Single().money = money;
        return new GameSave { id = slot, currentDate = date, startScene = SceneLoader.MAP_SCENE }.WithObjects(objects);
    }

    /// <summary>Puts a thing into every slot in and around the wagon.</summary>
    public static void Furnish()
    {
        foreach (var (item, slot) in things)
        {
            var thing = CMSManager.Get<EquipableItem>($"item_{item}");
            thing.AddToOwnedSilent();
            thing.PlaceAt(CMSManager.Get<SlotReference>($"slot_{slot}"));
        }
    }

    /// <summary>Gives the wagon one more bookcase, which is empty. Returns false if it has them all.</summary>
    public static bool TryAddBookcase()
    {
        var bookcase = CMSManager.GetAtomsOfType<EquipableItem>().FirstOrDefault(static item =>
            !item.IsPlaced && item.template is { shelves.Length: > 0 });
        if (bookcase is null) return false;

        Slots.Instance.ownedItems.Add(bookcase);
        bookcase.PlaceAnywhereInShop();
        return bookcase.IsPlaced;
    }
}
