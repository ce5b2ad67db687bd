using System.Numerics;
using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Base class of stocking tests: the real game on the stocking screen, with two empty bookcases and a known storage.
/// </summary>
public abstract class StockingTest : IDisposable
{
    protected readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);

    readonly Vector2 windowSize = Screen.Size;

    protected StockingTest()
    {
        TestShop.Stock();
        TestShop.Store((Genre.Crime, 30), (Genre.Drama, 3), (Genre.Kids, 30));
        GameState.Instance.selectedLocation = "location_MarketSquare";
        Enter(SceneLoader.STOCKING_SCREEN_SCENE);
    }

    public virtual void Dispose()
    {
        SimulatedInput.ResizeWindow(windowSize);
        game.Dispose();
        GC.SuppressFinalize(this);
    }

    protected void Enter(string scene)
    {
        _ = SceneLoader.LoadScene(scene);
        game.UntilIn(scene).Play(0.5f);
    }

    protected static int InStorage(Genre genre) => Inventory.Instance.storage[(int)genre];

    /// <summary>Returns the positions of all bookcases on one level, from left to right. The top level is 2.</summary>
    protected static List<BookInShelf> GetLevel(int level = 2) =>
    [
        .. World.GetAll<Shelf>(activeOnly: true)
            .Where(shelf => shelf.Height == level)
            .SelectMany(static shelf => shelf.BooksInShelf)
            .OrderBy(static book => book.GetPosition().X),
    ];

    /// <summary>Spells the books of one level by their genres' initials, with a dot for an empty position.</summary>
    protected static string Spell(int level = 2) => string.Join(' ', GetLevel(level)
        .GroupBy(static book => book.shelf)
        .Select(static shelf => string.Concat(shelf.Select(GetInitial))));

    /// <summary>Returns the screen point of a position, counted along a level through all bookcases.</summary>
    protected static Vector2 PointAt(int index, int level = 2) =>
        GetLevel(level)[index].GetViewportRect().Centre * Screen.Size;

    static char GetInitial(BookInShelf book) => book.ShouldBeVisible ? $"{book.Genre}"[0] : '.';
}
