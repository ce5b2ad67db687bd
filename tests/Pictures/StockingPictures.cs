using Engine;

namespace Game.Tests;

/// <summary>Sets the stocking screen up for its pictures.</summary>
static class StockingPictures
{
    /// <summary>Opens the stocking screen for the harbour, with a number of bookcases nearly filled.</summary>
    public static GameHost ShowStocking(this GameHost game, int bookcases)
    {
        int books = 3 * bookcases;
        TestShop.Stock([.. GenreUtility.All.Select(genre => (genre, books))]);
        TestShop.Store((Genre.Crime, 24), (Genre.Drama, 9), (Genre.Fact, 17), (Genre.Kids, 112), (Genre.Travel, 40));
        GameState.Instance.selectedLocation = "location_Harbour";
        return game.FastForwardTo(SceneLoader.STOCKING_SCREEN_SCENE).Play(0.5f);
    }

    /// <summary>Moves the mouse over the last book on the shelves.</summary>
    public static GameHost HoverBook(this GameHost game)
    {
        var book = World.GetAll<Shelf>(activeOnly: true)
            .SelectMany(static shelf => shelf.BooksInShelf)
            .Last(static book => book.ShouldBeVisible);
        SimulatedInput.MoveMouseTo(book.GetViewportRect().Centre * Screen.Size);
        return game.Play(0.1f);
    }

    public static GameHost SwitchToTouch(this GameHost game)
    {
        ControllerManager.SetController(RealControllerType.Touch);
        return game.Play(0.1f);
    }
}
