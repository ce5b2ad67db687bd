using Framework;

namespace Game.Tests;

/// <summary>
/// A simulated player who follows the story with any device: goes where somebody has something to say, reads every
/// line, answers at random, and recommends a book when asked for one.
/// </summary>
public sealed class StoryPlayer(GameHost game, Player hands, Random random) : Shopkeeper(game, hands, random)
{
    const int BooksPerGenre = 12;

    /// <summary>The chance of going where the story goes on, instead of anywhere.</summary>
    public double Curiosity { get; init; } = 0.8;

    /// <summary>The chance of recommending the best book, instead of any or none.</summary>
    public double Skill { get; init; } = 0.7;

    /// <summary>The chance of leaving the game after a move, and coming back to it.</summary>
    public double Restlessness { get; init; }

    protected override void SpendMorning()
    {
        Game.ConfirmPopUps();
        GoShopping();

        LocationTemplate[] places = [.. LocationTemplate.OnMap.Where(static place => place.IsAvailable)];
        Hands.ChoosePlace(Happens(Curiosity) ? places.MaxBy(StoryInterest.Of)! : Pick(places));
        Game.UntilIn(SceneLoader.STOCKING_SCREEN_SCENE);

        var positions = Player.ShownPositions;
        for (int i = 0; i < positions.Count; i++) positions[i].SetGenre(GenreUtility.All[i % GenreUtility.GENRE_COUNT]);
        Hands.Press("Stocking_Open_Shop");
    }

    protected override BookInShelf? ChooseBook(List<BookInShelf> books)
    {
        if (books.Count == 0 || Happens(0.1)) return null;
        return Happens(Skill) ? books.MaxBy(TestAdvice.GetFit) : Pick(books);
    }

    /// <summary>Sometimes ends the game in a random way, whatever is going on in it, and continues the run.</summary>
    protected override void OnMoved()
    {
        if (!Happens(Restlessness)) return;

        Game.Restart(Pick(Enum.GetValues<GameEnding>())).Play(1);
        Hands.Press("Slot_1");
        Game.Until(static () => SceneLoader.IsReady && !SceneLoader.IsCurrentScene(SceneLoader.MAIN_MENU_SCENE));
    }

    /// <summary>
    /// Gets books, and now and then a pitch that is on sale or a thing, without reading the newspaper.
    /// </summary>
    void GoShopping()
    {
        foreach (var counter in Inventory.Instance.storage) counter.Set(BooksPerGenre);

        foreach (var offer in CMSManager.GetAtomsOfType<PurchasableLocationTemplate>())
        {
            if (ShopSystemData.Instance.IsOnSale(offer) && Happens(0.2)) offer.location.Unlock();
        }

        var thing = Pick([.. CMSManager.GetAtomsOfType<EquipableItem>()]);
        if (!Happens(0.1) || thing.IsOwned || thing.template is { shelves.Length: > 0 }) return;

        thing.AddToOwnedSilent();
        thing.PlaceAnywhereInShop();
    }
}
