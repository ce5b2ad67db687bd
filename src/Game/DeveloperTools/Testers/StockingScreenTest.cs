using Engine;
using Framework;

namespace Game;

/// <summary>Fills and empties all shelves of a scene for developers, and plays sounds while books are placed.</summary>
public sealed class StockingScreenTest : Component, IContentComponent
{
    /// <summary>The sounds of a book that was placed, and of one that storage did not have. Null is silent.</summary>
    public AudioEffect? success, fail;

    static IEnumerable<BookInShelf> Positions =>
        World.GetAll<Shelf>().SelectMany(static shelf => shelf.BooksInShelf);

    /// <summary>Places a book of a random genre from storage at every position, as long as there are books.</summary>
    public static void FillShelvesRandomly()
    {
        foreach (var position in Positions) position.SetGenre(Inventory.Instance.GetRandomAvailableGenre());
    }

    /// <summary>Returns the books of all positions to storage.</summary>
    public static void Clear()
    {
        foreach (var position in Positions) position.SetGenre(Genre.None);
    }

    protected override void OnEnabled()
    {
        Shelf.OnFailedToSetGenre += OnFailed;
        Shelf.OnSetGenre += OnSetGenre;
    }

    protected override void OnDisabled()
    {
        Shelf.OnFailedToSetGenre -= OnFailed;
        Shelf.OnSetGenre -= OnSetGenre;
    }

    void OnSetGenre(Genre genre) => success?.Play();
    void OnFailed(Genre genre) => fail?.Play();
}
